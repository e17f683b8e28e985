/*
 * Combines the deletion of a customer or prospect from a check, a write and a return to the list,
 * which `ScreenSave` runs.
 */
import { inject, Injectable } from '@angular/core';
import { ScreenSave } from '@/common/Forms/screenSave';
import { HistoryService } from '@/common/Navigation/historyService';
import { CustomerService } from '@/domain/Customers/customerService';
import type { CustomerScreens } from '../customerScreens';
import { RecordLinks } from '../Form/recordLinks';

/** Deletes a customer or prospect that nothing refers to. For the `providers` of a screen. */
@Injectable()
export class DeleteCustomer {
  private readonly customers = inject(CustomerService);
  private readonly links = inject(RecordLinks);
  private readonly saving = inject(ScreenSave);
  private readonly history = inject(HistoryService);

  run(id: string, { kind, label, list }: CustomerScreens): Promise<void> {
    // The three steps are passed as functions, while the failure text is made at once. The check
    // uses the type 'Customers' for prospects too; `kind` and `label` only alter the words, and
    // `list` the page to return to.
    return this.saving.run({
      check: () => this.links.confirmDelete(label, { type: 'Customers', id }),
      write: () => this.customers.remove(id),
      leave: () => this.history.go(list),
      busyText: 'Deleting',
      failureText: this.links.deleteFailure(kind),
    });
  }
}
