import type { BidAddress } from './composerParams';

const janitorialPreview = '/modules/janitorial/proposalReports/_/task/preview';

/**
 * The path of a page of the site. Nothing for another host's URL, nor for a checklist's ticks, which are stored
 * under the same key.
 */
export function sitePathOf(stored: string | null, siteroot: string): string | undefined {
  const path = stored?.startsWith(`${siteroot}/`) ? stored.slice(siteroot.length) : stored;
  return path && /^\/(?![/\\\s])/.test(path) ? path : undefined;
}

/** The page of the web site that "Cancel" leads back to. */
export function returnPage({ type, module }: BidAddress, storedPath: string | undefined): string | undefined {
  return module === 'janitorial' && type !== 'combinedBid' ? janitorialPreview : storedPath;
}
