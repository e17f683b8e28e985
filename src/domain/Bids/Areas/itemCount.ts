import type { AreaItem } from '../Records/bidWork';

export const isCounted = (item: AreaItem) => (item['userqty'] ?? '') !== '';

/** The user's count, or else the catalogue's. Unset for an item with neither. */
export function countOf(item: AreaItem): number | undefined {
  const count = parseInt(String(isCounted(item) ? item['userqty'] : item['defaultqty']));
  return Number.isNaN(count) ? undefined : count;
}
