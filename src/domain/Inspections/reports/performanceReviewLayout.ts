/*
 * Places the parts of a performance review on a single page by fixed coordinates in points. The
 * three switches for performance to goal, best areas and best items select a row of starting
 * heights, and each part is then drawn from its height downwards. Drawing order matters, because
 * filled boxes cover what was painted before them. The helpers share no state but the ReportPages
 * they are handed, which collects the drawings and also measures text.
 */
import { percentage } from '@/common/Filters/percentage';
import type { FontMeasure } from '@/common/Pdf/helvetica';
import { inPoints } from '@/common/Pdf/pageUnits';
import { ReportPages } from '@/common/Pdf/reportPages';
import type { ReviewPageData } from '../review/reviewPageData';
import { createHead, type HeadLayout, type ReportHead } from './reportHead';

/**
 * The page holds these four as optional while it loads; Required makes the caller supply them
 * before anything can be laid out.
 */
export interface PerformanceReview
  extends
    ReportHead,
    Required<Pick<ReviewPageData, 'reviewParams' | 'reviewData' | 'pngCharts' | 'totalItemsChecked'>> {}

/** In points. */
const pdfDefaults = {
  line_height: 3,
  pageHeader_x: 37.5,
  pageHeader_y: 30,
  pageHeader_width: 537,
  headerTitleFontSize: 10,
  headerFontSize: 10,
  headerTitleStep: 12,
  buildingAddressSteps: [10, 20],
  companyAddressSteps: [10, 20],
  logoBox: [502.5, 86, 87, 60],
  inspectionTable_x: 37.5,
  inspectionTable_y: 110,
  inspectionTableCellWidth: 66.75,
  inspectionTableCellHeight: 18,
  tableLineColor: '#333333',
  bestAreasTable_x: 37.5,
  bestAreasTableCellWidth: 268.5,
  bestAreasTableCellHeight: 24,
  chart_x: 37.5,
  chart_width: 537,
  chart_height: 120,
  columnChart_y: 172.5,
  donutChart_x: 105,
  bestItemsLabel_x: 400,
} as const satisfies HeadLayout & Record<string, unknown>;

/** Where the parts begin depends on those above them: performance to goal, best areas, best items. */
const tops: Record<string, { areas: number; items: number; history: number }> = {
  '111': { areas: 337.5, items: 442.5, history: 630 },
  '110': { areas: 337.5, items: 0, history: 450 },
  '101': { areas: 0, items: 337.5, history: 525 },
  '100': { areas: 0, items: 0, history: 322.5 },
  '011': { areas: 180, items: 300, history: 487.5 },
  '010': { areas: 180, items: 0, history: 282.5 },
  '001': { areas: 0, items: 172.5, history: 360 },
  '000': { areas: 0, items: 0, history: 322.5 },
};

const heading = { size: 10.5, weight: 'bold' } as const;
const plain = { size: 10.5 };
const border = { lineWidth: 0.25, lineColor: pdfDefaults.tableLineColor };
const cell = { ...border, fill: 'FFFFFF' };

/** One page with the parts that the sender has chosen. */
export function layOutPerformanceReview(font: FontMeasure, review: PerformanceReview): ReportPages {
  const { performanceToGoal, bestAreas, bestItems, scoreHistory } = review.reviewParams;
  // Builds the key into tops. With performance to goal and best items but no best areas it is
  // '101': items start at 337.5 and the history at 525. An unset switch counts as 0, so one of the
  // eight keys always fits. A height of 0 there belongs to a part that isn't drawn.
  const above = [performanceToGoal, bestAreas, bestItems].map((part) => (part ? 1 : 0)).join('');
  const { areas, items, history } = tops[above];
  const { column, line } = review.pngCharts;
  const pages = new ReportPages(inPoints, font);
  createHead(pages, review, pdfDefaults);
  if (performanceToGoal) {
    const { columnChart_y: y } = pdfDefaults;
    createChart(pages, 'Performance to Goal by Area', y, { data: column, x: 15, width: 618.75 });
    pages.text(`Goal ${review.buildingData.customerScoreGoal ?? ''}%`, 532, 302, { size: 9 });
  }
  if (bestAreas) {
    const { bestAreasData, targetedAreasData } = review.reviewData;
    const { bestAreasTable_x: x, bestAreasTableCellWidth: width } = pdfDefaults;
    pdfCreateAreasTable(pages, 'Best Areas', bestAreasData, x, areas);
    // The second table starts where the first ends, at 37.5 + 268.5 = 306, and the two together
    // are as wide as a chart's frame, 537.
    pdfCreateAreasTable(pages, 'Targeted Areas', targetedAreasData, x + width, areas);
  }
  if (bestItems) {
    const { bestItemsData, targetedItemsData } = review.reviewData;
    // The donut's picture is 225 high and reaches 37.5 below the start of the history in each row
    // of tops with items, for example 442.5 + 225 = 667.5 against 630. The history's white box
    // must therefore be drawn after it.
    createDonut(pages, review, items);
    pdfCreateItemsList(pages, 'Best Items', bestItemsData, items);
    // The second list starts 81.75 below the first, whatever the first holds. Entries have their
    // baselines at 21.5, 40, 58.5 and 77 below the title, so a longer list would run into this
    // one.
    pdfCreateItemsList(pages, 'Targeted Items', targetedItemsData, items + 81.75);
  }
  // Over the empty lower part of the donut's picture.
  if (scoreHistory) createChart(pages, 'Score History', history, { data: line, x: 22, width: 600 });
  return pages;
}

/** In a frame, under its title. One that hasn't been drawn leaves the frame empty. */
function createChart(
  pages: ReportPages,
  title: string,
  y: number,
  { data, x, width }: { data?: string; x: number; width: number },
): void {
  // The box has a white fill, so it must come before the picture and the title or it would hide
  // them. The picture has its own x and width and may be wider than the frame: the column chart
  // spans 15 to 633.75, the frame 37.5 to 574.5.
  const { chart_x, chart_width, chart_height } = pdfDefaults;
  pages.box(chart_x, y, chart_width, chart_height, cell);
  pages.picture(data, x, y, width, chart_height);
  pages.textWithin(title, [chart_x, chart_width], y + 14, heading, 'center');
}

/**
 * Draws one bordered row of 24 points for each area, with the title 10 above the first. Without
 * rows just the title appears. Nothing limits the number of rows, so the caller's data has to fit
 * the gap that tops leaves.
 */
function pdfCreateAreasTable(
  pages: ReportPages,
  title: string,
  rows: PerformanceReview['reviewData']['bestAreasData'],
  x: number,
  top: number,
): void {
  const { bestAreasTableCellWidth: width, bestAreasTableCellHeight: height } = pdfDefaults;
  pages.textWithin(title, [x, width], top - 10, heading, 'center');
  rows.forEach(({ areaDescription, avgScore }, row) => {
    const y = top + row * height;
    const score = percentage(avgScore);
    // The score is measured first because the name gets what is left: 10 points of padding at
    // either side and 6 between the two make up the 26 taken off below.
    const scoreWidth = pages.widthOf(score, plain);
    pages.box(x, y, width, height, cell);
    pages.textWithin(areaDescription, [x + 10, width - 26 - scoreWidth], y + 15, plain);
    pages.text(score, x + width - 10 - scoreWidth, y + 15, plain);
  });
}

function createDonut(
  pages: ReportPages,
  { pngCharts, totalItemsChecked }: PerformanceReview,
  y: number,
): void {
  // Left edge and width of the strip in which both texts are centred, so they stay in the middle
  // whatever the number of digits. It is tied to donutChart_x and the picture's size, and has to
  // move with them.
  const hole = [189, 60] as const;
  pages.picture(pngCharts.donut, pdfDefaults.donutChart_x, y, 225, 225);
  pages.textWithin(`${totalItemsChecked} Items`, hole, y + 72.75, plain, 'center');
  pages.textWithin('Checked', hole, y + 86, plain, 'center');
}

function pdfCreateItemsList(
  pages: ReportPages,
  title: string,
  items: PerformanceReview['reviewData']['bestItemsData'],
  top: number,
): void {
  const { bestItemsLabel_x: x, line_height } = pdfDefaults;
  const style = { size: 9 };
  pages.text(title, x, top, heading);
  pages.line(x, top + line_height, x + pages.widthOf(title, heading), top + line_height, border);
  items.forEach(({ itemDescription }, at) => {
    // The height of the bullet's centre. The text's baseline is 3 points lower, which puts the
    // bullet about halfway up the small letters.
    const y = top + 18.5 * (at + 1);
    pages.circle(x, y, 1.875, { fill: '000000' });
    pages.text(cutBelow(150, itemDescription, pages, style), x + 18.5, y + line_height, style);
  });
}

/** As many characters as stay narrower than that. */
function cutBelow(width: number, text: string, pages: ReportPages, style: { size: number }): string {
  // Adds up the widths of single characters and stops before the one that would reach the limit,
  // so the result is strictly narrower. The cut may fall inside a word and gets no ellipsis: in
  // the test, 'all of the splashes' ends as 'all of t'. A text that fits is returned whole, and an
  // empty one stays empty.
  let end = 0;
  for (let used = 0; end < text.length; end++) {
    used += pages.widthOf(text[end], style);
    if (used >= width) break;
  }
  return text.slice(0, end);
}
