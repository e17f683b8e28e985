import type { CDPSession } from '@playwright/test';

interface Snapshot {
  snapshot: { meta: { node_fields: string[]; node_types: [string[], ...unknown[]] } };
  /** The fields of one node after those of another. */
  nodes: number[];
}

/**
 * The bytes that the page's own objects, texts and functions take after a garbage collection. The heap as a whole
 * also holds compiled code, and a record of every request that Chromium keeps for the bench's connection to it.
 */
export async function objectsInMemory(tools: CDPSession): Promise<number> {
  const chunks: string[] = [];
  const keep = ({ chunk }: { chunk: string }) => void chunks.push(chunk);
  tools.on('HeapProfiler.addHeapSnapshotChunk', keep);
  await tools.send('HeapProfiler.takeHeapSnapshot', { reportProgress: false });
  tools.off('HeapProfiler.addHeapSnapshotChunk', keep);

  const { snapshot, nodes } = JSON.parse(chunks.join('')) as Snapshot;
  const { node_fields: fields, node_types: types } = snapshot.meta;
  const [type, size] = [fields.indexOf('type'), fields.indexOf('self_size')];
  let bytes = 0;
  for (let node = 0; node < nodes.length; node += fields.length) {
    const isOwn = !['native', 'code', 'hidden', 'synthetic'].includes(types[0][nodes[node + type]]);
    if (isOwn) bytes += nodes[node + size];
  }
  return bytes;
}
