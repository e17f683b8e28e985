import { inject, Injectable } from '@angular/core';
import { ConfirmWriteDialog } from '@/common/Dialogs/confirmWrite/confirmWriteDialog';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import type { CheckOutData } from './checkOutModal';

const load = async () => (await import('./checkOutModal')).CheckOutModalController;

/** Where a user checks in to general work or travel, or turns the clock off. */
@Injectable({ providedIn: 'root' })
export class CheckOutDialog {
  private readonly dialogs = inject(DialogOpener);
  private readonly confirm = inject(ConfirmWriteDialog);

  /** Ahead of time, with that of "Mark 1001 Completed?": the user could tap on until it is there. */
  async fetch(): Promise<void> {
    await Promise.all([this.dialogs.fetch(load), this.confirm.fetch()]);
  }

  /**
   * Ends when the dialog does. True when the clock may have changed, which is so after some failures and then
   * "Cancel" too: the caller asks the server who is checked in.
   */
  async open(timesheet: CheckOutData['timesheet']): Promise<boolean> {
    let mayHaveChanged = false;
    const data: CheckOutData = { timesheet, onChange: () => (mayHaveChanged = true) };
    const dialog = this.dialogs.open<boolean>(load, { windowClass: 'checkOutModal', data });
    await dialog.result.catch(() => undefined);
    return mayHaveChanged;
  }
}
