import type { BidAddress } from './composerParams';

const janitorialPreview = '/modules/janitorial/proposalReports/_/task/preview';

/** The page of the web site that "Cancel" leads back to. */
export function returnPage({ type, module }: BidAddress, storedPath: string | undefined): string | undefined {
  return module === 'janitorial' && type !== 'combinedBid' ? janitorialPreview : storedPath;
}
