/*
 * Lays out a letter-size PDF from top to bottom with jsPDF. The drawing methods share one cursor,
 * y, the top of whatever comes next; they move it down as they draw, and newPage sets it back to
 * the margin. Text methods set a style first and then call write, which measures and breaks lines
 * with the font that is current at that moment. Table rows do their own page breaks in row,
 * because a row's cells must stay side by side. Footers go on last, once all pages exist.
 */
import { jsPDF } from 'jspdf';
import { imageSize } from '../imageSize.ts';
import { useFontFor } from './sheetFont.ts';

const margin = 54;
const labelWidth = 96;
const lineHeight = 1.5;
/**
 * Must match the 10 point type and the line factor of 1.3 that drawRow uses, or the row heights no
 * longer fit their text.
 */
const rowLineHeight = 13;
const rowPadding = 8;
const colours = { ink: '#14212b', soft: '#4a5a66', band: '#0a3d62', line: '#d3dbe1', tint: '#e6edf2' };

export interface Cell {
  text: string;
  /** In per cent of the page's width between its margins. */
  width: number;
  isNumber?: boolean;
}

type RowKind = 'head' | 'body' | 'total';

/** A plain PDF that is written from the top down, on as many pages as it takes. */
export class Sheet {
  private readonly pdf = new jsPDF({ unit: 'pt', format: 'letter', putOnlyUsedFonts: true });
  /**
   * Letter paper is 612 by 792 points, so right is 558, bottom is 738 and the space between the
   * side margins is 504 wide.
   */
  private readonly right = this.pdf.internal.pageSize.getWidth() - margin;
  private readonly bottom = this.pdf.internal.pageSize.getHeight() - margin;
  private y = margin;

  constructor(title: string) {
    this.pdf.setProperties({ title });
  }

  /** The top of a sheet that has no cover. */
  letterhead(company: string, title: string) {
    this.title(title);
    this.style('normal', 12, colours.soft);
    this.write(company, margin);
    this.pdf.setDrawColor(colours.line).line(margin, this.y + 4, this.right, this.y + 4);
    this.y += 18;
  }

  title(text: string) {
    this.style('bold', 20, colours.band);
    this.write(text, margin);
  }

  /** A label with its value; nothing without one. */
  fact(label: string, value: unknown) {
    if (!value) return;
    this.style('normal', 11, colours.soft);
    // Turns the page before the label is drawn; if write did it afterwards, the label would stay
    // behind on the old page.
    this.makeRoom();
    this.pdf.text(useFontFor(this.pdf, label), margin, this.y, { baseline: 'top' });
    this.pdf.setTextColor(colours.ink);
    this.write(String(value), margin + labelWidth);
  }

  heading(text: string) {
    // On a fresh page this gap falls away, since newPage sets y anew.
    this.y += 14;
    // Not at the foot of a page, away from what it is about: the head of a table and its first rows.
    this.makeRoom(90);
    this.style('bold', 13, colours.band);
    this.write(text, margin);
  }

  paragraph(text: string, depth = 0) {
    this.style('normal', 11, colours.ink);
    this.write(text, margin + 18 * depth);
  }

  note(text: string) {
    this.style('normal', 9, colours.soft);
    this.write(text, margin);
  }

  bullet(text: string) {
    this.style('normal', 11, colours.ink);
    this.makeRoom();
    this.pdf.text('•', margin + 4, this.y, { baseline: 'top' });
    this.write(text, margin + 18);
  }

  /** A box, ticked once the task is done. */
  task(text: string, isDone: boolean) {
    this.style('normal', 11, colours.ink);
    this.makeRoom();
    const [left, top, size] = [margin + 2, this.y + 1, 9];
    this.pdf.setDrawColor(colours.soft).rect(left, top, size, size);
    // Steps relative to the point before: from 1.5, 4.5 in the box down to 3.5, 7.5 and up to 7.5,
    // 1.5.
    const tick = [
      [2, 3],
      [4, -6],
    ];
    if (isDone) {
      // Keeps the tick's thicker line from carrying over to the lines that are drawn later.
      this.pdf.saveGraphicsState();
      this.pdf
        .setDrawColor(colours.band)
        .setLineWidth(1.2)
        .lines(tick, left + 1.5, top + 4.5);
      this.pdf.restoreGraphicsState();
    }
    this.write(text, margin + 20);
  }

  /** Photos, three in a row. One that can't be read is left out. */
  pictures(files: Buffer[]) {
    const gap = 10;
    // Three photos and two gaps fill the 504 points: each place is about 161 wide and 121 high.
    const across = (this.right - margin - 2 * gap) / 3;
    const down = across * 0.75;
    const readable = files.map((file) => ({ file, ...imageSize(file) })).filter(({ width }) => width);
    for (let first = 0; first < readable.length; first += 3) {
      this.y += 6;
      this.makeRoom(down);
      readable.slice(first, first + 3).forEach(({ file, width, height }, at) => {
        // The smaller scale keeps the whole photo in its place undistorted; a square one of 1000
        // pixels becomes 121 by 121.
        const scale = Math.min(across / width, down / height);
        const format = file[0] === 0xff ? 'JPEG' : 'PNG';
        const left = margin + at * (across + gap);
        this.pdf.addImage(file, format, left, this.y, width * scale, height * scale, undefined, 'FAST');
      });
      this.y += down;
    }
  }

  /**
   * May run past the bottom; the next line of text or table row then starts a new page.
   */
  space(height: number) {
    this.y += height;
  }

  /** Its head stands on every page that it reaches. Only a row that is longer than a page is divided. */
  table(head: Cell[], rows: Cell[][], total?: Cell[]) {
    this.row(head, 'head');
    for (const row of rows) this.row(row, 'body', head);
    if (total) this.row(total, 'total', head);
  }

  private row(cells: Cell[], kind: RowKind, head?: Cell[]) {
    // The head is drawn without a head of its own, which ends the recursion.
    const turnPage = () => {
      this.newPage();
      if (head) this.row(head, 'head');
    };
    // The number of lines that a row starting at this height can hold, for example 50 at 75, just
    // below a head of one line.
    const roomFrom = (top: number) => Math.floor((this.bottom - top - rowPadding) / rowLineHeight);
    let texts = cells.map((cell) => this.linesOf(cell, kind));
    const length = () => Math.max(...texts.map((lines) => lines.length));

    const room = roomFrom(this.y);
    // Moves on early if fewer than three lines fit here, or if a fresh page could hold the whole
    // row; the two line heights stand for the repeated head. A row of 40 lines with room for 29
    // moves, while one of 120 starts where it is.
    if (length() > room && (room < 3 || length() <= roomFrom(margin + 2 * rowLineHeight))) turnPage();
    while (length() > roomFrom(this.y)) {
      // At least one line is drawn each time, so the loop ends even when a tall head leaves no
      // room.
      const here = Math.max(roomFrom(this.y), 1);
      this.drawRow(
        cells,
        texts.map((lines) => lines.slice(0, here)),
        kind,
      );
      texts = texts.map((lines) => lines.slice(here));
      turnPage();
    }
    this.drawRow(cells, texts, kind);
  }

  private linesOf({ text, width }: Cell, kind: RowKind): string[] {
    this.style(kind === 'body' ? 'normal' : 'bold', 10, colours.ink);
    // The 10 points are the 5 that drawRow leaves on either side of the text.
    const across = ((this.right - margin) * width) / 100 - 10;
    return this.pdf.splitTextToSize(useFontFor(this.pdf, text), across) as string[];
  }

  private drawRow(cells: Cell[], texts: string[][], kind: RowKind) {
    const whole = this.right - margin;
    const height = Math.max(...texts.map(({ length }) => length)) * rowLineHeight + rowPadding;
    // The fill comes first, as it would cover text drawn before it.
    if (kind === 'head') this.pdf.setFillColor(colours.tint).rect(margin, this.y, whole, height, 'F');
    this.style(kind === 'body' ? 'normal' : 'bold', 10, colours.ink);
    let left = margin;
    cells.forEach(({ text, width, isNumber }, at) => {
      const across = (whole * width) / 100;
      const x = isNumber ? left + across - 5 : left + 5;
      // Called only to select the font: an earlier cell may have switched it, and linesOf has
      // already made the text printable.
      useFontFor(this.pdf, text);
      this.pdf.text(texts[at], x, this.y + 5, {
        baseline: 'top',
        align: isNumber ? 'right' : 'left',
        lineHeightFactor: 1.3,
      });
      left += across;
    });
    this.y += height;
    this.pdf.setDrawColor(colours.line).line(margin, this.y, this.right, this.y);
  }

  /** Fills what is left of the page. */
  picture(png: Uint8Array, ratio: number) {
    // The ratio is width to height. On an empty page a ratio of 0.5 is held by the height: 684
    // high, 342 wide and centred.
    const height = Math.min(this.bottom - this.y, (this.right - margin) / ratio);
    const width = height * ratio;
    const left = (margin + this.right - width) / 2;
    // Under one name a picture that comes twice is stored once.
    this.pdf.addImage(png, 'PNG', left, this.y, width, height, undefined, 'FAST');
    // makeRoom counts reaching the bottom as full, so the next text goes to a new page.
    this.y = this.bottom;
  }

  /** Lines to write on, with what belongs there below them. */
  signatures(labels: string[]) {
    this.y += 50;
    this.makeRoom(20);
    this.style('normal', 9, colours.soft);
    // Two labels get 252 points each, with a line of 238 and a gap of 14.
    const width = (this.right - margin) / labels.length;
    labels.forEach((label, at) => {
      const left = margin + at * width;
      this.pdf.setDrawColor(colours.soft).line(left, this.y, left + width - 14, this.y);
      this.pdf.text(useFontFor(this.pdf, label), left, this.y + 5, { baseline: 'top' });
    });
    this.y += 20;
  }

  newPage() {
    this.pdf.addPage();
    this.y = margin;
  }

  get pageCount() {
    return this.pdf.getNumberOfPages();
  }

  /** Writes into the lower margin of each page. */
  footers(textOf: (page: number) => [left: string, right: string]) {
    // Covers the pages that exist now, so it has to run after the content is complete.
    for (let page = 1; page <= this.pageCount; page++) {
      this.pdf.setPage(page);
      this.style('normal', 9, colours.soft);
      const [left, right] = textOf(page);
      this.pdf.text(useFontFor(this.pdf, left), margin, this.bottom + 24);
      this.pdf.text(useFontFor(this.pdf, right), this.right, this.bottom + 24, { align: 'right' });
    }
  }

  bytes(): Buffer {
    return Buffer.from(this.pdf.output('arraybuffer'));
  }

  private style(weight: 'normal' | 'bold', size: number, colour: string) {
    this.pdf.setFont('helvetica', weight).setFontSize(size).setTextColor(colour);
  }

  private write(text: string, left: number) {
    // The font must be chosen before the text is split, because the split measures with it.
    const shown = useFontFor(this.pdf, text);
    for (const line of this.pdf.splitTextToSize(shown, this.right - left) as string[]) {
      this.makeRoom();
      this.pdf.text(line, left, this.y, { baseline: 'top' });
      this.y += lineHeight * this.pdf.getFontSize();
    }
  }

  private makeRoom(height = 0) {
    // With no height it asks only whether a line may still start here, so the last line can reach
    // slightly into the margin.
    if (this.y + height >= this.bottom) this.newPage();
  }
}
