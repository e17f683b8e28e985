import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { IS_REPLAY, KEEPS_SESSION } from '@/common/Requests/requestContext';
import { sameText } from '@/common/Utils/sameText';
import type { PreparedReplay } from '@/offline/prepareReplay';
import { api } from '@/wiring/settings';
import { AreaService } from '../Areas/areaService';
import type { Bid } from '../Records/bid';
import { catalogueIds, type RoomMeasurement } from '../Records/bidArea';
import { rowsOf } from '../replies';
import { JanReportService } from './janReportService';
import { TaskFrequencies } from './taskFrequencies';

const table = `${api}/Janitorial/Report/`;
const areaAdds = ['addAreaToReport', 'addArea_toExpress'].map(
  (action) => `${api}/Janitorial/Users_areaBuilding/${action}`,
);
const stairSave = `${api}/Janitorial/Users_stairwells/saveStairs`;
const idOf = (frequency: unknown) => String(Number(frequency));

/**
 * Keeps a janitorial bid and its areas at one frequency when it was changed on the phone and in the office. The areas
 * to move are those with the bid's frequency on the server, which is known only when the change leaves the queue.
 */
@Injectable({ providedIn: 'root' })
export class QueuedFrequencies {
  private readonly bids = inject(JanReportService);
  private readonly areas = inject(AreaService);
  private readonly noted = inject(TaskFrequencies);
  private readonly user = inject(SignedInUser);

  async prepare(url: string, body: string): Promise<PreparedReplay> {
    const target = url.startsWith(table) ? url.slice(table.length) : '';
    if (target === 'updateFrequencyForBid') {
      // The bid was saved before. The areas follow to where it is now.
      const move = JSON.parse(body) as { reportId: string };
      return { body: JSON.stringify({ ...move, frequencyId: await this.read(move.reportId) }) };
    }
    if (areaAdds.includes(url)) {
      const area = JSON.parse(body) as Record<string, string>;
      // The day porter has a frequency of its own.
      if (String(area['areaId']) === catalogueIds.dayPorter) return { body };
      const frequencyId = Number(await this.read(area['reportId'] ?? area['reportid']));
      return { body: JSON.stringify({ ...area, frequencyId }) };
    }
    if (url === stairSave) return { body: await this.withStoredFrequency(body) };
    if (!/^\d+$/.test(target)) return { body };
    const { frequencyid } = JSON.parse(body) as Bid;
    if (frequencyid === undefined) return { body };
    const [oldFrequencyId, frequencyId] = [await this.read(target), idOf(frequencyid)];
    // Noted for a restart: nobody knows it once the server has the bid's own save.
    if (oldFrequencyId !== frequencyId) {
      await this.noted.forget(target);
      await this.noted.keep(target, oldFrequencyId);
    }
    return { body, finish: () => this.moveAreas(target, frequencyId) };
  }

  /** After the bid's own save, or they would leave it behind when that is refused. */
  private async moveAreas(reportId: string, frequencyId: string): Promise<void> {
    const oldFrequencyId = await this.noted.find(reportId);
    if (oldFrequencyId === undefined) return;
    const { userAccessId } = this.user;
    const move = { reportId, frequencyId, oldFrequencyId, userAccessId };
    const result = await this.bids.moveToFrequency(move, { flags: [IS_REPLAY, KEEPS_SESSION] });
    if (result.outcome === 'failed') throw result.failure;
    await this.noted.forget(reportId);
  }

  /** A stairwell follows its bid and its area. What was entered on the phone may be from before that. */
  private async withStoredFrequency(body: string): Promise<string> {
    const { stairInfo } = JSON.parse(body) as { stairInfo: RoomMeasurement };
    const { roomid, areaid, reportid: reportId = '' } = stairInfo;
    // A correction has none. Earlier versions have queued whole stairwells.
    if (roomid && stairInfo.frequencyid === undefined) return body;
    // The measurement form, which names the catalogue's area, has one frequency for all.
    if (!roomid && sameText(areaid, catalogueIds.stairwells)) return body;
    const options = { flags: [KEEPS_SESSION] };
    const rows = roomid ? await this.areas.getStairwellsForReport.liveOnly({ reportId }, options) : [];
    const stored = rowsOf(rows).find((row) => sameText(row.roomid, roomid));
    const frequencyid = stored?.frequencyid ?? (await this.read(reportId));
    return JSON.stringify({ stairInfo: { ...stairInfo, frequencyid } });
  }

  private async read(reportId: string): Promise<string> {
    const bid = (await this.bids.get.liveOnly(reportId, { flags: [KEEPS_SESSION] })) as Bid | null;
    // The server refuses what is meant for a deleted bid, in words for its author.
    return idOf(bid?.frequencyid);
  }
}
