export interface PageRoot {
  container: HTMLElement;
  /** Puts the proposal's own styles before those of its pages. */
  useStyles: (styles: string) => void;
}

/** A shadow root for pages: the styles inside and outside don't reach each other. */
export function newPageRoot(host: HTMLElement, pageStyles: string): PageRoot {
  const root = host.attachShadow({ mode: 'open' });
  const [own, pages] = [host.ownerDocument.createElement('style'), host.ownerDocument.createElement('style')];
  pages.textContent = pageStyles;
  const container = host.ownerDocument.createElement('div');
  root.append(own, pages, container);
  return { container, useStyles: (styles) => (own.textContent = styles) };
}
