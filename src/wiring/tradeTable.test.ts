/*
 * Pins the trade table from two sides: which names lead to a trade, and where each trade's bids
 * and e-mail recipients are stored. Both work on the real table, so changing a name or a table
 * there shows up here.
 */
import { moduleLookupConst, tradeNamed } from './tradeTable';

describe('a trade', () => {
  it.each([
    ['maid', 'maid', 'Maid', 'maidService', 'Maid Service'],
    ['maidService', 'maid', 'Maid', 'maidService', 'Maid Service'],
    ['Move In/Out', 'moving', 'Moving', 'moving', 'Move In/Out'],
    ['Moving', 'moving', 'Moving', 'moving', 'Move In/Out'],
    ['constructionCleaning', 'construction', 'Construction', 'constructionCleaning', 'Construction'],
    ['Disinfecting', 'disinfecting', 'Disinfecting', 'disinfect', 'Disinfecting'],
    ['disinfect', 'disinfecting', 'Disinfecting', 'disinfect', 'Disinfecting'],
    ['Janitorial', 'janitorial', 'Janitorial', 'janitorial', 'Janitorial'],
  ])('is found by "%s"', (name, key, listName, navName, displayName) => {
    // The lookup ignores case and compares whole names: "constructionCleaning" matches only
    // through `navName`. An undefined result would fail here too.
    expect(tradeNamed(name)).toMatchObject({ key, listName, navName, displayName });
  });

  it('is not found by anything else', () => {
    expect(['', 'Follow-up', undefined, null].map(tradeNamed)).toEqual(Array(4).fill(undefined));
  });

  it('keeps its bids and e-mails where the server has them', () => {
    const places = Object.values(moduleLookupConst).map(({ bidDB, bidTable, emailRecTable }) =>
      [bidDB, bidTable, emailRecTable].join('.'),
    );
    // The order is that in which `moduleLookupConst` declares its trades. Two trades share the
    // `Janitorial` database, so only the table tells their bids apart.
    expect(places).toEqual([
      'Janitorial.report.Email_Recipient',
      'Maid.Report.Email_Recipient',
      'Carpet.Report.Email_Recipient',
      'Window.Report.Email_Recipient',
      'Tile.Report.Email_Recipient',
      'Moving.Report.Email_Recipient',
      'Construction.Report.Email_Recipient',
      'Janitorial.DisinfectBid.DisinfectEmailRecipient',
    ]);
  });
});
