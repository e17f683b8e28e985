import { Refusal } from '../../../refusal.ts';
import { sameId } from '../../../store/values.ts';

/** The entry with this id. A request that names any other is refused. */
export function entry<T extends { id: number }>(entries: T[], id: unknown): T {
  const found = entries.find((each) => sameId(each.id, id));
  if (!found) throw new Refusal(400, `The catalogue has no entry ${String(id)}`);
  return found;
}

export const words = (text: string) => text.split(' ').filter(Boolean);
