import { inject, Injectable, signal } from '@angular/core';
import { areaIdOf, BidAreas } from '@/domain/Bids/Areas/bidAreas';
import { RoomLists } from '@/domain/Bids/Areas/roomLists';
import { BidShell } from '../bidShell';
import { afterSync } from '../Measuring/afterSync';

/** Whether the price lacks rooms that wait to be sent: it is worked out from the server's square feet. */
@Injectable()
export class UnsentRooms {
  private readonly shell = inject(BidShell);
  private readonly areas = inject(BidAreas);
  private readonly rooms = inject(RoomLists);

  readonly areWaiting = signal(false);

  constructor() {
    if (!this.shell.trade.areas) return;
    void this.check();
    afterSync(() => void this.check());
  }

  private async check(): Promise<void> {
    const { trade } = this.shell;
    const { id } = this.shell.bid();
    // Without a copy of the areas nobody has measured here offline.
    const areas = await this.areas.getAreasForTab(trade, id).catch(() => []);
    const areaIds = areas.map((area) => areaIdOf(trade, area));
    this.areWaiting.set(await this.rooms.hasWaitingWrites(trade, id, areaIds));
  }
}
