/*
 * Writes whole proposals from the demo data and checks the text that comes out, from dates and
 * prices to room sizes and hours. The site is filled once and shared, so what one test saves stays
 * there for those after it. Changes go in through records, while proposals are read through
 * visible.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, afterEach, expect, it, vi } from 'vitest';
import { demoMail } from '../demo/email/demoMail.ts';
import { fillWithDemo } from '../demo/index.ts';
import { Site } from '../site.ts';
import { currency } from '../tables/account/tables.ts';
import { addArea } from '../tables/bids/areas.ts';
import { areasOf, paneLine, windowFloor } from '../tables/bids/partTables.ts';
import { wordingOf } from '../tables/bids/priceTables.ts';
import { janitorialBid } from '../tables/bids/tables.ts';
import { tradeOf, type TradeName } from '../tables/bids/trades.ts';
import { savedChoices, type Choices } from './choices.ts';
import { toHtml } from './html.ts';
import { writeProposal } from './proposal.ts';
import { sheetsOf } from './sheets.ts';

/**
 * The data lies in a temporary folder of its own, which is removed once the database is closed.
 */
const site = new Site({ dataDir: mkdtempSync(join(tmpdir(), 'sparvik-')), print: () => {} });
await fillWithDemo(site);
const { user, records, visible } = demoMail(site);
afterAll(() => {
  site.database.close();
  rmSync(site.dataDir, { recursive: true });
});
// The clock is put back even after a test that fails, so a faked date can't leak into the next.
afterEach(() => vi.useRealTimers());

function textOf(trade: TradeName, bidId: string, chosen: Partial<Choices> = { proposal: true }) {
  // The choices start from an empty row, not from what the demo bid has saved, and chosen replaces
  // whole entries.
  const choices = { ...savedChoices(trade, {}), ...chosen };
  const proposal = writeProposal(visible, user, { trade: tradeOf[trade], bidId, choices: () => choices });
  // A run of tags becomes a single bar, so neighbouring cells read as "a|b" and an empty cell
  // leaves no trace.
  return toHtml(sheetsOf(proposal).flat(), { pictures: '' }).replace(/(<[^>]+>)+/g, '|');
}

it('is dated the day on which it is written, where the company is', () => {
  // In Portland it is still the evening before.
  vi.useFakeTimers({ now: new Date('2027-03-02T02:00Z'), toFake: ['Date'] });
  expect(textOf('Janitorial', '501').match(/March 1, 2027/g)).toHaveLength(2);
});

it('says in words how often the crew comes', () => {
  expect(textOf('Janitorial', '501')).toContain('as specified, five days a week|');
});

// A price with a digit gets the currency sign and "/visit" but keeps its own commas and points.
// One that brings its own sign keeps that, and one without digits stands alone.
it.each([
  ['1,250', 'major', 'R$1,250/visit'],
  ['420,50', 'major', 'R$420,50/visit'],
  ['0.125', 'major', 'R$0.125/visit'],
  ['450 to 500', 'major', 'R$450 to 500/visit'],
  ['$420', 'major', '$420/visit'],
  ['on request', 'major', 'on request'],
  ['6.9', 'minor', '6.9c/visit'],
])('gives a price of %s as typed, in the account’s currency', (price, currency_symbol, shown) => {
  // The sign is stored as an HTML entity, and the expected "R$" shows that it is decoded before it
  // is printed.
  records.save(currency, records.first(currency, {})!['id'], { xml1: 'R&#36;', xml2: 'c' });
  const line = records.first(wordingOf.Carpet, { report_id: '504' })!;
  records.save(wordingOf.Carpet, line['id'], { price, currency_symbol });
  expect(textOf('Carpet', '504')).toContain(`|${shown}|`);
});

it('names a window line by its type until it has a name', () => {
  const floor = records.first(windowFloor, { report_id: '505' })!;
  // The line has no description and just its panes filled in, so the type names it and the other
  // counts show as 0.
  records.create(paneLine, { report_floor_id: floor['id'], windowtype_id: 3, panes: '7' });
  expect(textOf('Window', '505', { measurement: true })).toContain('|1st|French pane|7|0|0|0|');
});

it('gives the size of a room unless only its area was entered', () => {
  const area = records.first(areasOf.Disinfect.areas, { bidId: '506' })!;
  const room = { bidAreaId: area['id'], qty: 1, sqft: 90, surface: 'carpet' };
  records.create(areasOf.Disinfect.rooms, { ...room, description: 'Lobby', length: '0', width: '0' });
  // Entered in metres.
  records.create(areasOf.Disinfect.rooms, {
    ...room,
    description: 'Bay',
    length: '9.84251969',
    width: '9.0',
  });
  const text = textOf('Disinfect', '506', { measurement: true });
  // Sides of 0 leave the size cell empty, so the 1 and the 90 stand side by side.
  expect(text).toContain('|Lobby|1|90|');
  expect(text).toContain('|Bay|1|9.8 x 9|90|');
});

it('counts the Day Porter’s hours for each visit of the crew', () => {
  // Two days a week for four hours, where the crew comes on five.
  addArea(records, 'Janitorial', '501', { id: 171, frequencyId: 2 });
  // The porter's share is 4 x 2 / 5 = 1.60 hours for each crew visit.
  records.save(janitorialBid, '501', { dayPorterHrs: '4.0' });
  const text = textOf('Janitorial', '501', { taskHours: true, areaHours: true, buildingHours: true });
  // Once in the table of areas and once in that of tasks; their totals below must agree with each
  // other and with the building's hours.
  expect(text.match(/Day Porter\|1\.60/g)).toHaveLength(2);
  expect(text.match(/Total\|3\.58/g)).toHaveLength(2);
  expect(text).toContain('Hours a visit|3.58|');
});
