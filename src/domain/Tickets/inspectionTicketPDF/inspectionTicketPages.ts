/*
 * Lays out the sheet from top to bottom: the header's tables, the title and notes, the lines to
 * sign on, and then the findings. Every step draws on the current page of the same `pages`, so the
 * order of the calls is the order on paper. The header tells where its tables end, and the title
 * starts below that.
 */
import type { FontMeasure } from '@/common/Pdf/helvetica';
import type { ReportPages } from '@/common/Pdf/reportPages';
import { RunningHeight } from '@/common/Pdf/runningHeight';
import { createHeader, type ReportHead } from '@/domain/Reports/reportHead';
import { newReport, rightMargin, writeParagraph } from '@/domain/Reports/reportPage';
import { createAreas, type AreasOfTicket } from './ticketAreaPages';
import { pdfDefaults } from './pdfDefaults';

export interface InspectionTicketReport extends AreasOfTicket {
  head: ReportHead;
  title: string | null;
  /** Without markup. */
  notes: string;
}

/** A cover with the ticket, and from a new page on what the inspection found. */
export function layOutInspectionTicket(font: FontMeasure, report: InspectionTicketReport): ReportPages {
  const pages = newReport(font, report.head.company.companyName);
  const tablesEnd = createHeader(pages, report.head);
  createTicketTitleAndNotes(pages, tablesEnd + pdfDefaults.tablesBottomPadding, report);
  createDateAndSignature(pages);
  // `createAreas` starts at the top margin and not below what was drawn last, so without a new
  // page it would draw over the cover.
  pages.createNewPage();
  createAreas(pages, report);
  return pages;
}

function createTicketTitleAndNotes(
  pages: ReportPages,
  top: number,
  { title, notes }: InspectionTicketReport,
): void {
  const { pageHeader_x: x, lineWidth, frameColor: lineColor } = pdfDefaults;
  // Above the lines to sign on, which stand on the page where the notes end.
  const limits = { limit: pdfDefaults.signature_y - 6, restart: pdfDefaults.topOfPage };
  // The limit is 256.9 - 6 = 250.9 mm, which keeps the notes clear of the words at 256.9.
  const at = new RunningHeight(pages, limits, top);
  writeParagraph(at, title, { x, style: { size: pdfDefaults.ticketTanTitleFontSize }, gap: 2 });
  // The height is read after the title is written, so a title of several lines pushes the rule
  // down.
  pages.line(x, at.y, rightMargin - 2, at.y, { lineWidth, lineColor });
  at.y += pdfDefaults.ticketTanNotesPaddingY - 2;
  writeParagraph(at, notes, {
    x: x + pdfDefaults.ticketTanNotesPaddingX,
    width: pdfDefaults.ticketTanNotesNewLinePoint,
    style: { size: pdfDefaults.ticketTanNotesFontSize },
    step: pdfDefaults.ticketTanNotesStep,
    gap: 0,
  });
}

function createDateAndSignature(pages: ReportPages): void {
  const { signature_y: y, lineWidth, frameColor: lineColor } = pdfDefaults;
  const style = { size: pdfDefaults.signatureFontSize };
  // The lines run 1.5 mm below the height of their words, at 258.4 mm.
  const lineY = y + 1.5;
  pages.text('Date:', 13, y, style);
  pages.line(23.5, lineY, 71.5, lineY, { lineWidth, lineColor });
  pages.text('Signature:', 79, y, style);
  pages.line(98.5, lineY, rightMargin, lineY, { lineWidth, lineColor });
}
