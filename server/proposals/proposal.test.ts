import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { afterAll, afterEach, expect, it, vi } from 'vitest';
import { demoMail } from '../demo/email/demoMail.ts';
import { fillWithDemo } from '../demo/index.ts';
import { Site } from '../site.ts';
import { currency } from '../tables/account/tables.ts';
import { wordingOf } from '../tables/bids/priceTables.ts';
import { tradeOf, type TradeName } from '../tables/bids/trades.ts';
import { savedChoices } from './choices.ts';
import { toHtml } from './html.ts';
import { writeProposal } from './proposal.ts';

const site = new Site({ dataDir: mkdtempSync(join(tmpdir(), 'sparvik-')), print: () => {} });
await fillWithDemo(site);
const { user, records, visible } = demoMail(site);
afterAll(() => {
  site.database.close();
  rmSync(site.dataDir, { recursive: true });
});
afterEach(() => vi.useRealTimers());

function textOf(trade: TradeName, bidId: string) {
  const choices = { ...savedChoices(trade, {}), proposal: true };
  const { sections } = writeProposal(visible, user, { trade: tradeOf[trade], bidId, choices: () => choices });
  return toHtml(
    sections.flatMap(({ blocks }) => blocks),
    { pictures: '' },
  ).replace(/<[^>]+>/g, '|');
}

it('is dated the day on which it is written, where the company is', () => {
  // In Portland it is still the evening before.
  vi.useFakeTimers({ now: new Date('2027-03-02T02:00Z'), toFake: ['Date'] });
  expect(textOf('Janitorial', '501').match(/March 1, 2027/g)).toHaveLength(2);
});

it('says in words how often the crew comes', () => {
  expect(textOf('Janitorial', '501')).toContain('as specified, five days a week|');
});

it.each([
  ['1,250', 'major', 'R$1,250/visit'],
  ['420,50', 'major', 'R$420,50/visit'],
  ['0.125', 'major', 'R$0.125/visit'],
  ['450 to 500', 'major', 'R$450 to 500/visit'],
  ['$420', 'major', '$420/visit'],
  ['on request', 'major', 'on request'],
  ['6.9', 'minor', '6.9c/visit'],
])('gives a price of %s as typed, in the account’s currency', (price, currency_symbol, shown) => {
  records.save(currency, records.first(currency, {})!['id'], { xml1: 'R&#36;', xml2: 'c' });
  const line = records.first(wordingOf.Carpet, { report_id: '504' })!;
  records.save(wordingOf.Carpet, line['id'], { price, currency_symbol });
  expect(textOf('Carpet', '504')).toContain(`|${shown}|`);
});
