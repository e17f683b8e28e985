import type { Change } from '@/common/Requests/changes';
import type { Id } from '@/common/Requests/resource';
import { sameText } from '@/common/Utils/sameText';
import type { Inspect, ItemImage } from './rating';
import type { DescribedItem } from './ratingServices';

// The lists of one inspection as read, after one of the user's writes to their tables. What is made without a signal
// waits in rows of the phone, so a create counts only once the server has taken it.

export function inspectsWithChange(
  inspects: Inspect[],
  { kind, target, fields, saved }: Change,
  { inspectionId }: { inspectionId: string },
): Inspect[] {
  if (kind === 'create') {
    if (!saved || !sameText(fields['inspectionId'] as string, inspectionId)) return inspects;
    return withNew(inspects, [{ ...(fields as unknown as Inspect), id: idOf(saved.data) }]);
  }
  if (target === 'deleteInspect') return without(inspects, fields['inspectId'] as Id);
  return kind === 'delete' ? without(inspects, target) : withFields(inspects, target, kind, fields);
}

export function itemsWithChange(
  items: DescribedItem[],
  { kind, target, fields, saved }: Change,
): DescribedItem[] {
  if (target === 'saveComment') return withFields(items, fields['id'] as Id, 'save', fields);
  // Both answer the items that they have made.
  if (kind === 'action') return saved && isList(saved.data) ? withNew(items, saved.data) : items;
  return withFields(items, target, kind, fields);
}

/** A create doesn't name the inspection. In another one's list the photo is of no rated item, and isn't shown. */
export function itemImagesWithChange(
  images: ItemImage[],
  { kind, target, fields, saved }: Change,
): ItemImage[] {
  if (target === 'deleteByImageName') {
    const names = fields['imageNames'] as string[];
    const others = images.filter(({ name }) => !names.includes(name));
    return others.length < images.length ? others : images;
  }
  if (kind === 'delete') return without(images, target);
  if (kind !== 'create' || !saved) return images;
  return withNew(images, [{ ...(fields as unknown as ItemImage), id: idOf(saved.data) }]);
}

const idOf = (record: unknown) => String((record as { id: Id }).id);

const isList = (data: unknown): data is DescribedItem[] => Array.isArray(data);

function withNew<Row extends { id?: Id }>(rows: Row[], created: Row[]): Row[] {
  const added = created.filter(({ id }) => !rows.some((row) => sameText(row.id, id)));
  return added.length ? [...rows, ...added] : rows;
}

function without<Row extends { id?: Id }>(rows: Row[], id: Id): Row[] {
  const at = rows.findIndex((row) => sameText(row.id, id));
  return at < 0 ? rows : rows.toSpliced(at, 1);
}

/** Looks for the one row: an inspection has thousands of items, and hundreds of changes may wait. */
function withFields<Row extends { id?: Id }>(
  rows: Row[],
  target: Id,
  kind: Change['kind'],
  fields: Change['fields'],
): Row[] {
  const at = kind === 'save' ? rows.findIndex(({ id }) => String(id) === String(target)) : -1;
  return at < 0 ? rows : rows.with(at, { ...rows[at], ...fields, id: rows[at].id });
}
