import { inject, Injectable, signal } from '@angular/core';
import { BidAreas } from '@/domain/Bids/Areas/bidAreas';
import { BidShell } from '../bidShell';
import { afterSync } from '../Measuring/afterSync';

/** Whether the price lacks rooms, frequencies or other changes that were made on this phone. */
@Injectable()
export class UncountedChanges {
  private readonly shell = inject(BidShell);
  private readonly areas = inject(BidAreas);

  readonly areThere = signal(false);

  constructor() {
    // The panes of a window bid are added up on the phone.
    if (!this.shell.trade.areas) return;
    void this.check();
    afterSync(() => void this.check());
  }

  private async check(): Promise<void> {
    this.areThere.set(await this.areas.lacksChanges(this.shell.trade, this.shell.bid().id));
  }
}
