/*
 * Draws the top of a report: the logo, the names and addresses of building and company, and a
 * small table with date, number and score. Both the data and the positions come from the caller,
 * so reports with different measures can share the drawing. Heights given to texts are baselines,
 * while boxes and pictures are placed by their top left corner.
 */
import { percentage } from '@/common/Filters/percentage';
import type { ReportPages } from '@/common/Pdf/reportPages';
import type { ReviewPageData } from '../review/reviewPageData';

/** What stands at the top of both reports. */
export interface ReportHead {
  inspectionData: Pick<
    NonNullable<ReviewPageData['inspectionData']>,
    'inspectionNumber' | 'score' | 'reviewDate'
  >;
  userData: Partial<NonNullable<ReviewPageData['userData']>>;
  /**
   * Must be an object even when no building is known, since its fields are read without a check.
   */
  buildingData: NonNullable<ReviewPageData['buildingData']>;
  /** The company's, as a data URL. */
  logo: string | null;
}

/** Where it stands, in points. */
export interface HeadLayout {
  pageHeader_x: number;
  pageHeader_y: number;
  pageHeader_width: number;
  headerTitleFontSize: number;
  headerFontSize: number;
  /** From the top to the first name, and from there to the next. */
  headerTitleStep: number;
  /** The two lines of an address, below the name above them. */
  buildingAddressSteps: readonly [number, number];
  companyAddressSteps: readonly [number, number];
  inspectionTable_x: number;
  inspectionTable_y: number;
  inspectionTableCellWidth: number;
  inspectionTableCellHeight: number;
  /** From the middle of a cell down to the baseline of its text. */
  line_height: number;
  tableLineColor: string;
  logoBox: readonly [x: number, y: number, width: number, height: number];
}

export function createHead(pages: ReportPages, head: ReportHead, layout: HeadLayout): void {
  // The logo goes first, so the texts and the filled cells that follow lie over it where they
  // meet.
  pages.picture(head.logo, ...layout.logoBox);
  pdfCreateHeader(pages, head, layout);
  pdfCreateInspectionTable(pages, head, layout);
}

/** The building on the left, the company on the right. */
function pdfCreateHeader(
  pages: ReportPages,
  { buildingData, userData }: ReportHead,
  layout: HeadLayout,
): void {
  const { pageHeader_x: x, pageHeader_y: y, pageHeader_width: width, headerTitleStep: step } = layout;
  const title = { size: layout.headerTitleFontSize, weight: 'bold' } as const;
  const plain = { size: layout.headerFontSize };
  // Each side gets half the width less 6 points, which keeps 12 points between them. With x 37.5
  // and width 537, the left runs from 37.5 to 300 and the right from 312 to 574.5.
  const left = [x, width / 2 - 6] as const;
  const right = [x + width / 2 + 6, width / 2 - 6] as const;

  const { customerName, buildingName, buildingAddress, buildingCityStateZip } = buildingData;
  const lastName = y + step * (buildingName ? 2 : 1);
  pages.textWithin(customerName, left, y + step, title);
  pages.textWithin(buildingName, left, lastName, title);
  [buildingAddress, buildingCityStateZip].forEach((line, at) =>
    pages.textWithin(line, left, lastName + layout.buildingAddressSteps[at], plain),
  );

  const { companyName, companyAddress, companyCityStateZip } = userData;
  pages.textWithin(companyName, right, y + step, title, 'right');
  // The company has a single name, so its address always counts from the first line and doesn't
  // follow the building's on the left.
  [companyAddress, companyCityStateZip].forEach((line, at) =>
    pages.textWithin(line, right, y + step + layout.companyAddressSteps[at], plain, 'right'),
  );
}

function pdfCreateInspectionTable(
  pages: ReportPages,
  { inspectionData: { reviewDate, inspectionNumber, score } }: ReportHead,
  layout: HeadLayout,
): void {
  const { inspectionTableCellWidth: width, inspectionTableCellHeight: height } = layout;
  const look = { fill: 'FFFFFF', lineWidth: 0.25, lineColor: layout.tableLineColor };
  // The columns of the two rows belong together by position: a new column needs an entry in both.
  const rows = [
    ['Date', 'Inspection', 'Score'],
    [reviewDate, inspectionNumber, percentage(score)],
  ];
  rows.forEach((cells, row) =>
    cells.forEach((text, column) => {
      const x = layout.inspectionTable_x + column * width;
      const y = layout.inspectionTable_y + row * height;
      pages.box(x, y, width, height, look);
      // Row 0 holds the headings and is the bold one. With a table top of 110, cells 18 high and a
      // line_height of 3, the baselines are 110 + 9 + 3 = 122 and 140.
      const style = { size: 10.5, weight: row ? 'normal' : 'bold' } as const;
      pages.textWithin(text, [x + 3, width - 6], y + height / 2 + layout.line_height, style, 'center');
    }),
  );
}
