/**
 * Where an address leads, as the app sees it while a page of the web site is open:
 * - elsewhere: another host, which gets and gives nothing
 * - site: one more page of the web site
 * - app: one of the app's own screens; `screen` is its address
 */
export type Destination = { kind: 'elsewhere' } | { kind: 'site' } | { kind: 'app'; screen: string };

export function destinationOf(address: string, siteroot: string): Destination {
  // The browser gives no address for a page that it doesn't know.
  if (!address || new URL(address).origin !== new URL(siteroot).origin) return { kind: 'elsewhere' };
  const url = new URL(address);
  const isApp = url.pathname.endsWith('/Mobile/') && url.hash.startsWith('#/');
  return isApp ? { kind: 'app', screen: url.hash.slice(1) } : { kind: 'site' };
}
