import { inject, Injectable } from '@angular/core';
import { IS_REPLAY, KEEPS_SESSION } from '@/common/Requests/requestContext';
import { dataOrThrow } from '@/common/Requests/saveResult';
import type { PreparedReplay } from '@/offline/prepareReplay';
import { OfflineDatabaseService } from '@/offline/offlineDatabaseService';
import { api } from '@/wiring/settings';
import { moduleLookupConst } from '@/wiring/tradeTable';
import type { Bid } from '../Bids/Records/bid';
import { isSameLink, linkOf, setsPlace, type PlaceLink } from '../Bids/Records/placeLink';
import { rowsOf } from '../Bids/replies';
import { JanReportService } from '../Bids/Trades/janReportService';
import { FollowUpPrefsService } from './followUpPrefsService';
import { FollowUpsService } from './followUpsService';

const table = `${api}/Janitorial/Report/`;
const { janitorial } = moduleLookupConst;
const options = { flags: [IS_REPLAY, KEEPS_SESSION] };

/** Where a bid was before its move, and the follow-ups that it had there. */
interface Former {
  place: PlaceLink;
  followUpIds: string[];
}

/**
 * Removes the follow-ups of a bid that was moved without a signal, since they would go to the former customer. Those that
 * a colleague has scheduled meanwhile where the bid is moved to stay, and so do all while the server refuses the move.
 */
@Injectable({ providedIn: 'root' })
export class QueuedMoves {
  private readonly bids = inject(JanReportService);
  private readonly followUps = inject(FollowUpsService);
  private readonly templates = inject(FollowUpPrefsService);
  private readonly database = inject(OfflineDatabaseService);

  /** Gives what has to follow the bid's own save. */
  async prepare(url: string, body: string): Promise<PreparedReplay['finish']> {
    const reportId = url.startsWith(table) ? url.slice(table.length) : '';
    if (!/^\d+$/.test(reportId)) return undefined;
    const changes = JSON.parse(body) as Bid;
    if (!setsPlace(janitorial, changes)) return undefined;
    const bid = (await this.bids.get.liveOnly(reportId, options)) as Bid | null;
    if (!bid) return undefined;
    const place = linkOf(janitorial, bid);
    const next = linkOf(janitorial, { ...bid, ...changes });
    // Noted for a lost reply or a restart: nobody knows it once the server has the bid's own save.
    if (!isSameLink(place, next))
      await this.keep(reportId, { place, followUpIds: await this.readIds(reportId) });
    return () => this.removeFormer(reportId, next);
  }

  private async removeFormer(reportId: string, place: PlaceLink): Promise<void> {
    const former = await this.find(reportId);
    if (!former) return;
    const ids = await this.readIds(reportId);
    const areNew = ids.length && !ids.some((id) => former.followUpIds.includes(id));
    if (!areNew && !isSameLink(former.place, place)) {
      dataOrThrow(await this.templates.removeAllOfBid({ reportId }, options));
      dataOrThrow(await this.followUps.removeAllOfBid({ reportId }, options));
    }
    await this.database.execute('DELETE FROM MovedBids WHERE userAccessId = ? AND bidId = ?', [
      this.database.owner(),
      reportId,
    ]);
  }

  private async readIds(reportId: string): Promise<string[]> {
    return rowsOf(await this.followUps.getFollowUps.liveOnly({ reportId }, options)).map(({ id }) =>
      String(id),
    );
  }

  private async keep(reportId: string, former: Former): Promise<void> {
    const values = [this.database.owner(), reportId, JSON.stringify(former)];
    await this.database.execute('INSERT OR REPLACE INTO MovedBids VALUES (?, ?, ?)', values);
  }

  private async find(reportId: string): Promise<Former | undefined> {
    const { rows } = await this.database.execute<{ former: string }>(
      'SELECT former FROM MovedBids WHERE userAccessId = ? AND bidId = ?',
      [this.database.owner(), reportId],
    );
    return rows.length ? (JSON.parse(rows[0].former) as Former) : undefined;
  }
}
