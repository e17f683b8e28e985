import { computed, inject, Injectable } from '@angular/core';
import { BuildingAccessService } from '@/common/Account/buildingAccessService';
import { ModalService } from '@/common/Dialogs/modalService';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { HistoryService } from '@/common/Navigation/historyService';
import { runOnce } from '@/common/Utils/runOnce';
import { ActiveCustomer, kindOf } from '@/domain/Customers/activeCustomer';
import type { CustomerBuildingEntry } from '@/domain/Customers/customer';
import { CustomerOfflineDBService } from '@/domain/Customers/customerOfflineDBService';
import { CustomerService } from '@/domain/Customers/customerService';
import { customerScreens } from '../customerScreens';

/** Makes a prospect of a customer or the other way round, always an active one, and opens it as that. */
@Injectable({ providedIn: 'root' })
export class KindChange {
  private readonly customers = inject(CustomerService);
  private readonly access = inject(BuildingAccessService);
  private readonly active = inject(ActiveCustomer);
  private readonly offline = inject(CustomerOfflineDBService);
  private readonly online = inject(OnlineGuard);
  private readonly modals = inject(ModalService);
  private readonly history = inject(HistoryService);

  readonly changeInProgress = computed(() => this.run.busy());

  readonly run = runOnce(async (row: CustomerBuildingEntry) => {
    if (!this.online.onlineOrNotice()) return;
    const { id } = row;
    const before = kindOf(row);
    const change = { id, isActive: '1', isProspect: before === 'customer' ? '1' : '0' } as const;
    const { kind, info } = customerScreens[kindOf(change)];

    const result = await this.customers.save(id, change);
    if (result.outcome === 'failed') {
      this.modals.openErrorModal(`The ${before} could not be made a ${kind}. Please try again.`);
      return;
    }
    if (result.outcome === 'queued') await this.offline.updateCache(change).catch(() => undefined);

    const followers = await Promise.all([
      this.access.removeCustomerBuildings({ customerId: id }),
      this.customers.updateLinkReferences({ linkId: id }),
    ]);
    const changed = result.outcome === 'saved' ? result.data : { ...row, ...change };
    await Promise.all([this.active.makeActive(changed), this.active.unsetSession(before)]);
    await this.history.go(info);
    if (followers.some(({ outcome }) => outcome === 'failed')) {
      this.modals.openErrorModal(
        `It is a ${kind} now, but its bids or building access could not be updated.`,
      );
    }
  });
}
