import type { BidArea } from '@/domain/Bids/Records/bidArea';

/** What the options call an area in titles and questions. A janitorial one keeps the name that it was added with. */
export const areaTitleOf = (area: BidArea) => area.areadesc ?? area.description ?? '';
