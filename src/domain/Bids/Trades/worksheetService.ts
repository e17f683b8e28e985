import type { LiveAction, ReadAction, WriteAction } from '@/common/Requests/serverActions';
import type { Bid, BidField } from '../Records/bid';
import type { Wording } from '../Records/bidRows';
import type { WorktypeLine } from '../Records/priceRows';
import { WhitelistResource } from '../Records/whitelistResource';
import type { Numeric } from '../Records/wire';

export interface OfReport {
  report_id: string;
}

export interface WorktypeLines {
  worktype: readonly WorktypeLine[];
}

export type PriceAdjustmentRows = { priceAdjustment: Numeric }[];

/** The bids of a trade that is priced on a worksheet. `OfBid` is how its actions name the bid. */
export abstract class WorksheetService<OfBid extends object = OfReport> extends WhitelistResource<Bid> {
  readonly getWording: ReadAction<OfBid, Wording[]>;
  /** Live-only: the new line gets its id from the server, and can't be edited before. */
  readonly addDescription: LiveAction<OfBid, unknown>;
  readonly deleteWording: WriteAction<OfBid & { id: string }, unknown>;
  readonly updateWording: WriteAction<{ wording: readonly Wording[] }, unknown>;

  protected constructor(table: string, fields: readonly BidField[], wordingPath: string) {
    super(table, fields);
    this.getWording = this.read(`${wordingPath}/getWording_forReport`);
    this.addDescription = this.live(`${wordingPath}/addDescription`);
    this.deleteWording = this.write<{ id: string }>(`${wordingPath}/deleteWording`, ['id']);
    this.updateWording = this.write(`${wordingPath}/updateWording`, ['wording.id']);
  }
}
