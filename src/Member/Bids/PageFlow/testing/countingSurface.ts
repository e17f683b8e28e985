import type { PageSurface } from '../pageSurface';

export interface CountedPage {
  text: string;
  pageClass?: string;
}

/** Pages that hold a number of characters. A picture counts as twenty, an empty line as five. */
export class CountingSurface implements PageSurface {
  readonly pages: CountedPage[] = [];
  /** Headers, each with the number of pages before it. */
  readonly headers: string[] = [];
  tries = 0;

  constructor(private readonly room = 100) {}

  createNewPage(pageClass?: string) {
    const page: CountedPage = { text: '', pageClass };
    this.pages.push(page);
    return {
      width: 40,
      show: (text: string) => {
        this.tries++;
        const emptyLines = text.split('<br />').length - 1;
        const fits = readable(text).length + 5 * emptyLines <= this.room;
        if (fits) page.text = text;
        return fits;
      },
      showWhole: (text: string) => (page.text = text),
    };
  }

  addBidHeader(id: string, text: string): void {
    this.headers.push(`${this.pages.length}: ${id} ${text}`);
  }
}

/** What a reader sees of it, blanks aside. */
export const readable = (html: string): string =>
  html
    .replace(/<!--[^]*?-->/g, '')
    .replace(/<img[^>]*>/g, '#'.repeat(20))
    .replace(/<[^>]*>|&nbsp;|\s/g, '')
    .replace(/&\w+;/g, '&');
