import { inject, Injectable } from '@angular/core';
import { StateService } from '@uirouter/angular';
import { CustomerService } from '@/common/Customers/customerService';
import { ModalService } from '@/common/Dialogs/modalService';
import { msg } from '@/common/Utils/msg';
import { runOnce } from '@/common/Utils/runOnce';
import type { CustomerScreens } from '../customerScreens';

/**
 * Deletes a customer or prospect that nothing refers to. A screen lists it in its `providers`, calls `ask` and
 * covers itself while `deleting()`.
 */
@Injectable()
export class DeleteCustomer {
  private readonly customers = inject(CustomerService);
  private readonly modals = inject(ModalService);
  private readonly states = inject(StateService);

  private readonly remove = runOnce((id: string) => this.customers.remove(id));
  readonly deleting = this.remove.busy;

  async ask(id: string, { label, list }: CustomerScreens): Promise<void> {
    if (!(await this.modals.openOkCancelModal(msg`Delete ${label}?`).result)) return;
    const result = await this.remove(id);
    if (result?.outcome === 'failed') {
      this.modals.openErrorModal(msg`The ${label.toLowerCase()} could not be deleted. Please try again.`);
    } else {
      await this.states.go(list);
    }
  }
}
