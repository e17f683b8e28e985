import type { MeasuringPage } from './measuringPage';
import type { PageFooter } from './pageFooters';
import type { PageBox, PageSurface } from './pageSurface';
import { drawProposal } from './proposalMarkup';

/**
 * Pages in the browser. Each is drawn once it is complete, and takes the place of one of the last layout, so that what
 * the user looks at neither vanishes nor moves.
 */
export class DomPages implements PageSurface {
  readonly pages: HTMLElement[] = [];
  private readonly old: Element[];
  /** Complete, but not shown yet. */
  private readonly ready: HTMLElement[] = [];
  private drawLast?: () => void;
  /** More characters than any page has held so far. */
  private muchText = 10_000;

  constructor(
    private readonly area: HTMLElement,
    private readonly measuring: MeasuringPage,
  ) {
    this.old = [...area.children];
  }

  createNewPage(pageClass = ''): PageBox {
    this.drawPage();
    const { measuring } = this;
    const classes = `page ${pageClass}`.trim();
    let text = '';
    let isWhole = false;
    this.drawLast = () => {
      const page = newBox(isWhole ? `${classes} whole` : classes);
      page.append(drawProposal(text));
      this.pages.push(page);
      this.ready.push(page);
    };
    measuring.clear(classes);
    return {
      get width() {
        return measuring.width;
      },
      show: (html) => {
        // Most of a long text would be drawn in vain.
        if (html.length > this.muchText && !measuring.fits(html.slice(0, this.muchText))) return false;
        if (!measuring.fits(html)) return false;
        text = html;
        this.muchText = Math.max(this.muchText, 1.5 * html.length);
        return true;
      },
      showWhole: (html) => {
        text = html;
        isWhole = true;
      },
    };
  }

  addBidHeader(id: string, text: string): void {
    this.drawPage();
    const header = newBox('bidHeader', text);
    header.id = `bidHeader_${id}`;
    this.ready.push(header);
  }

  /** Shows what has become ready. Each time the browser has to paint, so it is done for several pages at once. */
  showReady(): void {
    for (const box of this.ready.splice(0)) {
      const old = this.old.shift();
      if (old) old.replaceWith(box);
      else this.area.append(box);
    }
  }

  /** The last step: one for each page, of which some have none. */
  addFooters(companyName: string, footers: readonly (PageFooter | undefined)[]): void {
    this.pages.forEach((page, index) => {
      const footer = footers[index];
      if (footer) page.append(createPageFooter(companyName, footer));
    });
  }

  /** Shows the last pages, and takes away what is left of the last layout. */
  finish(): void {
    this.drawPage();
    this.showReady();
    for (const element of this.old.splice(0)) element.remove();
  }

  private drawPage(): void {
    this.drawLast?.();
    this.drawLast = undefined;
  }
}

function createPageFooter(companyName: string, { pageNum = '' }: PageFooter): HTMLElement {
  const footer = newBox('footer');
  footer.append(newBox('companyName', companyName), newBox('pageNum', pageNum));
  return footer;
}

function newBox(className: string, text = ''): HTMLElement {
  const box = document.createElement('div');
  box.className = className;
  box.textContent = text;
  return box;
}
