import { isVisible } from './cutPoint';
import { FillLoop } from './fillLoop';
import type { PageStep } from './pageStep';
import type { PageBox, PageSurface } from './pageSurface';
import { addSample } from './samplePage';
import { TagManager } from './tagManager';

export interface Page {
  box: PageBox;
  /** As it was last written; the browser would give it back changed. */
  text: string;
  /** Whether anything was placed on it, and anything that can be seen. */
  isUsed: boolean;
  isVisible: boolean;
  isOverfull: boolean;
}

/**
 * Lays out the texts of a proposal on pages of a fixed height. Elements that are open at a page break are closed there
 * and opened again on the next page.
 */
export class PageViewer {
  readonly tagManager = new TagManager();
  totalPages = 0;
  /** For each bid of a package, the number of pages before it. */
  readonly bidStarts: number[] = [];
  /** Where the next text goes on, unless it starts a page. */
  page?: Page;

  constructor(private readonly surface: PageSurface) {}

  /** Pauses often, for the browser to answer taps, and then gives the number of characters laid out. */
  *layOut(steps: readonly PageStep[]): Generator<number, void> {
    let done = 0;
    for (const step of steps) {
      for (const placed of this.layOutStep(step)) yield done + placed;
      done += step.text.length;
    }
  }

  private *layOutStep(step: PageStep): Generator<number, void> {
    if (step.kind === 'header') {
      this.surface.addBidHeader(step.id, step.text);
      this.bidStarts.push(this.totalPages);
      // What follows belongs to another bid.
      this.page = undefined;
    } else if (step.kind === 'pour') {
      if (step.startsPage) this.createNewPage(step.startClass);
      yield* new FillLoop(this, step.text, step).run();
    } else {
      const page = this.createNewPage();
      if (step.kind === 'whole') this.addWhole(step.text);
      else yield* addSample(step.text, step.form, (text) => page.box.show(text));
    }
    yield step.text.length;
  }

  createNewPage(pageClass?: string): Page {
    this.totalPages++;
    const box = this.surface.createNewPage(pageClass);
    return (this.page = { box, text: '', isUsed: false, isVisible: false, isOverfull: false });
  }

  /** A new page that begins inside the elements that were open on the last one. */
  continuePage(pageClass?: string): void {
    const page = this.createNewPage(pageClass);
    page.text = this.tagManager.existingOpeningTagString() + this.tagManager.existingClosingTagString();
  }

  /** False when the chunk makes the page too tall, which then stays as it was. */
  addToPage(data: string, page: Page, isPart = true): boolean {
    if (isPart) this.tagManager.record(data);
    const text = this.withChunk(data, page);
    if (!page.box.show(text)) {
      this.tagManager.reset();
      return false;
    }
    this.keep(page, text, data);
    return true;
  }

  /** Puts a text on the current page however tall it is. */
  addWhole(data: string): void {
    const page = this.page ?? this.createNewPage();
    this.tagManager.record(data);
    const text = this.withChunk(data, page);
    page.box.showWhole(text);
    this.keep(page, text, data);
    page.isVisible = page.isOverfull = true;
  }

  private withChunk(data: string, { text }: Page): string {
    const closing = this.tagManager.existingClosingTagString();
    const open = text.endsWith(closing) ? text.slice(0, text.length - closing.length) : text;
    return open + data + this.tagManager.completeClosingTagString();
  }

  private keep(page: Page, text: string, data: string): void {
    this.tagManager.mergeTags();
    page.text = text;
    page.isUsed = true;
    page.isVisible ||= isVisible(data);
  }
}
