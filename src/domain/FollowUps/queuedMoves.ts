import { inject, Injectable } from '@angular/core';
import { IS_REPLAY, KEEPS_SESSION } from '@/common/Requests/requestContext';
import { dataOrThrow } from '@/common/Requests/saveResult';
import { api } from '@/wiring/settings';
import { moduleLookupConst } from '@/wiring/tradeTable';
import type { Bid } from '../Bids/Records/bid';
import { isMovedBy, setsPlace } from '../Bids/Records/placeLink';
import { JanReportService } from '../Bids/Trades/janReportService';
import { FollowUpPrefsService } from './followUpPrefsService';
import { FollowUpsService } from './followUpsService';

const table = `${api}/Janitorial/Report/`;
const { janitorial } = moduleLookupConst;

/**
 * Removes the follow-ups of a bid that was moved without a signal, since they would go to the former customer. When a
 * colleague has moved it to the same place meanwhile, those that are there by now stay.
 */
@Injectable({ providedIn: 'root' })
export class QueuedMoves {
  private readonly bids = inject(JanReportService);
  private readonly followUps = inject(FollowUpsService);
  private readonly templates = inject(FollowUpPrefsService);

  /** Before the bid's own save: after it nothing would tell that they are still to be removed, should the app be closed. */
  async prepare(url: string, body: string): Promise<void> {
    const reportId = url.startsWith(table) ? url.slice(table.length) : '';
    if (!/^\d+$/.test(reportId)) return;
    const changes = JSON.parse(body) as Bid;
    if (!setsPlace(janitorial, changes)) return;
    const options = { flags: [IS_REPLAY, KEEPS_SESSION] };
    const bid = (await this.bids.get.liveOnly(reportId, options)) as Bid | null;
    if (!bid || !isMovedBy(janitorial, changes, bid)) return;
    dataOrThrow(await this.templates.removeAllOfBid({ reportId }, options));
    dataOrThrow(await this.followUps.removeAllOfBid({ reportId }, options));
  }
}
