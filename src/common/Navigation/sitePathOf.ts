/** The path of a page of the site. Nothing for another host's URL, nor for a text that is none. */
export function sitePathOf(stored: string | null, siteroot: string): string | undefined {
  const path = stored?.startsWith(`${siteroot}/`) ? stored.slice(siteroot.length) : stored;
  return path && /^\/(?![/\\\s])/.test(path) ? path : undefined;
}
