/*
 * Plans whole packages from small members and compares the text of the resulting pages, headers
 * included. The shared pieces differ in what opens a page: a section's `newPage`, a break in
 * custom text, or a layout without a box.
 */
import { pageTexts } from '../../PageFlow/testing/pageTexts';
import { planCombinedPreview, type CombinedPreviewMember } from './combinedPages';

type Member = Partial<CombinedPreviewMember>;
/**
 * Builds the web site's four-part answer, with each member's index as its id. The order also names
 * "gone", which has no member, so the second member still has to be number 2.
 */
const pagesOf = (...members: Member[]) =>
  pageTexts(
    planCombinedPreview([
      'Brightside',
      'Y',
      Object.fromEntries(members.map((member, at) => [at, { reportName: `Bid ${at}`, ...member }])) as never,
      [0, 'gone', ...members.map((_, at) => at).slice(1)],
    ]).steps,
  );

const section = (data: string, newPage = false) => ({ cb: '', data, newPage });
const proposal = {
  includeProposal: 'Y',
  sections: [section('A', true), section(''), section('B', true), section('')],
};
const mark = '<div class="breakBefore"></div>';
const work = {
  includeWorkSpecs: 'Y',
  workSpecs: [
    { cb: '', data: ['C', 'D'] },
    { cb: '', data: ['E'] },
  ],
};
/**
 * Only D has a box, so C and E each start a page and D joins C: "CD", then "E". The maid service's
 * work never starts a page by itself, hence "CDE".
 */
const layouts = {
  includeWorkSpecs: 'Y',
  workSpecs: ['C', 'D', 'E'].map((data, at) => ({ cb: at === 1 ? 'box' : '', data })),
};

// Gardening has no rules in the plan, so its member gets a header and no pages, although it has
// sections.
it('lays out the members one after another, each by the rules of its trade', () => {
  const pages = pagesOf(
    { ...proposal, module: 'janitorial', includeSampleTicket: '1', ticketSampleTemplate: 'Ticket' },
    { ...proposal, ...work, module: 'maidService', customSectionsData: mark },
    { ...layouts, module: 'moving', includeLayoutMeasurements: 'Y', layoutMeasurements: 'F' },
    { ...proposal, module: 'gardening' },
  );
  expect(pages).toEqual([
    '0 #1 Bid 0',
    'A',
    'B',
    'Ticket',
    '1 #2 Bid 1',
    'A (maidServiceProposal)',
    'B (maidServiceProposal)',
    ' (maidServiceProposal)',
    '',
    'CDE',
    '2 #3 Bid 2',
    'CD',
    'E',
    'F',
    '3 #4 Bid 3',
  ]);
});

it('gives a text that comes before any page one of its own member', () => {
  // The section doesn't ask for a new page. Each "A" still has to come under its own header, and
  // not run on from the member before.
  const letter = { includeCoverLetter: 'Y', includeProposal: 'Y', sections: [section('A')] };
  expect(pagesOf({ ...letter, module: 'carpet' }, { ...letter, module: 'tile' })).toEqual([
    '0 #1 Bid 0',
    'A',
    '1 #2 Bid 1',
    'A',
  ]);
});
