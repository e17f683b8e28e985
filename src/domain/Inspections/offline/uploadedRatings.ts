import type { ShownArea } from '../rating';

/** The server's ids of rows that a sync has uploaded, by their local ids. */
export interface UploadedIds {
  inspects: Map<number, string>;
  items: Map<number, string>;
}

/** The local ids on show that the server's aren't known of. */
export function unknownIds(areas: readonly ShownArea[]): { inspects: number[]; items: number[] } {
  const inspects = areas.flatMap((area) => area.inspects);
  const unknown = (records: { id?: string; localId?: number }[]) =>
    records.flatMap(({ id, localId }) => (localId && !id ? localId : []));
  return {
    inspects: unknown(inspects),
    items: unknown(inspects.flatMap(({ inspectItems }) => inspectItems)),
  };
}

/** The local ids stay, by which a screen still knows the records. */
export function withServerIds(areas: readonly ShownArea[], uploaded: UploadedIds): ShownArea[] {
  const withId = <Rated extends { id?: string; localId?: number }>(
    rated: Rated,
    ids: Map<number, string>,
  ) => ({
    ...rated,
    id: rated.id ?? ids.get(rated.localId ?? 0),
  });
  return areas.map((area) => ({
    ...area,
    inspects: area.inspects.map((inspect) => ({
      ...withId(inspect, uploaded.inspects),
      inspectItems: inspect.inspectItems.map((item) => withId(item, uploaded.items)),
    })),
  }));
}
