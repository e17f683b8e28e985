import { equals } from '@uirouter/angular';

interface Identified {
  id?: unknown;
  localId?: unknown;
}

const isObject = (value: unknown): value is Identified => typeof value === 'object' && value !== null;

/**
 * Whether two parameters hold the same record. What a screen has changed in it doesn't count: the frame around
 * a ticket would be built anew whenever the user comes back to one of its tabs.
 */
export function sameRecord(a: unknown, b: unknown): boolean {
  if (isObject(a) && isObject(b)) {
    if (a.id && b.id) return String(a.id) === String(b.id);
    if (a.localId && b.localId) return String(a.localId) === String(b.localId);
  }
  return equals(a, b);
}
