/** The name of the frame or web view that shows the web site's pages. */
export const sitePageFrame = 'device:sitePage';

/**
 * True where such a page has reached a URL of the app. The app around it takes over from there, so this copy
 * must not start.
 */
export function isInsideSitePage(): boolean {
  return window.name === sitePageFrame;
}
