/*
 * Lays out a performance review from fixed data and checks where its texts land, without making a
 * PDF file. The first test switches parts on and off and compares baselines, which move with the
 * parts above them; the second checks the cutting of long items and the right edge of the scores.
 */
import { measureWith, newDocument } from '@/common/Pdf/helvetica';
import { inPoints } from '@/common/Pdf/pageUnits';
import type { InspectionReviewCache } from '../review/inspectionReview';
import { layOutPerformanceReview, type PerformanceReview } from './performanceReviewLayout';

const font = measureWith(newDocument(inPoints), inPoints);
/**
 * The donut is left out of pngCharts on purpose or not, its texts must still be drawn, since '42
 * Items' is looked up below.
 */
const review: Omit<PerformanceReview, 'reviewParams'> = {
  inspectionData: { inspectionNumber: '200', score: null, reviewDate: '22/12/2026' },
  userData: {},
  buildingData: { buildingCityStateZip: '' },
  logo: null,
  totalItemsChecked: 42,
  pngCharts: { column: 'data:column', line: 'data:line' },
  reviewData: {
    bestAreasData: [{ areaDescription: 'Lobby', avgScore: '96.4' }],
    targetedAreasData: [],
    bestItemsData: [{ itemDescription: 'Mirrors are free of streaks and all of the splashes' }],
    targetedItemsData: [{ itemDescription: 'Bins' }],
  } as unknown as InspectionReviewCache,
};

/** Performance to goal, best areas, best items; then the heights of what was drawn. */
it.each([
  [1, 1, 1, { 'Goal %': 302, Lobby: 352.5, '42 Items': 515.25, Bins: 545.75, 'Score History': 644 }],
  [1, 0, 0, { 'Goal %': 302, 'Score History': 336.5 }],
  [0, 1, 0, { Lobby: 195, 'Score History': 296.5 }],
  [0, 0, 1, { '42 Items': 245.25, Bins: 275.75, 'Score History': 374 }],
  [0, 0, 0, { 'Score History': 336.5 }],
])('shows what was chosen: %i %i %i', (performanceToGoal, bestAreas, bestItems, expected) => {
  // Score History is on in each case because its height shows how much room the parts above were
  // given.
  const reviewParams = { performanceToGoal, bestAreas, bestItems, scoreHistory: 1 };
  const { pages } = layOutPerformanceReview(font, { ...review, reviewParams });
  const texts = pages[0].filter((drawing) => drawing.kind === 'text');
  const heightOf = (wanted: string) => texts.find(({ text }) => text === wanted)?.y;
  const names = ['Goal %', 'Lobby', '42 Items', 'Bins', 'Score History'];
  // A text that wasn't drawn has the height undefined, and toEqual treats such a key as absent, so
  // the expected rows list just what is visible. For 1 1 1, Lobby is at 337.5 + 15 = 352.5 and
  // Bins at 442.5 + 81.75 + 18.5 + 3 = 545.75.
  expect(Object.fromEntries(names.map((name) => [name, heightOf(name)]))).toEqual(expected);
  expect(pages).toHaveLength(1);
});

it('cuts a long item, and right-aligns a whole percent', () => {
  const reviewParams = { bestAreas: 1, bestItems: 1 };
  const [page] = layOutPerformanceReview(font, { ...review, reviewParams }).pages;
  const texts = page.filter((drawing) => drawing.kind === 'text');
  const item = texts.find(({ text }) => text.startsWith('Mirrors'))!;
  expect(font.widthOf(item.text, item)).toBeLessThan(150);
  expect(item.text).toBe('Mirrors are free of streaks and all of t');
  const score = texts.find(({ text }) => text === '96%')!;
  // The first table ends at 37.5 + 268.5 = 306, and 10 points of padding leave 296 as the right
  // edge of a score, however wide its digits are.
  expect(score.x + font.widthOf(score.text, score)).toBeCloseTo(296);
});
