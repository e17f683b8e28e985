/** The eight trades, with the names that requests and replies give them. */
export interface Trade {
  /** In lists and in replies. */
  label: string;
  /** In a customer's bids tab. */
  moduleName: string;
  /** In page addresses. */
  navName: string;
  flag: string;
}

export const trades: Trade[] = [
  { label: 'Janitorial', moduleName: 'Janitorial', navName: 'janitorial', flag: 'access_janitorial' },
  { label: 'Maid', moduleName: 'Maid', navName: 'maidService', flag: 'access_maidService' },
  { label: 'Carpet', moduleName: 'Carpet', navName: 'carpet', flag: 'access_carpet' },
  { label: 'Window', moduleName: 'Window', navName: 'window', flag: 'access_window' },
  { label: 'Tile', moduleName: 'Tile', navName: 'tile', flag: 'access_tile' },
  { label: 'Move In/Out', moduleName: 'Moving', navName: 'moving', flag: 'access_moving' },
  {
    label: 'Construction',
    moduleName: 'Construction',
    navName: 'constructionCleaning',
    flag: 'access_construction',
  },
  { label: 'Disinfecting', moduleName: 'Disinfect', navName: 'disinfect', flag: 'access_disinfect' },
];

/** Finds a trade by whichever of its names a request uses. */
export function tradeNamed(name: unknown): Trade | undefined {
  const wanted = String(name).toLowerCase();
  return trades.find(({ label, moduleName, navName }) =>
    [label, moduleName, navName].some((known) => known.toLowerCase() === wanted),
  );
}
