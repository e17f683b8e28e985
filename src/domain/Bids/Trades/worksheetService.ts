import { inject } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import type { LiveAction, ReadAction, WholeAction, WriteAction } from '@/common/Requests/serverActions';
import type { Subject } from '@/common/Requests/subject';
import type { Bid, BidField } from '../Records/bid';
import type { Wording } from '../Records/bidRows';
import { WhitelistResource } from '../Records/whitelistResource';
import type { Fields, Numeric } from '../Records/wire';
import { rowsOf } from '../replies';
import { withFlags } from '../Worksheets/rowFlags';

export interface OfReport {
  report_id: string;
}

/** Rows of which a save has all members, under the name that they have in its body. */
export type RowsIn<Member extends string, Row> = Record<Member, readonly Row[]>;

export type PriceAdjustmentRows = { priceAdjustment: Numeric }[];

/** The bids of a trade that is priced on a worksheet. `OfBid` is how its actions name the bid. */
export abstract class WorksheetService<OfBid extends object = OfReport> extends WhitelistResource<Bid> {
  protected readonly user = inject(SignedInUser);

  readonly getWording: ReadAction<OfBid, Wording[]>;
  /** Live-only: the new line gets its id from the server, and can't be edited before. */
  readonly addDescription: LiveAction<OfBid, unknown>;
  readonly deleteWording: WriteAction<OfBid & { id: string }, unknown>;
  readonly updateWording: WholeAction<RowsIn<'wording', Wording>, OfBid>;

  protected constructor(table: string, fields: readonly BidField[], wordingPath: `/${string}`) {
    super(table, fields);
    this.getWording = this.read(`${wordingPath}/getWording_forReport`);
    this.addDescription = this.live(`${wordingPath}/addDescription`);
    this.deleteWording = this.write<{ id: string }>(`${wordingPath}/deleteWording`, ['id']);
    this.updateWording = this.writeRows(
      `${wordingPath}/updateWording`,
      'wording',
      this.getWording,
      ({ report_id, bidId }) => ({ report_id, bidId }) as Fields as OfBid,
    );
  }

  /**
   * `askedOf` tells of a row what to read the others with, for a save that an earlier version has queued. `flags` are read
   * as 1 or 0, but travel as true or false.
   */
  protected writeRows<Member extends string, Row extends object, Asked extends object>(
    path: `/${string}`,
    member: Member,
    read: ReadAction<Asked, Row[]>,
    askedOf: (row: Fields) => Asked,
    flags: readonly string[] = [],
  ): WholeAction<RowsIn<Member, Row>, Asked> {
    const subject = [`${member}.id`] as unknown as Subject<RowsIn<Member, Row>>;
    return this.writeWhole<RowsIn<Member, Row>, Asked>(path, subject, async (changed, options, rest) => {
      const [row] = changed[member] as readonly Fields[];
      const rows = rowsOf(await read.liveOnly(rest?.asked ?? askedOf(row), options));
      return { [member]: rows.map((each) => withFlags(each, flags)) } as unknown as typeof changed;
    });
  }
}
