/*
 * Turns a key into a signed step, clamps the target into the list, and searches from there for a
 * pickable line.
 */
import { isPickable, type SelectLine } from './selectLine';

const steps: Partial<Record<string, number>> = {
  ArrowDown: 1,
  ArrowUp: -1,
  PageDown: 8,
  PageUp: -8,
  Home: -Infinity,
  End: Infinity,
};

/** Keyboard navigation: skips headings and stops at both ends. Undefined for a key that doesn't move. */
export function moveActive<T>(
  lines: readonly SelectLine<T>[],
  active: number,
  key: string,
): number | undefined {
  const step = steps[key];
  if (step === undefined) return undefined;
  const direction = Math.sign(step);
  // From index 3 of 10 lines, PageDown gives 11, clamped to 9; End's Infinity also becomes 9.
  const aim = Math.min(Math.max(active + step, 0), lines.length - 1);
  const onwards = nearest(lines, aim, direction);
  // Home onto a heading at 0 finds nothing further up, so the search turns round and goes down.
  return onwards ?? nearest(lines, aim, -direction) ?? active;
}

export function nearest<T>(
  lines: readonly SelectLine<T>[],
  from: number,
  direction: number,
): number | undefined {
  // The direction must not be 0, or an unpickable start would loop forever.
  for (let index = from; index >= 0 && index < lines.length; index += direction) {
    if (isPickable(lines[index])) return index;
  }
  return undefined;
}
