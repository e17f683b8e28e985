import type { TextStyle } from '@/common/Pdf/drawing';
import type { FontMeasure } from '@/common/Pdf/helvetica';
import { fontSizeWithLineSpace, inMillimetres, mmToPtRatio } from '@/common/Pdf/pageUnits';
import { ReportPages, totalPages } from '@/common/Pdf/reportPages';
import type { RunningHeight } from '@/common/Pdf/runningHeight';
import { pdfDefaults } from './pdfDefaults';

const { marginOffset, lineWidth, topOfPage, quietColor } = pdfDefaults;
const footer = { left: 13.5, y: 270, pageNumber: 186, size: 9 };

/** Where rules across the page end. */
export const rightMargin = inMillimetres.width - marginOffset;
/** For the running height of a report's body. */
export const bodyLimits = { limit: inMillimetres.height - 2 * marginOffset, restart: topOfPage };

/** An empty report whose pages have the company's name and their number at the foot. */
export function newReport(font: FontMeasure, companyName: string | null): ReportPages {
  const style = { size: footer.size, color: quietColor };
  const ruleY = inMillimetres.height - marginOffset;
  return new ReportPages(inMillimetres, font, (pages, page) => {
    pages.line(footer.left, ruleY, rightMargin, ruleY, { lineWidth });
    const room = [footer.left, footer.pageNumber - footer.left - 2] as const;
    pages.textWithin(companyName, room, footer.y, { ...style, weight: 'italic' });
    pages.text(`Page ${page} of ${totalPages}`, footer.pageNumber, footer.y, style);
  });
}

interface Paragraph {
  x: number;
  /** Up to the right margin without one. */
  width?: number;
  style: TextStyle;
  /** From one line to the next, where that isn't the font's own. */
  step?: number;
  /** From the last line, or from where it would stand, to what follows. */
  gap: number;
}

/** A text of one line or more, on as many pages as it takes. */
export function writeParagraph(
  at: RunningHeight,
  text: string | null | undefined,
  {
    x,
    width = rightMargin - x,
    style,
    step = style.size * mmToPtRatio * fontSizeWithLineSpace,
    gap,
  }: Paragraph,
): void {
  const lines = at.pages.wrap(text, width, style);
  at.lines(lines, x, step, style);
  at.y += lines.length ? gap - step : gap;
}
