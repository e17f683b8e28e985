/*
 * Lays out small made-up inspections and compares what was drawn on each page, without making a
 * PDF. The helpers build a report with defaults that a test overrides, and reduce a page to texts
 * or pictures with their rounded heights. The expected heights follow from the steps in
 * `completedInspectionLayout.ts`, so a changed step there shows up here as other numbers. One long
 * report also checks that nothing leaves the printable part of a page.
 */
import type { Drawing } from '@/common/Pdf/drawing';
import { measureWith, newDocument } from '@/common/Pdf/helvetica';
import { inPoints } from '@/common/Pdf/pageUnits';
import type { ReportedItem } from '../inspectionService';
import { layOutCompletedInspection, type CompletedInspection } from './completedInspectionLayout';
import type { ReportSigner } from './signatureBlocks';

/**
 * Used both to lay out and to check, so that the widths in the long report's test are the very
 * ones the layout worked with.
 */
const font = measureWith(newDocument(inPoints), inPoints);
/**
 * The id is also the `printOrder`, so a test sets the order of items by their ids.
 */
const itemOf = (id: string, more: Partial<ReportedItem> = {}): ReportedItem => ({
  id,
  printOrder: id,
  itemDescription: `Item ${id}`,
  comment: null,
  hasImages: false,
  selectedLevelName: 'Good',
  selectedLevelColor: '#00B050',
  ...more,
});
/**
 * The data carries the item's id, which lets a drawn picture be traced to the item it was meant
 * for.
 */
const photoOf = (id: string) => ({
  inspectToItemId: id,
  imageName: '1-0',
  data: `data:photo of ${id}`,
  width: 1200,
  height: 900,
});
/**
 * By default nothing is included beside the ratings. The score is 0 and not null, for a zero has
 * to be printed too.
 */
const reportOf = (items: ReportedItem[], more: Partial<CompletedInspection> = {}): CompletedInspection => ({
  inspectionData: { inspectionNumber: '200', score: 0, reviewDate: '12/22/2026' },
  userData: { companyName: 'Brightside' },
  buildingData: { customerName: 'Harbor Dental', buildingCityStateZip: '' },
  completedPDFData: [{ areaDescription: 'Entrance', printOrder: '1', inspects: [{ name: 'Lobby', items }] }],
  notesAndImg: 0,
  photos: [],
  logo: null,
  ...more,
});

const layOut = (report: CompletedInspection) => layOutCompletedInspection(font, report).pages;
const isText = (drawing: Drawing) => drawing.kind === 'text';
const isPicture = (drawing: Drawing) => drawing.kind === 'picture';
/** What stands on a page, with its height. */
const textsOf = (page: Drawing[]) => page.filter(isText).map(({ text, y }) => `${text} ${Math.round(y)}`);
const picturesOf = (page: Drawing[]) =>
  page.filter(isPicture).map(({ data, y }) => `${data} ${Math.round(y)}`);

it('prints the areas and the items of each inspect in their order', () => {
  const report = reportOf(['10', '2', '1'].map((id) => itemOf(id)));
  const areaOf = (areaDescription: string, printOrder: string) => [
    { areaDescription, printOrder, inspects: [] },
  ];
  const [page] = layOut({
    ...report,
    completedPDFData: [
      ...areaOf('Yard', '10'),
      ...areaOf('Office', '2'),
      ...Object.values(report.completedPDFData),
    ],
  });
  const shown = textsOf(page).filter((text) => /^(Item|Entrance|Office|Yard)/.test(text));
  expect(shown).toEqual([
    'Entrance 170',
    'Item 1 209',
    'Item 2 229',
    'Item 10 249',
    'Office 274',
    'Yard 297',
  ]);
  // A score of zero is a score: a mere truth test in the head would drop it.
  expect(textsOf(page)).toContain('0% 131');
});

it('prints no score where none was given', () => {
  const { inspectionData, ...report } = reportOf([itemOf('1')]);
  const [page] = layOut({ ...report, inspectionData: { ...inspectionData, score: null } });
  expect(textsOf(page).filter((text) => text.includes('%'))).toEqual([]);
});

/**
 * The height of the first item: 164.33071 + 5.66929 + 17.3 + 21.4.
 */
const item = 208.7;
// A note stands 20 below its item and photos without a note 10 below. After a note of one line the
// height has moved 12 further, hence 32. An empty comment takes the 20 but has no line to add 12,
// and null counts as no note at all.
it.each([
  ['nothing more', 0, 'Dusty', [], []],
  ['notes', 2, 'Dusty', [item + 20], []],
  ['photos', 1, 'Dusty', [], [item + 10]],
  ['photos below notes', 3, 'Dusty', [item + 20], [item + 32]],
  ['photos below a note without text', 3, '', [], [item + 20]],
  ['photos without a note', 3, null, [], [item + 10]],
])('includes %s', (_, notesAndImg, comment, notes, photos) => {
  // One id ends with the other, so a loose match would draw both photos. `hasImages` comes as an
  // array here and as a boolean in other tests, since the layout takes both.
  const items = [itemOf('12', { comment, hasImages: [true] }), itemOf('112')];
  const [page, ...more] = layOut(reportOf(items, { notesAndImg, photos: ['112', '12'].map(photoOf) }));
  const note = page.filter(isText).filter(({ text }) => text === 'Dusty');
  expect(note.map(({ y }) => Math.round(y))).toEqual(notes.map(Math.round));
  expect(picturesOf(page)).toEqual(photos.map((y) => `data:photo of 12 ${Math.round(y)}`));
  expect(more).toEqual([]);
});

// 10 above the photos, 164 for a row of them and 20 to the next item, although no picture is
// drawn.
it('keeps the room of photos that were found nowhere', () => {
  const items = [itemOf('1', { hasImages: true }), itemOf('2')];
  const [page] = layOut(reportOf(items, { notesAndImg: 1 }));
  expect(textsOf(page)).toContain(`Item 2 ${Math.round(item + 10 + 164 + 20)}`);
});

it('goes on over as many pages as it takes, and keeps every text and line between margin and footer', () => {
  const long = 'La réception a été nettoyée, mais l’œil exercé voit des traces. '.repeat(150);
  const name = 'Toilets, urinals, sinks, counters, mirrors and partitions are clean and free of odor '.repeat(
    2,
  );
  // The first item has a note longer than a page, and the eighth has the photos, so both a text
  // and a grid have to break.
  const items = Array.from({ length: 40 }, (_, at) =>
    itemOf(String(at), { comment: at ? 'Fine' : long, itemDescription: name, hasImages: at === 7 }),
  );
  const photos = Array.from({ length: 13 }, () => photoOf('7'));
  const report = reportOf(items, {
    notesAndImg: 3,
    photos,
    userData: { companyName: name },
    buildingData: { customerName: name, buildingName: name, buildingCityStateZip: '' },
  });
  const pages = layOut(report);
  pages.forEach((page, at) => {
    // The footer comes first on each page: its line, the company's name and the page number. These
    // three stand below the limit on purpose and are left out of the check.
    const body = page.slice(3);
    // The second text of a page, after the company's name. The total is still a placeholder at
    // this stage.
    expect(textsOf(page)[1]).toBe(`Page ${at + 1} of {total_pages_count_string} 768`);
    for (const drawing of body) {
      const right = drawing.kind === 'text' ? drawing.x + font.widthOf(drawing.text, drawing) : 0;
      // A line has no `y` of its own, so its start stands for it.
      const bottom = drawing.kind === 'line' ? drawing.y1 : drawing.y;
      expect([right < 574, bottom > 35, bottom < 756]).toEqual([true, true, true]);
    }
  });
  // Counted over all pages, so a photo that is lost or drawn twice at a page break is noticed.
  expect(pages.flatMap(picturesOf)).toHaveLength(13);
  expect(pages.length).toBeGreaterThan(5);
});

// The last row has no signers at all: the page is made even so, for an empty list is not a missing
// one.
it.each([
  [['Customer'], [230.46]],
  [
    ['Inspector', 'Customer'],
    [95.25, 365.66],
  ],
  [
    ['Inspector', 'Cleaner', 'Customer'],
    [39.69, 230.46, 421.23],
  ],
  [[], []],
] as [ReportSigner['type'][], number[]][])(
  'puts the signatures of %j side by side on a last page',
  (types, places) => {
    const signers = types.map((type) => ({ type, name: `Ana ${type}`, date: '12/22/2026' }));
    const pages = layOut(reportOf([itemOf('1')], { notesAndImg: 4, signers }));
    // The name of a signer contains the type as well, so the label is picked by its whole text and
    // its size.
    const labels = pages[1]
      .filter(isText)
      .filter(({ text, size }) => size === 13.5 && types.some((type) => type === text));
    expect(labels.map(({ x }) => x)).toEqual(places.map((x) => expect.closeTo(x, 1)));
    // The page of the signatures repeats the head of the first.
    expect(textsOf(pages[1])).toContain('Harbor Dental 54');
  },
);
