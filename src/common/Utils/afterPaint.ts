/** Resolves once the page has painted what has changed, for work that would hold that up. */
export const afterPaint = (): Promise<void> =>
  new Promise((resolve) => requestAnimationFrame(() => setTimeout(resolve)));
