import { computed, inject, Injectable } from '@angular/core';
import { ModalService } from '@/common/Dialogs/modalService';
import { HistoryService } from '@/common/Navigation/historyService';
import { runOnce } from '@/common/Utils/runOnce';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { CustomerOfflineDBService } from '@/domain/Customers/customerOfflineDBService';
import { CustomerService } from '@/domain/Customers/customerService';
import type { CustomerScreens } from '../customerScreens';
import { RecordLinks } from '../Form/recordLinks';

/**
 * Deletes a customer or prospect that nothing refers to. A screen lists it in its `providers`, calls `ask` and
 * covers itself while `deleting()`.
 */
@Injectable()
export class DeleteCustomer {
  private readonly customers = inject(CustomerService);
  private readonly offline = inject(CustomerOfflineDBService);
  private readonly links = inject(RecordLinks);
  private readonly changes = inject(CheckChangesService);
  private readonly modals = inject(ModalService);
  private readonly history = inject(HistoryService);

  readonly deleting = computed(() => this.remove.busy());

  async ask(id: string, screens: CustomerScreens): Promise<void> {
    if (!(await this.links.mayDelete())) return;
    if (await this.modals.openOkCancelModal(`Delete ${screens.label}?`).result)
      await this.remove(id, screens);
  }

  private readonly remove = runOnce(async (id: string, { kind, list }: CustomerScreens) => {
    const { outcome } = await this.customers.remove(id);
    if (outcome === 'failed') {
      this.modals.openErrorModal(`The ${kind} could not be deleted. Please try again.`);
      return;
    }
    if (outcome === 'queued') await this.offline.removeCustomer(id);
    // Edits of a record that is gone are nothing to ask about.
    this.changes.setCheckChanges(false);
    await this.history.go(list);
  });
}
