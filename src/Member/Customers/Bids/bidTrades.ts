import type { AccessFlags, SessionUser } from '@/wiring/sessionUser';

/** The trades as bids are labelled with them, each with the right to begin one. */
const trades: [label: string, right: keyof AccessFlags][] = [
  ['Janitorial', 'access_janitorial'],
  ['Maid', 'access_maidService'],
  ['Construction', 'access_construction'],
  ['Tile', 'access_tile'],
  ['Move In/Out', 'access_moving'],
  ['Carpet', 'access_carpet'],
  ['Disinfecting', 'access_disinfect'],
  ['Window', 'access_window'],
];

/** For the menu: a trade that the user has no right to simply filters. */
export const tradeFilters = ['All', ...trades.map(([label]) => label), 'Combined'].map((label) => ({
  label,
}));

export function tradesToCreate(user: SessionUser | null): string[] {
  return trades.filter(([, right]) => user?.[right] === '1').map(([label]) => label);
}
