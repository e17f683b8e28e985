import { inject, Injectable, signal } from '@angular/core';
import { areaIdOf, BidAreas } from '@/domain/Bids/Areas/bidAreas';
import { RoomLists } from '@/domain/Bids/Areas/roomLists';
import { BidShell } from '../bidShell';
import { afterSync } from '../Measuring/afterSync';

/**
 * Whether the price lacks rooms: it is worked out from the server's square feet, without those that wait to be sent, and
 * offline also without those that were sent since the price was last read.
 */
@Injectable()
export class UncountedRooms {
  private readonly shell = inject(BidShell);
  private readonly areas = inject(BidAreas);
  private readonly rooms = inject(RoomLists);

  readonly areThere = signal(false);

  constructor() {
    if (!this.shell.trade.areas) return;
    void this.check();
    afterSync(() => void this.check());
  }

  private async check(): Promise<void> {
    const { trade } = this.shell;
    const { id } = this.shell.bid();
    // Without a copy of these, nobody has measured here offline.
    const [areas, footage] = await Promise.all([
      this.areas.getAreasForTab(trade, id).catch(() => []),
      this.areas.getBidFootage(trade, id).catch(() => undefined),
    ]);
    const areaIds = areas.map((area) => areaIdOf(trade, area));
    const isWaiting = await this.rooms.hasWaitingWrites(trade, id, areaIds);
    this.areThere.set(isWaiting || !!footage?.changedAreas?.some((areaId) => areaIds.includes(areaId)));
  }
}
