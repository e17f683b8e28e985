/** Resolves once the page has painted what has changed, for work that would hold that up. A hidden page paints once it is shown. */
export const afterPaint = (): Promise<void> =>
  new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));
