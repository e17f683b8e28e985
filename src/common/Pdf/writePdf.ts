/*
 * Turns a report's layout into a PDF file. The layout function gets a way to measure text and
 * returns pages of plain drawings, which are then drawn in order, page by page. Drawing relies on
 * the document's current colours and line width, so these are set just before each shape or text.
 * Photos reach the file in the last step, when the pictures build the Blob.
 */
import type { jsPDF } from 'jspdf';
import { hexToRgb, type Drawing, type Rgb } from './drawing';
import { measureWith, newDocument, type FontMeasure } from './helvetica';
import { addFonts, fetchFonts, useFont, type FontFiles } from './ownFont';
import type { PageUnits } from './pageUnits';
import { PdfPictures } from './pdfPictures';
import { totalPages, type ReportPages } from './reportPages';

export interface PdfOptions {
  /** Told after each page, from 0 to 1. */
  onProgress?: (done: number) => void;
  title?: string;
  /** Opens the print dialog wherever the file is shown. */
  print?: boolean;
}

/**
 * For texts and lines that name no colour.
 */
const black: Rgb = { r: 0, g: 0, b: 0 };

/** Lays a report out and draws it. With photos that takes seconds, so it runs in a worker. */
export async function writePdf(
  units: PageUnits,
  layOut: (font: FontMeasure) => ReportPages,
  { onProgress, title, print }: PdfOptions = {},
): Promise<Blob> {
  const pdf = newDocument(units);
  if (title) pdf.setProperties({ title });
  if (print) pdf.autoPrint();
  let { pages } = layOut(measureWith(pdf, units));
  const fonts = await fetchFonts(pages);
  if (Object.keys(fonts).length) {
    addFonts(pdf, fonts);
    // Other fonts have other widths, so lines and pages may break elsewhere. The layout therefore
    // runs again from the start and replaces the first pages: `layOut` must build new pages at
    // each call and carry nothing over.
    ({ pages } = layOut(measureWith(pdf, units, fonts)));
  }
  // Must exist before the first picture is placed, since it changes how the document takes in a
  // JPEG.
  const pictures = new PdfPictures(pdf);
  const whole = { fonts, pictures, pageCount: pages.length };
  for (const [index, page] of pages.entries()) {
    // The document begins with a page of its own.
    if (index) pdf.addPage();
    for (const drawing of page) draw(pdf, drawing, whole);
    onProgress?.((index + 1) / pages.length);
  }
  // The document's own output would have blanks where the photos belong.
  return pictures.toBlob();
}

/** What all pages of a document share. */
interface Whole {
  /**
   * Empty when the report needs no added fonts.
   */
  fonts: FontFiles;
  pictures: PdfPictures;
  pageCount: number;
}

function draw(pdf: jsPDF, drawing: Drawing, { fonts, pictures, pageCount }: Whole): void {
  switch (drawing.kind) {
    case 'text': {
      const { r, g, b } = hexToRgb(drawing.color) ?? black;
      // Done before the font is chosen, so that it is chosen for the text as printed. One
      // placeholder per text is replaced.
      const text = drawing.text.replace(totalPages, String(pageCount));
      pdf.setTextColor(r, g, b).text(useFont(pdf, fonts, text, drawing), drawing.x, drawing.y);
      return;
    }
    case 'line':
      stroke(pdf, drawing);
      pdf.line(drawing.x1, drawing.y1, drawing.x2, drawing.y2);
      return;
    case 'box':
      // styleOf also sets the colours and the line width, and as an argument it runs before the
      // shape is drawn.
      pdf.rect(drawing.x, drawing.y, drawing.width, drawing.height, styleOf(pdf, drawing));
      return;
    case 'circle':
      pdf.circle(drawing.x, drawing.y, drawing.radius, styleOf(pdf, drawing));
      return;
    case 'picture':
      pictures.place(drawing);
  }
}

function stroke(pdf: jsPDF, { lineWidth, lineColor }: { lineWidth: number; lineColor?: string }): void {
  const { r, g, b } = hexToRgb(lineColor) ?? black;
  pdf.setLineWidth(lineWidth).setDrawColor(r, g, b);
}

/** The writer's names for a frame ("S"), a filled shape ("F") and both. */
function styleOf(pdf: jsPDF, look: { lineWidth?: number; lineColor?: string; fill?: string }): string {
  const color = hexToRgb(look.fill);
  if (color) pdf.setFillColor(color.r, color.g, color.b);
  // A look without a line width counts as a fill without a frame.
  if (look.lineWidth === undefined) return 'F';
  stroke(pdf, { lineWidth: look.lineWidth, lineColor: look.lineColor });
  return color ? 'FD' : 'S';
}
