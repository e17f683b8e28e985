import { moveItemInArray } from '@angular/cdk/drag-drop';

/** The whole list after a move. `from` and `to` are indexes among the unpinned rows; pinned rows keep their index. */
export function moveRow<T>(rows: readonly T[], pinned: readonly T[], from: number, to: number): T[] {
  const unpinned = rows.filter((row) => !pinned.includes(row));
  moveItemInArray(unpinned, from, to);
  return rows.map((row) => (pinned.includes(row) ? row : unpinned.shift()!));
}

export type Move = 'top' | 'up' | 'down' | 'bottom';

/** Where each move takes the row at `from`, given the allowed places in ascending order; undefined for nowhere. */
export function moveTargets(from: number, places: readonly number[]): Record<Move, number | undefined> {
  const above = places.filter((place) => place < from);
  const below = places.filter((place) => place > from);
  return { top: above.at(0), up: above.at(-1), down: below.at(0), bottom: below.at(-1) };
}
