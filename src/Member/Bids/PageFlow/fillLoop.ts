import { findCut, findFirstCut } from './cutPoint';
import { blankLeadingBreak } from './blankLeadingBreak';
import type { PourOptions } from './pageStep';
import { toPageText } from './toPageText';
import type { PageViewer } from './pageViewer';

/**
 * Spreads one text over pages, in chunks: all of it if it fits, else its first half, and so on down to a word. Each
 * try draws the page and measures it, which takes a while, so `run` pauses after each one.
 */
export class FillLoop {
  private readonly text: string;
  private rest: string;
  private chunk: string;
  private pages = 1;
  /** The shortest start of the rest that is known not to fit on the page. No longer one is tried. */
  private tooLong: number;

  constructor(
    private readonly viewer: PageViewer,
    rawData: string,
    private readonly options: PourOptions,
  ) {
    this.text = this.rest = this.chunk = toPageText(rawData);
    this.tooLong = viewer.page?.isOverfull ? 0 : Infinity;
  }

  /** Each pause gives the number of characters placed. */
  *run(): Generator<number, void> {
    while (!this.isDone()) {
      if (this.chunk) this.tryChunk();
      else if (this.viewer.page?.isVisible) this.continueOnNewPage();
      else this.placeFirstPiece();
      if (this.pages > (this.options.limit || Infinity)) return;
      yield this.text.length - this.rest.length;
    }
  }

  private isDone(): boolean {
    return !(this.options.ignoresBlankEnd ? this.rest.trim() : this.rest);
  }

  private tryChunk(): void {
    const { chunk } = this;
    this.chunk = this.place(chunk)
      ? this.getAddData(this.rest, this.rest.length / 2)
      : this.getAddData(chunk, this.halve(chunk.length));
  }

  private place(chunk: string): boolean {
    const page = this.viewer.page ?? this.viewer.createNewPage(this.options.pageClass);
    // A text that fits whole leaves no element open.
    const fits = chunk.length < this.tooLong && this.viewer.addToPage(chunk, page, chunk !== this.text);
    if (fits) this.take(chunk);
    else this.tooLong = Math.min(this.tooLong, chunk.length);
    return fits;
  }

  private take(chunk: string): void {
    this.rest = this.rest.slice(chunk.length);
    this.tooLong -= chunk.length;
  }

  private getAddData(text: string, length: number): string {
    while (length >= this.tooLong && length >= 1) length = this.halve(length);
    return text.slice(0, findCut(text, length));
  }

  private continueOnNewPage(): void {
    if (++this.pages > (this.options.limit || Infinity)) return;
    this.viewer.continuePage(this.options.pageClass);
    this.tooLong = Infinity;
    // In the rest itself, or a shorter try could end within the empty line and leave the other half of its tag.
    if (this.options.blanksBreaks) this.rest = blankLeadingBreak(this.rest);
    this.chunk = this.getAddData(this.rest, this.rest.length);
  }

  /** The page is still blank, and its next try would divide what can't be divided. */
  private placeFirstPiece(): void {
    const { viewer } = this;
    const piece = this.rest.slice(0, findFirstCut(this.rest));
    if (!this.place(piece)) {
      if (viewer.page?.isUsed) return this.continueOnNewPage();
      // No page is tall enough for it.
      viewer.addWhole(piece);
      this.take(piece);
      this.tooLong = 0;
    }
    this.chunk = this.getAddData(this.rest, this.rest.length / 2);
  }

  private halve(length: number): number {
    const half = length / 2;
    const width = (this.options.halvesByWidth && this.viewer.page?.box.width) || Infinity;
    // The next multiple of the width.
    return half > width ? half + width - (half % width) : half;
  }
}
