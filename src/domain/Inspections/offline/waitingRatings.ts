import { byPrintOrder } from '@/common/Lists/joinRows';
import type { Change } from '@/common/Requests/changes';
import { sameText } from '@/common/Utils/sameText';
import { recordOf, type LocalRow } from '@/offline/localRows';
import { withLevels, type RatingDefinitions } from '../ratedAreas';
import type { RatedItem, ShownArea, ShownImage, ShownInspect, ShownItem } from '../rating';
import { inspectTable, ratedItemTable } from './inspectionTables';

/** Rows of the phone: the inspects of one inspection, and the rated items and photos of any. */
export interface WaitingRatings {
  inspects: LocalRow[];
  items: LocalRow[];
  images: LocalRow[];
}

/**
 * The server's areas with what waits on the phone. What both have shows as it is on the phone: a row that is being
 * sent, or a photo or rating added to a record of the server.
 */
export function withWaiting(
  areas: readonly ShownArea[],
  { inspects, items, images }: WaitingRatings,
  definitions: RatingDefinitions,
): ShownArea[] {
  if (!inspects.length && !items.length && !images.length) return [...areas];

  const toItem = describeItems(definitions);
  const itemsByInspect = groupBy(items, 'inspectId');
  const itemsByRow = groupBy(items, 'localInspectId');
  const imagesByItem = groupBy(images, 'inspectToItemId');
  const imagesByRow = groupBy(images, 'localInspectToItemId');

  const withPhotos = (item: ShownItem): ShownItem => {
    const added = imagesByItem(item.id);
    return added.length ? { ...item, images: [...item.images, ...added.map(toImage)] } : item;
  };
  const shown = (area: ShownArea, row?: LocalRow, stored?: ShownInspect): ShownInspect => {
    const rows = new Set([...itemsByInspect(stored?.id), ...itemsByRow(row?.['id'])]);
    const waiting = [...rows].map((item) => ({
      ...toItem(item, area.id),
      images: imagesByRow(item['id']).map(toImage),
    }));
    return {
      ...(stored ?? newInspect(area)),
      ...(row && { ...recordOf<RowOfInspect>(inspectTable, row), localId: Number(row['id']) }),
      inspectItems: withItems((stored?.inspectItems ?? []).map(withPhotos), waiting),
    };
  };

  return areas.map((area) => {
    const added = new Set(inspects.filter((row) => sameText(row['inspectionAreaId'], area.id)));
    const mayBeStored = [...added].some(({ wasSent, serverId }) => wasSent && !serverId);
    const stored = area.inspects.flatMap((inspect) => {
      const row = [...added].find(({ serverId }) => sameText(serverId, inspect.id));
      if (row) added.delete(row);
      // After a lost reply the server may have the inspect of such a row, still without its items.
      else if (mayBeStored && !inspect.inspectItems.length) return [];
      return [shown(area, row, inspect)];
    });
    return { ...area, inspects: [...stored, ...[...added].map((row) => shown(area, row))] };
  });
}

/** Marks the server's inspects of which a change waits in the queue. */
export function withQueued(areas: ShownArea[], changes: readonly Change[]): ShownArea[] {
  if (!changes.length) return areas;
  const changed = new Set(changes.map(({ target, fields }) => String((fields['id'] as Value) ?? target)));
  const isChanged = ({ id }: { id?: string }) => !!id && changed.has(String(id));
  const marked = (inspect: ShownInspect) => ({
    ...inspect,
    isQueued: isChanged(inspect) || inspect.inspectItems.some(isChanged),
  });
  return areas.map((area) => ({ ...area, inspects: area.inspects.map(marked) }));
}

type Value = string | number | null | undefined;

type RowOfInspect = Omit<ShownInspect, 'id' | 'inspectItems'>;

/** Gives the rows that name an id in that column. */
function groupBy(rows: LocalRow[], column: string): (id: Value) => LocalRow[] {
  const groups = new Map<string, LocalRow[]>();
  for (const row of rows) {
    const id = String(row[column] ?? '');
    groups.set(id, [...(groups.get(id) ?? []), row]);
  }
  return (id) => (id ? (groups.get(String(id)) ?? []) : []);
}

const newInspect = ({ id, inspectionId }: ShownArea): ShownInspect => ({
  inspectionId,
  inspectionAreaId: id,
  name: null,
  areaScore: null,
  isDeficient: 0,
  inspectItems: [],
});

/** An item is rated once in an inspect. */
function withItems(items: ShownItem[], waiting: ShownItem[]): ShownItem[] {
  if (!waiting.length) return items;
  const rated = new Set(waiting.map(({ itemId }) => String(itemId)));
  const others = items.filter(({ itemId }) => !rated.has(String(itemId)));
  return byPrintOrder([...others, ...waiting]);
}

const toImage = (row: LocalRow): ShownImage => ({ name: String(row['name']), localId: Number(row['id']) });

function describeItems({ items, levels }: RatingDefinitions) {
  const keyOf = (areaId: Value, itemId: Value) => `${areaId} ${itemId}`;
  const described = new Map(
    withLevels(items, levels).map((item) => [keyOf(item.inspectionAreaId, item.itemId), item]),
  );
  return (row: LocalRow, areaId: string): Omit<ShownItem, 'images'> => {
    const {
      itemDescription = null,
      itemWeight = 1,
      printOrder = 0,
      ratingLevels = [],
    } = described.get(keyOf(areaId, row['itemId'])) ?? {};
    return {
      ...recordOf<RatedItem>(ratedItemTable, row),
      localId: Number(row['id']),
      inspectId: String(row['inspectId'] ?? ''),
      itemDescription,
      itemWeight,
      printOrder,
      ratingLevels,
    };
  };
}
