import { inject, Injectable } from '@angular/core';
import type { Change } from '@/common/Requests/changes';
import { sumsUp } from '@/common/Requests/subject';
import { sameText } from '@/common/Utils/sameText';
import { CachedLists } from '@/offline/cachedLists';
import type { TradeModule } from '@/wiring/tradeTable';
import { firstRow, isEmptyReply } from '../replies';
import {
  combinedBidFields,
  type BaseBid,
  type CombinedBid_Report,
  type CombinedMember,
  type CombinedStatus,
} from './combinedBid';
import { WhitelistResource } from '../Records/whitelistResource';
import type { Numeric } from '../Records/wire';

interface OfCombined {
  combinedBidId: string;
}

interface OfBid {
  reportId: string;
  /** The trade's navigation name. */
  module: string;
}

const withSavedChoices = (row: CombinedMember, { kind, target, fields }: Change): CombinedMember =>
  kind === 'save' && sameText(row.id, target) ? { ...row, ...fields } : row;

/** The members of combined bids: one proposal that is made of bids of several trades. */
@Injectable({ providedIn: 'root' })
export class CombinedBidReportsService extends WhitelistResource<CombinedBid_Report> {
  constructor() {
    super('Janitorial/CombinedBid_Report', combinedBidFields);
  }

  /** The base and the other members show every choice that is saved or waits, or the next save would undo it. */
  readonly getBaseReport = inject(CachedLists).follow(
    this.read<OfCombined & OfBid, CombinedMember>('getBaseReport'),
    { tables: [this.address], apply: withSavedChoices },
  );
  /** Empty when the bid is in no combined bid. */
  readonly getReportForBid = this.read<OfBid & { userId: string }, CombinedMember | '' | null>(
    'getReportForBid',
  );
  /** A list, or an object whose values are the rows. */
  readonly getSecondaryReports = inject(CachedLists).follow(
    this.read<OfCombined, CombinedMember[] | Record<string, CombinedMember>>('getSecondaryReports'),
    {
      tables: [this.address],
      apply: (rows, change) => {
        const changed = Object.entries(rows).map(
          ([key, row]) => [key, withSavedChoices(row, change)] as const,
        );
        return Array.isArray(rows) ? changed.map(([, row]) => row) : Object.fromEntries(changed);
      },
    },
  );
  /** By the navigation name of their trade. */
  readonly getAvailableReports = this.read<
    OfCombined & { baseReportId: string; baseReportModule: string },
    Record<string, { reportid: string; reportname: string }[]>
  >('getAvailableReports');
  readonly updatePositions = this.write<OfCombined>('updatePositions', sumsUp);
  readonly getNextPosition = this.read<OfCombined, Numeric>('getNextPosition');
  readonly removeCombinedBid = this.write<OfCombined & { id: string }>('removeCombinedBid', ['id']);
  /** The base bids of the combined bids in which this one is a secondary member. */
  readonly getCombinedBids_withSecondary = this.read<OfBid, BaseBid[] | '' | null>(
    'getCombinedBids_withSecondary',
  );
  /** The id of the combined bid that has this one as its base and other members too; else of length 0. */
  readonly checkForNonEmptyCombinedBid = this.read<OfBid, string | [] | null>(
    '/Janitorial/CombinedBid/checkForNonEmptyCombinedBid',
  );

  /** Gives the id of the entry in the print queue. */
  readonly queueCombinedBid = this.live<OfCombined & { user_id: string; node: string }, string>(
    '/Janitorial/CombinedBid_Queue/queueBid',
  );
  readonly getQueueStatus = this.read<{ id: string }, { progress: Numeric; status: string }>(
    '/Janitorial/CombinedBid_Queue/getStatus',
  );

  async statusOf({ navName }: TradeModule, reportId: string): Promise<CombinedStatus> {
    const bid = { reportId, module: navName };
    const [own, bases] = await Promise.all([
      this.checkForNonEmptyCombinedBid(bid),
      this.getCombinedBids_withSecondary(bid),
    ]);
    return { combinedBidId: isEmptyReply(own) ? undefined : String(own), primaryBid: firstRow(bases) };
  }
}
