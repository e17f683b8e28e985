import type { SessionUser } from '@/wiring/sessionUser';
import { moduleLookupConst } from '@/wiring/tradeTable';

const { janitorial, maid, construction, tile, moving, carpet, disinfecting, window } = moduleLookupConst;

const menuTrades = [janitorial, maid, construction, tile, moving, carpet, disinfecting, window];

/** In the order in which the list joins their bids. */
export const listedTrades = [janitorial, disinfecting, carpet, construction, moving, maid, tile, window];

/** For the menu: a trade that the user has no right to simply filters. */
export const tradeFilters = ['All', ...menuTrades.map(({ menuName }) => menuName), 'Combined'];

export function tradesToCreate(user: SessionUser | null): string[] {
  return menuTrades
    .filter(({ accessKey }) => user?.[`access_${accessKey}`] === '1')
    .map(({ menuName }) => menuName);
}
