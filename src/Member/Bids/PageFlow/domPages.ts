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
  private drawLast?: () => void;
  /** More characters than any page has held so far. */
  private muchText = 20_000;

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
      this.add(page);
    };
    measuring.clear(classes);
    return {
      width: measuring.width,
      show: (html) => {
        // Most of a long text would be drawn in vain.
        if (html.length > this.muchText && !measuring.fits(html.slice(0, this.muchText))) return false;
        if (!measuring.fits(html)) return false;
        text = html;
        this.muchText = Math.max(this.muchText, 2 * html.length);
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
    this.add(header);
  }

  /** The last step: one for each page, of which some have none. */
  addFooters(companyName: string, footers: readonly (PageFooter | undefined)[]): void {
    this.pages.forEach((page, index) => {
      const footer = footers[index];
      if (footer) page.append(createPageFooter(companyName, footer));
    });
  }

  /** Draws the last page, and takes away what is left of the last layout. */
  finish(): void {
    this.drawPage();
    for (const element of this.old.splice(0)) element.remove();
  }

  private drawPage(): void {
    this.drawLast?.();
    this.drawLast = undefined;
  }

  private add(box: HTMLElement): void {
    const old = this.old.shift();
    if (old) old.replaceWith(box);
    else this.area.append(box);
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
