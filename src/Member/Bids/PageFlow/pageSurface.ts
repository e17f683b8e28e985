/** One printed page: a box of fixed height that can tell whether its content is taller. */
export interface PageBox {
  /** In pixels. */
  readonly width: number;
  /** Replaces the page's content, unless the new one is too tall: then the page stays as it was. */
  show(html: string): boolean;
  /** Replaces the page's content, however tall the new one is. */
  showWhole(html: string): void;
}

/** Where pages are drawn and measured. In tests it counts characters in place of pixels. */
export interface PageSurface {
  createNewPage(pageClass?: string): PageBox;
  /** A line between the pages. */
  addBidHeader(id: string, text: string): void;
}
