export interface Point {
  clientX: number;
  clientY: number;
}

/**
 * Shows content magnified in a scroller. A transform leaves the content's layout alone, so `sizer`, which lies between
 * the two, is given the magnified size for the scroller to scroll over.
 */
export class ZoomView {
  /** 1 is the size at which the content fits. */
  private zoom = 1;

  constructor(
    private readonly scroller: HTMLElement,
    private readonly sizer: HTMLElement,
    private readonly content: HTMLElement,
    private readonly pageWidth: () => number | undefined,
  ) {}

  layOut(): void {
    const { scroller, sizer, content } = this;
    const pageWidth = this.pageWidth();
    const width = pageWidth ?? scroller.offsetWidth;
    const scale = this.zoom * (pageWidth ? Math.min(1, scroller.clientWidth / pageWidth) : 1);
    content.style.width = `${width}px`;
    content.style.height = pageWidth ? '' : `${scroller.offsetHeight}px`;
    content.style.transform = `scale(${scale})`;
    sizer.style.width = `${width * scale}px`;
    sizer.style.height = `${content.offsetHeight * scale}px`;
  }

  /** What lies under `anchor` stays there. */
  zoomTo(zoom: number, anchor: Point = this.middle()): void {
    const growth = zoom / this.zoom;
    const before = this.sizer.getBoundingClientRect();
    this.zoom = zoom;
    this.layOut();
    const after = this.sizer.getBoundingClientRect();
    this.scroller.scrollBy(
      after.left + (anchor.clientX - before.left) * growth - anchor.clientX,
      after.top + (anchor.clientY - before.top) * growth - anchor.clientY,
    );
  }

  reset(): void {
    this.zoom = 1;
    this.layOut();
    this.scroller.scrollTo(0, 0);
  }

  private middle(): Point {
    const { left, top, width, height } = this.scroller.getBoundingClientRect();
    return { clientX: left + width / 2, clientY: top + height / 2 };
  }
}
