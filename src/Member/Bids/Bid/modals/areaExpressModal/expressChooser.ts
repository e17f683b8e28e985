import { inject, Injectable } from '@angular/core';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import type { ChooserData } from './areaExpressModal';

/** Asks how a bid without measurements or pane counts is to get them. The dialog navigates by itself. */
@Injectable({ providedIn: 'root' })
export class ExpressChooser {
  private readonly dialogs = inject(DialogOpener);

  open(data: ChooserData): void {
    const load = async () => (await import('./areaExpressModal')).AreaExpressModalController;
    this.dialogs.open(load, { windowClass: 'areaExpressModal', data });
  }
}
