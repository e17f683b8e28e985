import type { Change } from '@/common/Requests/changes';
import { sameText } from '@/common/Utils/sameText';
import type { ShownEntry } from './timeLine';

/**
 * A record's time line as read, after one of the user's writes to the table of entries. `owner` is the field that
 * names the record. An entry that waits is a row of the phone, and no write.
 */
export function timeLineWithChange<Entry extends ShownEntry>(
  entries: Entry[],
  { kind, target, fields, saved }: Change,
  owner: Record<string, string>,
  toShown: (fields: Change['fields']) => Entry,
): Entry[] {
  if (kind === 'delete') {
    const others = entries.filter(({ id }) => !sameText(id, target));
    return others.length < entries.length ? others : entries;
  }
  if (kind === 'save') {
    const at = entries.findIndex(({ id }) => sameText(id, target));
    return at < 0 || !('comment' in fields)
      ? entries
      : entries.with(at, { ...entries[at], comment: fields['comment'] as string | null });
  }
  const [[field, ownerId]] = Object.entries(owner);
  if (kind !== 'create' || !saved || !sameText(fields[field] as string, ownerId)) return entries;
  const { id } = saved.data as { id: string };
  if (entries.some((entry) => sameText(entry.id, id))) return entries;
  return [...entries, { ...toShown(fields), id }];
}
