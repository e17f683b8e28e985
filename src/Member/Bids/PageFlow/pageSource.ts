import { isYes } from '@/domain/Bids/Proposals/flags';
import type { MemberPageOffsets } from './pageFooters';
import type { PageStep } from './pageStep';

/** A proposal that is ready to be laid out. */
export interface PageSource {
  steps: PageStep[];
  /** In the footer of each page. */
  companyName: string;
  showPageNumbers: boolean;
  /** Addresses of the companies' logos. */
  logos: string[];
  /** Its only bid, or those whose headers are among the steps. */
  bids: readonly CoverFlags[];
}

interface CoverFlags {
  [part: string]: unknown;
  formatCL?: unknown;
}

/** The covers of a bid belong to its proposal. */
export function offsetsOf(bid: CoverFlags, firstPage: number): MemberPageOffsets {
  const has = (part: string) => isYes(bid['includeProposal']) && isYes(bid[part]);
  return {
    firstPage,
    hasCoverPage: has('includeCoverPage'),
    hasCoverLetter: has('includeCoverLetter'),
    formatCL: bid.formatCL === true,
  };
}
