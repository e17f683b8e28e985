import type { PricedRow } from '@/domain/Bids/Records/priceRows';

export interface Option {
  key: string;
  value: string;
}

/** `options('few', 'some')` has the keys "1" and "2". */
export const options = (...texts: string[]): Option[] =>
  texts.map((value, at) => ({ key: String(at + 1), value }));

/** What a user sets on a line besides its area and prices. Each names the field of the row that it changes. */
export type LineInput =
  | { kind: 'choice'; label: string; field: string; options: readonly Option[] }
  | { kind: 'tick'; label: string; field: string }
  /** A tick, and a number that counts only while it is ticked. */
  | { kind: 'count'; label: string; field: string; countField: string };

// The lists that several trades share.
export const conditions = options('very good', 'good', 'average', 'bad', 'very bad');
export const difficulties = options('very easy', 'easy', 'average', 'hard', 'very hard');
export const expectations = options(
  'very reasonable',
  'reasonable',
  'average',
  'demanding',
  'very demanding',
);
export const ratings = options('excellent', 'good', 'average', 'fair', 'poor');
export const itemsToMove = options('no items', 'few items', 'some items', 'many items');

/** How many there are of what is ticked. One that nobody has counted is one. */
export const countIn = (row: PricedRow, countField: string): number => Number(row[countField]) || 1;

/** The numbers of panes or pets on offer. */
export const counts = Array.from({ length: 25 }, (_, at) => at + 1);

/** What the trades that clean homes ask about one, with what only one of them counts. */
export const homeInputs = (...counted: LineInput[]): readonly LineInput[] => [
  { kind: 'choice', label: 'Difficulty', field: 'difficulty', options: difficulties },
  { kind: 'choice', label: 'Expectations', field: 'expectation', options: expectations },
  { kind: 'count', label: 'Inside Panes', field: 'panes', countField: 'paneCount' },
  ...counted,
  { kind: 'tick', label: 'Stove', field: 'stove' },
  { kind: 'tick', label: 'Fridge', field: 'fridge' },
];
