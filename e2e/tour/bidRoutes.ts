import { openBid, type DemoBid } from '../bids/support/demoBids.ts';
import type { Step } from './steps.ts';

export { demoBids } from '../bids/support/demoBids.ts';

/** The way to a screen of a demo bid: `bid(demoBids.carpet, 'areas')`. */
export const bid =
  (demo: DemoBid, screen?: string): Step =>
  (phone) =>
    openBid(phone, demo, screen);
