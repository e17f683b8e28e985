import { Injectable } from '@angular/core';
import type { ReportOrder, Reports } from './makeReport';

export type ReportReply = { progress: number } | { blob: Blob } | { error: string };

/** Makes reports in a worker: one with many photos would hold up the page for seconds. */
@Injectable({ providedIn: 'root' })
export class ReportWriter {
  /** The worker starts while the order is still being put together. The report's photos are gone afterwards. */
  async write<K extends keyof Reports>(
    order: ReportOrder<K> | Promise<ReportOrder<K>>,
    onProgress?: (done: number) => void,
  ): Promise<Blob> {
    const worker = new Worker(new URL('./reportWorker', import.meta.url), { type: 'module' });
    try {
      return await new Promise<Blob>((resolve, reject) => {
        worker.addEventListener('message', ({ data }: MessageEvent<ReportReply>) => {
          if ('progress' in data) onProgress?.(data.progress);
          else if ('blob' in data) resolve(data.blob);
          else reject(new Error(data.error));
        });
        // One that could not even start answers nothing.
        worker.addEventListener('error', ({ message }) =>
          reject(new Error(`The report stopped: ${message}`)),
        );
        Promise.resolve(order)
          .then((report) => worker.postMessage(report, [...new Set(photosIn(report))]))
          .catch(reject);
      });
    } finally {
      worker.terminate();
    }
  }
}

/** They are handed over: to copy them all at once would freeze the page. */
function photosIn(part: unknown): ArrayBuffer[] {
  if (part instanceof Uint8Array) return [part.buffer as ArrayBuffer];
  return part && typeof part === 'object' ? Object.values(part).flatMap(photosIn) : [];
}
