/*
 * Tests the way from a proposal's inputs to its pages, and the boxes that change where they begin.
 * Small builders make sections, areas and worktypes whose texts are single letters or short words,
 * so each page reads as one string: 'AB' is two texts on one page, and 'A', 'B' are two pages. The
 * last test goes the whole way round, from inputs to boxes, through a toggle, and back to boxes.
 */
import type { TradeKey } from '@/wiring/tradeTable';
import { pageTexts } from '../../PageFlow/testing/pageTexts';
import { pageBreakLists } from './pageBreakLists';
import { noInputs, planPreview, togglePageBreak, type PreviewInputs } from './previewInputs';

/**
 * Lays the given inputs over `noInputs`, so a case names only what it is about. `room` limits what
 * a page holds and matters to the sample ticket.
 */
const pagesOf = (inputs: Partial<PreviewInputs>, trade: TradeKey = 'janitorial', room?: number) =>
  pageTexts(planPreview({ ...noInputs, ...inputs }, trade).steps, room);

const section = (data: string, newPage = false, cb = 'box') => ({ cb, data, newPage });
const proposal = (...sections: ReturnType<typeof section>[]) => ({ includeProposal: 'Y', sections });
/**
 * A row gives the text, the tick and the box id. An empty id stands for an area without a box,
 * which starts a page by itself.
 */
const areas = (...rows: [data: string, jobSpec_pageBreak?: boolean, cb?: string][]) => ({
  includeJobSpecs: 'Y',
  jobSpecs: rows.map(([data, jobSpec_pageBreak, cb = 'box']) => ({
    cb,
    data,
    areadesc: data,
    jobSpec_pageBreak,
  })),
});
const mark = '<div class="breakBefore"></div>';

// In the case of areas, B begins a page as the first area, its tick being ignored; C goes on, D is
// ticked, the empty area makes no page, and E has no box and so starts one. Among the highlights,
// Badge and Uniform both ask for place 0 and only Uniform is shown, while Testing asks for place 9
// and is left out.
it.each<[string, Partial<PreviewInputs>, string[]]>([
  ['nothing that is included', {}, []],
  ['sections that go on', proposal(section('A'), section('B')), ['AB']],
  ['a section after a page break', proposal(section('A', true), section(' '), section('B')), ['A', 'B']],
  ['a section without a box', proposal(section('A'), section('B', false, '')), ['A', 'B']],
  ['an empty section with a page break', proposal(section('A'), section('', true), section('B')), ['AB']],
  ['a cover letter with a box', { ...proposal(section('A'), section('B')), includeCoverLetter: 'Y' }, ['AB']],
  [
    'own sections',
    { ...proposal(section('A')), customSectionsData: `x${mark}B${mark}${mark}C` },
    ['A', 'B', '', 'C'],
  ],
  ['own sections without a mark', { ...proposal(section('A', true)), customSectionsData: 'B' }, ['AB']],
  [
    'areas',
    { ...proposal(section('A')), ...areas(['B', true], ['C'], ['D', true], ['', true], ['E', false, '']) },
    ['A', 'BC', 'D', 'E'],
  ],
  ['an empty first area', areas([''], ['B']), ['B']],
  [
    'reports',
    { includeTaskHours: 'Y', taskHours: 'B', includeBuildingMeasurement: 'Y', buildingMeasurement: 'A' },
    ['A', 'B'],
  ],
  [
    'highlights, one for each place',
    {
      includeBadgeHighlight: 1,
      badgeHighlightData: 'Badge',
      badgeOrder: 0,
      includeUniformHighlight: '1',
      uniformHighlightData: 'Uniform',
      uniformOrder: '0',
      includeTestingHighlight: '1',
      testingHighlightData: 'Testing',
      testingOrder: 9,
      includeTicketHighlight: '1',
      ticketHighlightData: 'Ticket',
      includeJobHighlight: '1',
      jobHighlightData: 'Job',
    },
    ['Job', 'Ticket', 'Uniform'],
  ],
])('starts the pages of %s', (_, inputs, pages) => expect(pagesOf(inputs)).toEqual(pages));

/**
 * Two areas with two worktypes each, of which the second is ticked. The areas are ticked too,
 * which must not matter to the pages.
 */
const work = (taskView: string, cb = 'box') => ({
  includeWorkSpecs: 'Y',
  taskView,
  workSpecs: ['A', 'B'].map((name) => ({
    cb,
    name,
    pageBreak: true,
    data: [`${name}1`, `${name}2`],
    worktype_cbs: ['w1', 'w2'],
    details: [1, 2].map((id) => ({
      worktype: `Work ${id}`,
      worktype_area_id: id,
      worktype_pageBreak: id === 2,
    })),
  })),
});

it('starts the pages of work specifications by worktype, and by area only without a box', () => {
  // A2 and B2 are ticked at index 1 and start pages. B1 has index 0 and goes on after A2.
  expect(pagesOf(work('B'), 'carpet')).toEqual(['A1', 'A2B1', 'B2']);
  // By area and without an area box, the first worktype of each area starts a page as well, so B1
  // moves to its own.
  expect(pagesOf(work('A', ''), 'carpet')).toEqual(['A1', 'A2', 'B1', 'B2']);
  // The tick of A is ignored at index 0, B has none, and C starts the second page.
  const layouts = ['A', 'B', 'C'].map((data, at) => ({ cb: 'box', name: data, pageBreak: at !== 1, data }));
  expect(pagesOf({ includeWorkSpecs: 'Y', workSpecs: layouts }, 'moving')).toEqual(['AB', 'C']);
});

it('shows as much of a sample ticket as fits on its page', () => {
  const area = (name: string, rows: number) =>
    `<div class="taskListArea"><table>${`<tr><td>${name}</td></tr>`.repeat(rows)}</table></div>`;
  const sample = `<div class="sampleTicketSection"><b>Head</b>${area('a', 3)}${area('b', 9)}${area('c', 1)}</div>\r\n`;
  expect(pagesOf({ includeSampleTicket: '1', sampleTicket: sample }, 'janitorial', 12)).toEqual([
    'Headaaabbbbb',
  ]);
  // Five more of room show five more rows: the last four of b and the one of c. What didn't fit
  // before was cut, not moved to a second page.
  expect(pagesOf({ includeSampleTicket: '1', sampleTicket: sample }, 'janitorial', 17)).toEqual([
    'Headaaabbbbbbbbbc',
  ]);
});

it('offers a box for each page break that can be chosen, and changes it', () => {
  const details = (section_name: string, isMoveable?: string) => ({ details: { section_name, isMoveable } });
  let inputs: PreviewInputs = {
    ...noInputs,
    ...areas(['Hall', true], ['Office']),
    sections: [
      { ...section('A', true), ...details('Cover') },
      { ...section('B', true), ...details('Terms', '1') },
      { ...section('C'), ...details('Price', '1') },
    ],
  };
  // Writes a box as 'x' or 'o' for its tick, with ' -' behind a disabled one. It reads `inputs`
  // when called, so it shows each later change.
  const shown = (hasProposal = true) =>
    pageBreakLists(inputs, hasProposal).map(({ title, boxes }) => [
      title,
      ...boxes.map(
        ({ label, checked, disabled }) => `${checked ? 'x' : 'o'} ${label}${disabled ? ' -' : ''}`,
      ),
    ]);
  // Cover has no box because it isn't moveable. Terms keeps its tick though disabled, whereas
  // Hall, first of the areas, shows none in spite of its flag.
  expect(shown()).toEqual([
    ['Start NEW Page:', 'x Terms -', 'o Price'],
    ['Job Specifications', 'o Hall -', 'o Office'],
  ]);

  // The second box of the first list is Price, and its toggle says 2, its place among all the
  // sections and not among the boxes.
  for (const { boxes } of pageBreakLists(inputs, true)) inputs = togglePageBreak(inputs, ...boxes[1].toggle);
  expect(shown()).toEqual([
    ['Start NEW Page:', 'x Terms -', 'x Price'],
    ['Job Specifications', 'o Hall -', 'x Office'],
  ]);

  // Flips the second worktype of area B, which was ticked; the same worktype of A has to keep its
  // tick.
  inputs = togglePageBreak({ ...noInputs, ...work('B') }, 1, 'worktype', 1);
  expect(shown(false)).toEqual([
    ['Work Specifications', 'o A -', 'o Work 1 -', 'x Work 2', 'x B', 'o Work 1 -', 'o Work 2'],
  ]);
});
