const outsideSchemes = /^(https?|mailto|tel|sms|geo|maps):/i;

/**
 * Leaves an address to the system: the phone, the mail, a map or the browser. Other schemes are refused, since an
 * address may come from a record and "javascript:" would run in the app.
 */
export function openOutside(address: string): void {
  if (!outsideSchemes.test(address)) throw new Error(`Not an address to open: ${address.slice(0, 100)}`);
  // A web page gets a window of its own; the other schemes would leave that window empty.
  if (/^http/i.test(address)) window.open(address, '_blank', 'noopener');
  else window.location.href = address;
}
