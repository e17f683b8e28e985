import { emailVerifier } from '@/wiring/emailVerifier';
import {
  accountingApi,
  accountingSandbox,
  countryByIp,
  mapTiles,
  placesApi,
  stillMaps,
} from '@/wiring/outsideServices';
import { secondaryApi, siteroot } from '@/wiring/settings';

/**
 * Lets the page load code from the app itself only, so that a record with markup in it stays harmless. It is set by
 * script, since the hosts are settings of the build. Another service that the app talks to belongs into this list.
 */
export function limitSources(page: Document): void {
  const hostsOf = (...addresses: string[]) => addresses.map((address) => new URL(address).origin).join(' ');
  // An iPhone serves the app under a scheme of its own, which "self" may not stand for.
  const scheme = page.location.protocol;
  const self = scheme.startsWith('http') ? "'self'" : `'self' ${scheme}`;
  const accounting = [accountingApi, accountingSandbox];
  const sources = {
    'default-src': `${self} data: blob:`,
    // SQLite is WebAssembly.
    'script-src': `${self} 'wasm-unsafe-eval'`,
    'style-src': `${self} 'unsafe-inline'`,
    'connect-src': `${self} data: blob: ${hostsOf(siteroot, secondaryApi, emailVerifier, placesApi, countryByIp, ...accounting)}`,
    'img-src': `${self} data: blob: ${hostsOf(siteroot, mapTiles, stillMaps)}`,
    'media-src': '*',
    'frame-src': `${self} blob: ${siteroot}`,
    // The app and the sign-up send their forms by script. `default-src` doesn't cover this one.
    'form-action': "'none'",
  };
  // The build switches the style sheet on with an inline handler, which a late sheet would find forbidden.
  for (const sheet of page.querySelectorAll<HTMLLinkElement>('link[onload]')) {
    sheet.removeAttribute('onload');
    sheet.media = 'all';
  }
  const policy = page.createElement('meta');
  policy.httpEquiv = 'Content-Security-Policy';
  policy.content = Object.entries(sources)
    .map(([kind, allowed]) => `${kind} ${allowed}`)
    .join('; ');
  page.head.append(policy);
}
