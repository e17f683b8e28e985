/*
 * Opens the dialog through `DialogOpener`, giving it a loader instead of the component itself, and
 * returns the handle typed with the dialog's result.
 */
import { inject, Injectable } from '@angular/core';
import type { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import type { ChangeCustomerData, ChangeCustomerResult } from './changeCustomer';

const windowClass = 'changeCustomerDialog changeCustomerContent changeCustomerBody changeCustomerFooter';

/** Asks which customer or prospect a bid or ticket shall belong to. */
@Injectable({ providedIn: 'root' })
export class ChangeCustomerDialog {
  private readonly dialogs = inject(DialogOpener);

  open(data: ChangeCustomerData): DialogHandle<ChangeCustomerResult> {
    // A static import of the controller would pull its code in with this service; type imports do
    // not.
    const load = async () => (await import('./changeCustomer')).ChangeCustomerModalController;
    return this.dialogs.open(load, { windowClass, data });
  }
}
