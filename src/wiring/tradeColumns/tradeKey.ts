/** In the order of the slots that the web site's pages share with the app. */
export const tradeKeys = [
  'janitorial',
  'maid',
  'carpet',
  'construction',
  'tile',
  'window',
  'moving',
  'disinfecting',
] as const;

export type TradeKey = (typeof tradeKeys)[number];

/** One group of columns of the trade table. */
export type ByTrade<Columns> = Readonly<Record<TradeKey, Columns>>;
