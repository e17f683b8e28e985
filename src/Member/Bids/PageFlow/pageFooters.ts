/** What stands at the bottom of a page beside the company's name. */
export interface PageFooter {
  /** None on a page that isn't counted. */
  pageNum?: string;
}

/** The pages of one bid that aren't counted. */
export interface MemberPageOffsets {
  /** Counted from 0 over all pages. */
  firstPage: number;
  hasCoverPage: boolean;
  hasCoverLetter: boolean;
  /** The cover letter is printed on letterhead, which leaves no room for a footer. */
  formatCL: boolean;
}

/**
 * The footers of a proposal, or of a package of several: a page without one is undefined. Cover pages and letters
 * aren't numbered, and the numbers run on from bid to bid.
 */
export function planFooters(
  totalPages: number,
  bidOffsets: readonly MemberPageOffsets[],
  showPageNumbers: boolean,
): (PageFooter | undefined)[] {
  const footers: (PageFooter | undefined | 'numbered')[] = Array(totalPages).fill('numbered');
  bidOffsets.forEach(({ firstPage, hasCoverPage, hasCoverLetter, formatCL }, index) => {
    const end = bidOffsets[index + 1]?.firstPage ?? totalPages;
    const covers = [...(hasCoverPage ? [{}] : []), ...(hasCoverLetter ? [formatCL ? undefined : {}] : [])];
    // A bid may have fewer pages than covers.
    covers.slice(0, end - firstPage).forEach((footer, at) => (footers[firstPage + at] = footer));
  });

  const total = footers.filter((footer) => footer === 'numbered').length;
  let page = 0;
  return footers.map((footer) => {
    if (footer !== 'numbered') return footer;
    page++;
    return showPageNumbers ? { pageNum: `Page ${page} of ${total}` } : {};
  });
}
