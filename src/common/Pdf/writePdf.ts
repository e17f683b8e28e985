import type { jsPDF } from 'jspdf';
import { pause } from '@/common/Utils/pause';
import { hexToRgb, type Drawing, type Rgb } from './drawing';
import { measureWith, newDocument, type FontMeasure } from './helvetica';
import type { PageUnits } from './pageUnits';
import { printable } from './printableText';
import { totalPages, type ReportPages } from './reportPages';

export interface PdfOptions {
  /** Told after each page, from 0 to 1. */
  onProgress?: (done: number) => void;
  title?: string;
  /** Opens the print dialog wherever the file is shown. */
  print?: boolean;
}

const black: Rgb = { r: 0, g: 0, b: 0 };

/** Lays a report out and draws it, page by page, so that the screen stays alive meanwhile. */
export async function writePdf(
  units: PageUnits,
  layOut: (font: FontMeasure) => ReportPages,
  { onProgress, title, print }: PdfOptions = {},
): Promise<Blob> {
  const pdf = await newDocument(units);
  if (title) pdf.setProperties({ title });
  if (print) pdf.autoPrint();
  const { pages } = layOut(measureWith(pdf, units));
  const names = new Map<string, string>();
  for (const [index, page] of pages.entries()) {
    if (index) pdf.addPage();
    for (const drawing of page) draw(pdf, drawing, pages.length, names);
    onProgress?.((index + 1) / pages.length);
    await pause(0);
  }
  return pdf.output('blob');
}

function draw(pdf: jsPDF, drawing: Drawing, pageCount: number, names: Map<string, string>): void {
  switch (drawing.kind) {
    case 'text': {
      const { r, g, b } = hexToRgb(drawing.color) ?? black;
      pdf
        .setFont('helvetica', drawing.weight ?? 'normal')
        .setFontSize(drawing.size)
        .setTextColor(r, g, b);
      pdf.text(printable(drawing.text.replace(totalPages, String(pageCount))), drawing.x, drawing.y);
      return;
    }
    case 'line':
      stroke(pdf, drawing);
      pdf.line(drawing.x1, drawing.y1, drawing.x2, drawing.y2);
      return;
    case 'box':
      pdf.rect(drawing.x, drawing.y, drawing.width, drawing.height, styleOf(pdf, drawing));
      return;
    case 'circle':
      pdf.circle(drawing.x, drawing.y, drawing.radius, styleOf(pdf, drawing));
      return;
    case 'picture':
      drawPicture(pdf, drawing, names);
  }
}

function drawPicture(
  pdf: jsPDF,
  { data, x, y, width, height }: Extract<Drawing, { kind: 'picture' }>,
  names: Map<string, string>,
): void {
  // Other bytes would be written as they are, and no viewer could show the page.
  if (!/^data:[^,]*;base64,(\/9j\/|iVBOR)/.test(data)) {
    console.warn('Error: Not a picture that a report can hold');
    return;
  }
  // A picture that comes on every page is stored once. Without a name, each would be hashed to find that out.
  const name = names.get(data) ?? `picture${names.size}`;
  names.set(data, name);
  try {
    // What it really is, its bytes say. A JPEG goes in as it came.
    pdf.addImage(data, 'JPEG', x, y, width, height, name, 'FAST');
  } catch (error) {
    // One broken photo is no reason to have no report.
    console.warn('Error: Could not place a picture in the report', error);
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
  if (look.lineWidth === undefined) return 'F';
  stroke(pdf, { lineWidth: look.lineWidth, lineColor: look.lineColor });
  return color ? 'FD' : 'S';
}
