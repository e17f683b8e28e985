import type { PageFooter } from './pageFooters';
import type { PageBox, PageSurface } from './pageSurface';
import { drawProposal } from './proposalMarkup';

/**
 * Pages in the browser. A new layout takes the place of the last one page by page, so that what the user looks at
 * neither vanishes nor moves.
 */
export class DomPages implements PageSurface {
  private readonly pages: HTMLElement[] = [];
  private readonly old: Element[];
  /** More than any page has held so far. */
  private muchText = 20_000;

  constructor(
    private readonly area: HTMLElement,
    private readonly companyName: string,
  ) {
    this.old = [...area.children];
  }

  createNewPage(pageClass = ''): PageBox {
    const page = this.add('page', pageClass);
    this.pages.push(page);
    return {
      width: page.clientWidth,
      show: (html) => {
        // Most of a long text would be drawn in vain.
        if (html.length > this.muchText && !this.fits(page, html.slice(0, this.muchText))) return false;
        const fits = this.fits(page, html);
        if (fits) this.muchText = Math.max(this.muchText, 2 * html.length);
        return fits;
      },
      showWhole: (html) => {
        page.classList.add('whole');
        page.replaceChildren(drawProposal(html));
      },
    };
  }

  addBidHeader(id: string, text: string): void {
    const header = this.add('bidHeader');
    header.id = `bidHeader_${id}`;
    header.textContent = text;
  }

  addFooters(footers: readonly (PageFooter | undefined)[]): void {
    this.pages.forEach((page, index) => {
      const footer = footers[index];
      if (footer) page.append(this.createPageFooter(footer));
    });
  }

  /** Takes away what is left of the last layout. */
  finish(): void {
    for (const element of this.old.splice(0)) element.remove();
  }

  private createPageFooter({ pageNum = '' }: PageFooter): HTMLElement {
    const footer = newBox('footer');
    const [name, number] = [newBox('companyName'), newBox('pageNum')];
    name.textContent = this.companyName;
    number.textContent = pageNum;
    footer.append(name, number);
    return footer;
  }

  private add(...classes: string[]): HTMLElement {
    const box = newBox(...classes);
    const old = this.old.shift();
    if (old) old.replaceWith(box);
    else this.area.append(box);
    return box;
  }

  private fits(page: HTMLElement, html: string): boolean {
    const before = [...page.childNodes];
    page.replaceChildren(drawProposal(html));
    const fits = page.scrollHeight <= page.clientHeight;
    if (!fits) page.replaceChildren(...before);
    return fits;
  }
}

function newBox(...classes: string[]): HTMLElement {
  const box = document.createElement('div');
  box.className = classes.join(' ').trim();
  return box;
}
