import { effect, inject, Injectable, signal, untracked } from '@angular/core';
import { BidAreas } from '@/domain/Bids/Areas/bidAreas';
import { BidShell } from '../bidShell';
import { PriceTab } from './priceTab';

/** Whether the price lacks rooms, frequencies or other changes that were made on this phone. */
@Injectable()
export class UncountedChanges {
  private readonly shell = inject(BidShell);
  private readonly tab = inject(PriceTab);
  private readonly areas = inject(BidAreas);

  readonly areThere = signal(false);

  constructor() {
    // The panes of a window bid are added up on the phone.
    if (!this.shell.trade.areas) return;
    effect(() => {
      const reading = this.tab.reading();
      // A signal that returns reads nothing by itself: the price stays old until the sync has ended.
      if (reading) untracked(() => void this.check(reading));
    });
  }

  private async check(reading: Promise<unknown>): Promise<void> {
    try {
      const areThere = await this.areas.lacksChanges(this.shell.trade, this.shell.bid().id, reading);
      if (reading === this.tab.reading()) this.areThere.set(areThere);
    } catch {
      // The price on show is the one before, and lacks what that did.
    }
  }
}
