/*
 * Checks which footer `planFooters` gives to each page, for single bids and for packages of
 * several. The bids are described by their first page and their flags, which `offsetsOf` turns
 * into the offsets that the plan needs.
 */
import { planFooters } from './pageFooters';
import { offsetsOf } from './pageSource';

/**
 * Keeps two cases apart: undefined is a page without a footer, an empty string a footer without a
 * number.
 */
const footers = (totalPages: number, bids: [firstPage: number, flags: object][], showPageNumbers = true) =>
  planFooters(
    totalPages,
    bids.map(([firstPage, flags]) => offsetsOf({ includeProposal: 'Y', ...flags }, firstPage)),
    showPageNumbers,
  ).map((footer) => footer && (footer.pageNum ?? ''));

const both = { includeCoverPage: 'Y', includeCoverLetter: 'Y' };
/**
 * `numbered(1, 3, 9)` gives "Page 1 of 9" to "Page 3 of 9".
 */
const numbered = (from: number, to: number, of = to) =>
  Array.from({ length: to - from + 1 }, (_, at) => `Page ${from + at} of ${of}`);

// In the package of three, 12 pages less 3 covers leave 9 numbered ones, and the count runs on
// from bid to bid.
it.each<[string, ReturnType<typeof footers>, unknown[]]>([
  ['a proposal without covers', footers(2, [[0, {}]]), numbered(1, 2)],
  [
    'a cover page, and a letter on letterhead',
    footers(4, [[0, { ...both, formatCL: true }]]),
    ['', undefined, ...numbered(1, 2)],
  ],
  ['a letter of two pages', footers(3, [[0, { includeCoverLetter: 'Y' }]]), ['', ...numbered(1, 2)]],
  [
    'covers of a proposal that is left out',
    footers(2, [[0, { ...both, includeProposal: 'N' }]]),
    numbered(1, 2),
  ],
  ['no numbers', footers(2, [[0, {}]], false), ['', '']],
  [
    'a package of three',
    footers(12, [
      [0, { ...both, formatCL: true }],
      [5, { includeCoverLetter: 'Y' }],
      [9, { includeProposal: 'N' }],
    ]),
    ['', undefined, ...numbered(1, 3, 9), '', ...numbered(4, 9)],
  ],
  [
    'a bid with fewer pages than covers',
    footers(3, [
      [0, { ...both, formatCL: true }],
      [1, {}],
    ]),
    ['', ...numbered(1, 2)],
  ],
])('numbers the pages of %s', (_, planned, expected) => expect(planned).toEqual(expected));
