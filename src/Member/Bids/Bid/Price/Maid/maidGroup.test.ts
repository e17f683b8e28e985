/*
 * Checks how the maid service's hidden line and its rhythms are merged for display and split again
 * for storage. One set of stored rows goes through `openLines`, is edited as a user would, and
 * then goes through `linesToStore` and `changesToStore`. The rows cover the service, two of its
 * rhythms, a separate cleaning, and worktype 47, which has the service as its parent but keeps its
 * own options.
 */
import type { WorktypeLine } from '@/domain/Bids/Records/priceRows';
import { changesToStore, linesToStore, openLines } from './maidGroup';

/**
 * Numbers and flags are strings here, as the code must accept them in that form. The id differs
 * from the worktype id, so a mix-up of the two would fail.
 */
const row = (worktype_id: string, parent_id: string, more: object = {}): WorktypeLine => ({
  id: `9${worktype_id}`,
  worktype_id,
  parent_id,
  sqft: '0',
  panes: '0',
  paneCount: '0',
  pets: '0',
  petCount: '0',
  stove: '0',
  fridge: '0',
  difficulty: '3',
  ...more,
});

const service = row('40', '0', { sqft: '1200', panes: '1', paneCount: '7', stove: '1' });
const weekly = row('44', '40', { difficulty: '4', petCount: '3' });
const monthly = row('46', '40', { price_multiplier: '1.3' });
const deep = row('42', '0', { sqft: '900', fridge: '1' });
/**
 * A count that can't be read has to open as 1.
 */
const other = row('47', '40', { sqft: '800', petCount: 'n/a' });
const stored = [service, weekly, monthly, deep, other];

// The service's pane count of 7 goes to the weekly line, but its pet count of 0 counts as none, so
// the weekly line keeps its own 3.
it('shows the options of the maid service on its first rhythm, and the other lines with their own', () => {
  const counts = { paneCount: 1, petCount: 1 };
  const ofService = { sqft: '1200', panes: '1', stove: '1', paneCount: 7, petCount: 3 };
  expect(openLines(stored)).toEqual([
    { ...weekly, ...ofService },
    { ...monthly, ...counts },
    { ...deep, ...counts },
    { ...other, ...counts },
  ]);
});

it('gives the chosen counts back after a save, which keeps them on the first rhythm alone', () => {
  const shown = openLines(stored).map((line) =>
    line.id === weekly.id ? { ...line, pets: '1', petCount: 5, difficulty: '1' } : line,
  );
  // The service comes first again, though it was never among the shown lines.
  const sent = linesToStore(stored, shown);
  const shared = { sqft: '1200', difficulty: '1', panes: true, pets: true, stove: true, fridge: false };
  expect(sent).toMatchObject([
    { ...shared, id: '940', paneCount: 0, petCount: 0 },
    { ...shared, id: '944', paneCount: 7, petCount: 5 },
    { ...shared, id: '946', paneCount: 0, petCount: 0, price_multiplier: '1.3' },
    { id: '942', sqft: '900', fridge: true, paneCount: 1 },
    { id: '947', sqft: '800', fridge: false },
  ]);
  // Reopening finds 0 panes on the service and so falls back to the 7 saved on the weekly line.
  const [again] = openLines(sent);
  expect(again).toMatchObject({ pets: true, petCount: 5, panes: true, paneCount: 7 });
  // Saving again without an edit must change nothing, or counts would drift with each save.
  expect(linesToStore(sent, openLines(sent))).toEqual(sent);
});

it('saves the maid service with a changed rhythm, and any other line alone', () => {
  const lines = linesToStore(
    stored,
    openLines(stored).map((row) => ({ ...row, pets: '1', petCount: 2 })),
  );
  // `prices` is no field of the line, so its value 'new' must not get through: values come from
  // the lines, and the change only names the fields.
  const changes = (id: string) => changesToStore([{ id, pets: '1', petCount: 2, prices: 'new' }], lines);
  expect(changes(weekly.id)).toEqual([
    { id: service.id, pets: true, petCount: 0 },
    { id: weekly.id, pets: true, petCount: 2, prices: undefined },
    { id: monthly.id, pets: true, petCount: 0 },
  ]);
  expect(changes(deep.id)).toEqual([{ id: deep.id, pets: true, petCount: 2, prices: undefined }]);
});

// With no rhythm to hold the options, the service's own row must pass through untouched.
it('keeps the options of a maid service without rhythms', () => {
  expect(linesToStore([service], openLines([service]))).toMatchObject([{ sqft: '1200', paneCount: '7' }]);
});
