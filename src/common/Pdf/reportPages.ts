import type { Drawing, Stroke, TextStyle } from './drawing';
import type { FontMeasure } from './helvetica';
import type { PageUnits } from './pageUnits';
import type { PictureData } from './pictureBytes';

/** Stands in a footer for the number of pages, which is known only at the end. */
export const totalPages = '{total_pages_count_string}';

/** In points. Anything smaller can't be read on paper. */
const smallestSize = 7;

/** The pages of a report while it is laid out. What stands on them is data, so that a test can read it. */
export class ReportPages {
  readonly pages: Drawing[][] = [[]];

  constructor(
    readonly units: PageUnits,
    private readonly font: FontMeasure,
    /** Draws the footer of the page that was just begun. Its number counts from 1. */
    private readonly createFooter?: (pages: ReportPages, page: number) => void,
  ) {
    createFooter?.(this, 1);
  }

  createNewPage(): void {
    this.pages.push([]);
    this.createFooter?.(this, this.pages.length);
  }

  /** Nothing for a text that isn't there. */
  text(text: string | number | null | undefined, x: number, y: number, style: TextStyle): void {
    if (text == null || text === '') return;
    this.draw({ kind: 'text', text: String(text), x, y, ...style });
  }

  /** On one line of a box of that width: smaller where the text is too long for it, and cut where that won't do. */
  textWithin(
    text: string | number | null | undefined,
    [x, width]: readonly [x: number, width: number],
    y: number,
    style: TextStyle,
    align: 'left' | 'center' | 'right' = 'left',
  ): void {
    const wanted = String(text ?? '').replace(/\s+/g, ' ');
    const scale = Math.min(width / this.widthOf(wanted, style), 1);
    const fitting = { ...style, size: Math.max(style.size * scale, Math.min(smallestSize, style.size)) };
    const shown = this.cut(wanted, width, fitting);
    const offset = {
      left: 0,
      center: this.getCenter(width, shown, fitting),
      right: this.getRightAlign(width, shown, fitting),
    }[align];
    this.text(shown, x + offset, y, fitting);
  }

  line(x1: number, y1: number, x2: number, y2: number, stroke: Stroke): void {
    this.draw({ kind: 'line', x1, y1, x2, y2, ...stroke });
  }

  /** A frame, a filled box or both. */
  box(x: number, y: number, width: number, height: number, look: Partial<Stroke> & { fill?: string }): void {
    this.draw({ kind: 'box', x, y, width, height, ...look });
  }

  circle(x: number, y: number, radius: number, look: Partial<Stroke> & { fill?: string }): void {
    this.draw({ kind: 'circle', x, y, radius, ...look });
  }

  /** A JPEG or PNG, stretched to fill the box. Nothing without one, or without a size to show it in. */
  picture(data: PictureData | null | undefined, x: number, y: number, width: number, height: number): void {
    if (data && width && height) this.draw({ kind: 'picture', data, x, y, width, height });
  }

  widthOf(text: string, style: TextStyle): number {
    return this.font.widthOf(text, style);
  }

  wrap(text: string | null | undefined, width: number, style: TextStyle): string[] {
    return text ? this.font.wrap(text, width, style) : [];
  }

  /** How far into a box of that width a text starts that stands in its middle. */
  getCenter(boxWidth: number, text: string, style: TextStyle): number {
    return boxWidth / 2 - this.widthOf(text, style) / 2;
  }

  /** The same for a text that ends where the box does. */
  getRightAlign(boxWidth: number, text: string, style: TextStyle): number {
    return boxWidth - this.widthOf(text, style);
  }

  private cut(text: string, width: number, style: TextStyle): string {
    // A text that was made to fit may miss it by a rounding.
    const fits = (part: string) => this.widthOf(part, style) <= width + 0.01;
    if (fits(text)) return text;
    let [end, tooFar] = [0, text.length];
    while (tooFar - end > 1) {
      const middle = Math.floor((end + tooFar) / 2);
      if (fits(`${text.slice(0, middle)}…`)) end = middle;
      else tooFar = middle;
    }
    return `${text.slice(0, end).trimEnd()}…`;
  }

  private draw(drawing: Drawing): void {
    this.pages[this.pages.length - 1].push(drawing);
  }
}
