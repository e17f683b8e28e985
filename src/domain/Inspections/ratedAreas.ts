import { byPrintOrder, joinRows } from '@/common/Lists/joinRows';
import type {
  AreaItem,
  Inspect,
  InspectionArea,
  ItemImage,
  RatingLevel,
  ShownArea,
  ShownInspect,
} from './rating';
import type { DescribedItem } from './ratingServices';

/** The server's answers about one inspection, each a whole list. */
export interface RatedLists {
  areas: InspectionArea[];
  inspects: Inspect[];
  items: DescribedItem[];
  levels: RatingLevel[];
  images: ItemImage[];
}

/** What the areas ask to rate, and on which scales. */
export interface RatingDefinitions {
  items: AreaItem[];
  levels: RatingLevel[];
}

/**
 * Cached lists grow with what was made here. Such items lack the text and weight that the server joins to them, and
 * the levels may be those of a new scale.
 */
export function withDefinitions(lists: RatedLists, definitions: RatingDefinitions): RatedLists {
  const known = new Set(lists.levels.map(({ id }) => String(id)));
  const levels = [...lists.levels, ...definitions.levels.filter(({ id }) => !known.has(String(id)))];
  if (lists.items.every(isDescribed)) return { ...lists, levels };
  const areaOf = new Map(lists.inspects.map((inspect) => [String(inspect.id), inspect.inspectionAreaId]));
  const asked = new Map(definitions.items.map((item) => [`${item.inspectionAreaId} ${item.itemId}`, item]));
  const items = lists.items.map((item) => {
    if (isDescribed(item)) return item;
    return { ...asked.get(`${areaOf.get(String(item.inspectId))} ${item.itemId}`), ...item } as DescribedItem;
  });
  return { ...lists, items, levels };
}

const isDescribed = ({ itemWeight }: DescribedItem) => itemWeight !== undefined;

/** The areas in their order, with all that was rated in them. Rows without a parent are left out. */
export function toAreas({ areas, inspects, items, levels, images }: RatedLists): ShownArea[] {
  const rated = withLevels(items, levels);
  const withImages = joinRows(byPrintOrder(rated), 'images', images, 'inspectToItemId');
  const shown = inspects.map((inspect) => ({ ...toInspect(inspect), id: String(inspect.id) }));
  const withItems = joinRows(shown, 'inspectItems', withImages, 'inspectId');
  return joinRows(byPrintOrder(areas), 'inspects', withItems, 'inspectionAreaId');
}

export function toInspect(inspect: Inspect): Omit<ShownInspect, 'inspectItems'> {
  const { areaScore } = inspect;
  return { ...inspect, areaScore: areaScore === null || areaScore === '' ? null : Number(areaScore) };
}

/** Rated items with the levels of their scale to choose from, and their numbers as numbers. */
export function withLevels<Row extends { ratingsId: string; itemWeight: unknown; printOrder: unknown }>(
  items: readonly Row[],
  levels: readonly RatingLevel[],
) {
  const scales = new Map<string, RatingLevel[]>();
  // One array for all items of a scale: an inspection has thousands of items.
  for (const level of levels) {
    const scale = scales.get(String(level.ratingId));
    if (scale) scale.push(level);
    else scales.set(String(level.ratingId), [level]);
  }
  // Not a spread, which is compiled into something ten times slower.
  return items.map((item) =>
    Object.assign({}, item, {
      itemWeight: Number(item.itemWeight),
      printOrder: Number(item.printOrder),
      ratingLevels: scales.get(String(item.ratingsId)) ?? [],
    }),
  );
}
