import { inject, Injectable } from '@angular/core';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import type { CheckOutData } from './checkOutModal';

/** Where a user checks in to general work or travel, or turns the clock off. */
@Injectable({ providedIn: 'root' })
export class CheckOutDialog {
  private readonly dialogs = inject(DialogOpener);

  /**
   * Ends when the dialog does. True when the clock may have changed, which is so after some failures and then
   * "Cancel" too: the caller asks the server who is checked in.
   */
  async open(timesheet: CheckOutData['timesheet']): Promise<boolean> {
    let mayHaveChanged = false;
    const data: CheckOutData = { timesheet, onChange: () => (mayHaveChanged = true) };
    const load = async () => (await import('./checkOutModal')).CheckOutModalController;
    const dialog = this.dialogs.open<boolean>(load, { windowClass: 'checkOutModal', data });
    await dialog.result.catch(() => undefined);
    return mayHaveChanged;
  }
}
