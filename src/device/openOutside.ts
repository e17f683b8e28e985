const outsideSchemes = /^(https?|mailto|tel|sms|geo|maps):/i;

/**
 * Leaves a URL to the system: the phone, the mail, a map or the browser. Other schemes are refused, since a
 * URL may come from a record and "javascript:" would run in the app.
 */
export function openOutside(url: string): void {
  if (!outsideSchemes.test(url)) throw new Error(`Not a URL to open: ${url.slice(0, 100)}`);
  // A web page gets a window of its own; the other schemes would leave that window empty.
  if (/^http/i.test(url)) window.open(url, '_blank', 'noopener');
  else window.location.href = url;
}
