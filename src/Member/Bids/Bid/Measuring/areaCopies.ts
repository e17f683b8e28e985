import { DestroyRef, inject, Injectable } from '@angular/core';
import { BrowserService } from '@/common/Utils/browserService';
import { NetworkService } from '@/common/Utils/networkService';
import { areaIdOf } from '@/domain/Bids/Areas/bidAreas';
import { ItemLists } from '@/domain/Bids/Areas/itemLists';
import { RoomLists } from '@/domain/Bids/Areas/roomLists';
import { catalogueIds, type BidArea } from '@/domain/Bids/Records/bidArea';
import { CachedLists } from '@/offline/cachedLists';
import { measureOf } from '@/wiring/tradeTable';
import { BidShell } from '../bidShell';
import { afterSync } from './afterSync';

/** Fetches the rooms and items of each area of the open bid, for whoever walks on to measure where there is no signal. */
@Injectable()
export class AreaCopies {
  private readonly shell = inject(BidShell);
  private readonly rooms = inject(RoomLists);
  private readonly items = inject(ItemLists);
  private readonly lists = inject(CachedLists);
  private readonly browser = inject(BrowserService);
  private readonly network = inject(NetworkService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly fetched = new Set<string>();
  private areas: readonly BidArea[] = [];
  private fetching = Promise.resolve();

  constructor() {
    afterSync(() => void this.fetch(this.areas));
  }

  /** Not to be waited for. One area at a time, as the user's next tap must not wait for them all. Never fails. */
  fetch(areas: readonly BidArea[]): Promise<void> {
    this.areas = areas;
    return (this.fetching = this.fetching.then(() => this.fetchMissing(areas)));
  }

  private async fetchMissing(areas: readonly BidArea[]): Promise<void> {
    if (!this.browser.isMobileApp()) return;
    const trade = this.shell.trade;
    const bidId = this.shell.bid().id;
    const { isJanitorial } = measureOf(trade);
    for (const area of areas) {
      const id = areaIdOf(trade, area);
      if (this.fetched.has(id)) continue;
      if (!this.network.isOnline() || this.destroyRef.destroyed) return;
      const reads = await Promise.allSettled([
        area.area__id === catalogueIds.stairwells
          ? this.rooms.getStairwells(bidId)
          : this.rooms.getRooms(trade, id),
        ...(isJanitorial ? this.ofJanitorialArea(area, id) : []),
      ]);
      if (reads.every(({ status }) => status === 'fulfilled')) this.fetched.add(id);
    }
    // Of the rooms that came after their area was fetched.
    if (this.network.isOnline()) await this.lists.fetchIds();
  }

  private ofJanitorialArea({ area__id: areaid = '' }: BidArea, userAreaId: string) {
    return [this.items.getItems({ areaid: userAreaId }), this.items.getNewItems({ areaid, userAreaId })];
  }
}
