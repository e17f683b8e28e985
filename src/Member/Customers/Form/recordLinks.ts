import { inject, Injectable } from '@angular/core';
import { ModalService } from '@/common/Dialogs/modalService';
import type { RequestFailure } from '@/common/Requests/requestFailure';
import { NetworkService } from '@/common/Utils/networkService';
import { CustomerBuildingService } from '@/domain/Customers/customerBuildingService';
import { CustomerService } from '@/domain/Customers/customerService';
import type { PlaceId } from '@/domain/Customers/placePhotos';
import { FollowUpsService, sendDateOf } from '@/domain/FollowUps/followUpsService';
import type { FormRecord } from './formLayout';
import type { PlaceDraft } from './placeDraft';

const isLinkedText = 'Linked Bids, Tickets, Invoices, Timesheets &amp; Inspections must be deleted first';

/** What refers to the record on a screen, and what that means for saving and deleting it. For its `providers`. */
@Injectable()
export class RecordLinks {
  private readonly customers = inject(CustomerService);
  private readonly buildings = inject(CustomerBuildingService);
  private readonly followUps = inject(FollowUpsService);
  private readonly modals = inject(ModalService);
  private readonly network = inject(NetworkService);

  // An answer still on its way is waited for, or a quick tap on "Save" would miss its warning.
  private hasFollowUps = Promise.resolve(false);

  /** Asks ahead what `maySave` has to know. */
  lookUpFollowUps(place: PlaceId): void {
    if (!this.network.isOfflineApp()) this.hasFollowUps = this.readFollowUps(place).catch(() => false);
  }

  async maySave<T extends FormRecord>(draft: PlaceDraft<T>): Promise<boolean> {
    if (!draft.followUpChanged() || !(await this.hasFollowUps)) return true;
    const warning = 'Will Not Update Currently<br>Scheduled Follow-ups';
    return this.modals.openOkCancelModal(warning, 'removeFollowUp').result;
  }

  /** Asks the user, or says why the record can't be deleted. A colleague may have linked it since it was opened. */
  async confirmDelete(label: string, place: PlaceId): Promise<boolean> {
    if (!this.network.isOfflineApp() && !(await this.isLinked(place))) {
      return this.modals.openOkCancelModal(`Delete ${label}?`).result;
    }
    await this.modals.openConfirmModal(isLinkedText);
    return false;
  }

  /** What to say when the delete fails: a colleague may have linked the record while the question was on show. */
  deleteFailure(kind: string): (failure: RequestFailure) => string {
    return ({ status }) =>
      status === 409 ? isLinkedText : `The ${kind} could not be deleted. Please try again.`;
  }

  private async readFollowUps({ type, id }: PlaceId): Promise<boolean> {
    const sendDate = sendDateOf(new Date());
    const scheduled =
      type === 'Customers'
        ? this.followUps.getFutureFollowUpsByLinkId({ linkId: id, sendDate })
        : this.followUps.getFutureSecondaryBuildingsFollowUpsByBuildingId({ buildingId: id, sendDate });
    return (await scheduled).length > 0;
  }

  /** True unless the server says otherwise. */
  private isLinked({ type, id }: PlaceId): Promise<boolean> {
    const isLinked =
      type === 'Customers'
        ? this.customers.isCustomerLinked({ customerId: id })
        : this.buildings.isCustomerBuildingLinked({ customerBuildingId: id });
    return isLinked.catch(() => true);
  }
}
