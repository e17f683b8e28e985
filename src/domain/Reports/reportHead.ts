import type { ReportPages } from '@/common/Pdf/reportPages';
import type { TextStyle } from '@/common/Pdf/drawing';
import { mmToPtRatio, fontSizeWithLineSpace } from '@/common/Pdf/pageUnits';
import { pdfDefaults as at } from './pdfDefaults';

type Text = string | null | undefined;

export interface ReportCompany {
  companyName: string | null;
  companyAddress?: Text;
  companyAddress2?: Text;
  companyCityStateZip?: Text;
  /** As a data URL. */
  logo?: Text;
}

/** The customer or building that a report is about. */
export interface ReportPlace {
  name?: Text;
  buildingName?: Text;
  address?: Text;
  cityStateZip?: Text;
}

/** A row of the table at the right, as tall as its values take. */
export interface InfoRow {
  label: string;
  values: readonly Text[];
  isFrameless?: true;
}

export interface ReportHead {
  company: ReportCompany;
  /** At the top right: the number or name of the record. */
  name: Text;
  tableTitle: string;
  rows: readonly InfoRow[];
  place: ReportPlace | null;
}

const left = at.pageHeader_x;
const right = left + at.pageHeader_width;
/** Where the texts at the right of the logo may begin. */
const besideLogo = at.logo.x + at.logo.width + at.logoGap;

/** The upper part of a report's first page. Gives the height at which its tables end. */
export function createHeader(pages: ReportPages, { company, name, tableTitle, rows, place }: ReportHead) {
  const { x, y, width, height } = at.logo;
  pages.picture(company.logo, x, y, width, height);
  const nameEnd = createName(pages, name);
  const companyEnd = createCompanyArea(pages, company);
  // Names of many lines push the tables down.
  const top = Math.max(at.pageHeader_y + at.tablesPositionY, nameEnd + 9, companyEnd + 3);
  return Math.max(createInfoTable(pages, top, tableTitle, rows), createBuildingAddress(pages, top, place));
}

/** Gives the height of its last line, as the next function does. */
function createName(pages: ReportPages, name: Text): number {
  const style = { size: at.nameFontSize };
  const room = [besideLogo, right - besideLogo] as const;
  const step = at.baseStep + at.linePadding;
  const top = at.pageHeader_y + at.nameTopPadding;
  const lines = pages.wrap(name, room[1], style);
  lines.forEach((line, index) => pages.textWithin(line, room, top + index * step, style, 'right'));
  return top + (lines.length - 1) * step;
}

function createCompanyArea(pages: ReportPages, company: ReportCompany): number {
  const { companyName, companyAddress, companyAddress2, companyCityStateZip } = company;
  const second = companyAddress2 ? [companyAddress2] : [];
  let y: number = at.pageHeader_y;
  [companyName, companyAddress, ...second, companyCityStateZip].forEach((text, index) => {
    const style: TextStyle = { size: at.companyAddressFontSize, weight: index ? 'normal' : 'bold' };
    const lines = pages.wrap(text, at.logo.x - left - at.logoGap, style);
    lines.forEach((line, row) => pages.text(line, left, y + row * at.companyBlockPadding, style));
    // A line that isn't there leaves its place empty.
    y += Math.max(lines.length, 1) * at.companyBlockPadding;
  });
  return y - at.companyBlockPadding;
}

/** Gives the height at which it ends, as the next function does. */
function createInfoTable(pages: ReportPages, top: number, title: string, rows: readonly InfoRow[]): number {
  const titleStyle = { size: at.tableTitleFontSize, color: at.frameColor };
  const titleY = top - at.tableTitleBottomPadding;
  pages.textWithin(title, [besideLogo, right - besideLogo], titleY, titleStyle, 'right');

  const style = { size: at.tableInfoFont };
  const boxX = right - at.tableWidth;
  const labels = [besideLogo, boxX - at.tableInfoPad - besideLogo] as const;
  const textHeight = style.size * mmToPtRatio;
  const baseline = textHeight + (at.tableHeight - fontSizeWithLineSpace * textHeight) / 2;
  let y = top;
  for (const { label, values, isFrameless } of rows) {
    const lines = values.flatMap((value) => pages.wrap(value, at.tableWidth - 2 * at.tableInfoPad, style));
    const height = Math.max(lines.length, 1) * at.tableHeight;
    pages.textWithin(label, labels, y + baseline, style, 'right');
    if (!isFrameless) frame(pages, boxX, y, at.tableWidth, height);
    lines.forEach((line, index) =>
      pages.text(line, boxX + at.tableInfoPad, y + baseline + index * at.tableHeight, style),
    );
    y += height;
  }
  return y;
}

function createBuildingAddress(pages: ReportPages, top: number, place: ReportPlace | null): number {
  if (!place) return top;
  const style = { size: at.buildingTableFontSize };
  // A customer's own building often has the customer's name.
  const texts = new Set([place.name, place.buildingName, place.address, place.cityStateZip]);
  const lines = [...texts].flatMap((text) => pages.wrap(text, at.buildingTableNewLinePoint, style));
  const x = left + at.buildingTablePaddingX;
  const y = top + at.buildingTablePaddingY;
  lines.forEach((line, index) => pages.text(line, x, y + index * at.buildingTableRowPadding, style));

  const lineHeight = style.size * mmToPtRatio * fontSizeWithLineSpace;
  const lineWithPadding = lineHeight + at.buildingTableLinePadding;
  const sum = lines.length * lineWithPadding;
  const isSmall = sum + lineWithPadding < at.buildingTableSizeMin;
  const height = isSmall ? at.buildingTableSizeMin : sum + lineHeight + at.buildingTablePaddingNonMin;
  frame(pages, left, top, at.buildingTableSizeWidth, height);
  return top + height;
}

function frame(pages: ReportPages, x: number, y: number, width: number, height: number): void {
  pages.box(x, y, width, height, { lineWidth: at.lineWidth, lineColor: at.frameColor });
}
