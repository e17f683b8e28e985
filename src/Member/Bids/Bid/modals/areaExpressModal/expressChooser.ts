import { inject, Injectable } from '@angular/core';
import type { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import type { TradeModule } from '@/wiring/tradeTable';

export interface ChooserData {
  trade: TradeModule;
  /** What the pane form needs of the Panes tab. */
  formParams?: { floors: readonly object[]; hasPaneInfo: boolean };
}

/** Asks how a bid without measurements or pane counts is to get them. The dialog navigates by itself. */
@Injectable({ providedIn: 'root' })
export class ExpressChooser {
  private readonly dialogs = inject(DialogOpener);
  private shown?: DialogHandle;

  open(data: ChooserData): void {
    // A sync may reload the tab beneath the dialog.
    if (this.shown && !this.shown.ended) return;
    const load = async () => (await import('./areaExpressModal')).AreaExpressModalController;
    this.shown = this.dialogs.open(load, { windowClass: 'areaExpressModal', data });
  }
}
