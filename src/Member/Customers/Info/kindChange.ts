/*
 * Flips a record between customer and prospect with one save and then opens it on the screen of
 * its new kind. The new kind is worked out from the change itself and picks the screen and the
 * wording. Once the record is written, its building access and link references are updated; a
 * failure there is reported but doesn't take the change back.
 */
import { inject, Injectable } from '@angular/core';
import { BuildingAccessService } from '@/common/Account/buildingAccessService';
import { ModalService } from '@/common/Dialogs/modalService';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { ScreenSave } from '@/common/Forms/screenSave';
import { HistoryService } from '@/common/Navigation/historyService';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { ActiveCustomer, kindOf, type CustomerKind } from '@/domain/Customers/activeCustomer';
import type { CustomerBuildingEntry } from '@/domain/Customers/customer';
import { CustomerService } from '@/domain/Customers/customerService';
import { customerScreens } from '../customerScreens';

/** Makes a prospect of a customer or the other way round, always an active one, and opens it as that. */
@Injectable({ providedIn: 'root' })
export class KindChange {
  private readonly customers = inject(CustomerService);
  private readonly access = inject(BuildingAccessService);
  private readonly active = inject(ActiveCustomer);
  private readonly saving = inject(ScreenSave);
  private readonly online = inject(OnlineGuard);
  private readonly modals = inject(ModalService);
  private readonly history = inject(HistoryService);
  private readonly changes = inject(CheckChangesService);

  run(row: CustomerBuildingEntry): Promise<void> {
    const { id } = row;
    const before = kindOf(row);
    // A customer, active or not, gets `isActive` '1' and `isProspect` '1', so `info` below is the
    // prospects' screen; a prospect gets `isProspect` '0' and the customers' one.
    const change = { id, isActive: '1', isProspect: before === 'customer' ? '1' : '0' } as const;
    const { kind, info } = customerScreens[kindOf(change)];
    return this.saving.run({
      // Offline this ends at the first test, and `mayLeave` isn't called.
      check: () => this.online.onlineOrNotice() && this.changes.mayLeave(),
      write: () => this.customers.save(id, change),
      afterWrite: () => this.updateReferences(id, kind),
      // Without a saved row, the old row overlaid with the change is made active. The old kind's
      // active record is unset too, since this id has left that kind.
      update: (saved) =>
        Promise.all([
          this.active.makeActive(saved ?? { ...row, ...change }),
          this.active.unsetSession(before),
        ]),
      leave: () => this.history.go(info),
      failureText: `The ${before} could not be made a ${kind}. Please try again.`,
    });
  }

  private async updateReferences(id: string, kind: CustomerKind): Promise<void> {
    const results = await Promise.all([
      this.access.removeCustomerBuildings({ customerId: id }),
      this.customers.updateLinkReferences({ linkId: id }),
    ]);
    // Both requests have ended by now, and one failed outcome is enough for the message.
    if (results.some(({ outcome }) => outcome === 'failed')) {
      this.modals.openErrorModal(
        `It is a ${kind} now, but its bids or building access could not be updated.`,
      );
    }
  }
}
