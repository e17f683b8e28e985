/*
 * Takes a bid to another customer, prospect or building, from the user's choice to the saved
 * record. A change first asks whether follow-ups may go, then for the customer or for consent to
 * the building, and ends in `moveTo`, which reads the new place, changes draft and tab, and saves.
 * Buildings are added and edited on another screen, and a newly created place comes back through
 * `offer`, which skips the first question. The methods work on the shared `InfoStore`, whose info
 * has to be loaded before they run.
 */
import { inject, Injectable } from '@angular/core';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import { ModalService } from '@/common/Dialogs/modalService';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { HistoryService } from '@/common/Navigation/historyService';
import { resultOf } from '@/common/Requests/saveResult';
import { msg } from '@/common/Utils/msg';
import { sameText } from '@/common/Utils/sameText';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { CombinedBidDialogs } from '@/domain/Bids/Dialogs/combinedBidDialogs';
import type { Bid } from '@/domain/Bids/Records/bid';
import { linkOf } from '@/domain/Bids/Records/placeLink';
import { kindOf } from '@/domain/Customers/activeCustomer';
import { ChangeCustomerDialog } from '@/domain/Customers/changeCustomer/changeCustomerDialog';
import { BidShell } from '../bidShell';
import { BidPlaces } from './bidPlaces';
import type { BuildingChoice } from './infoRules';
import { InfoSave } from './infoSave';
import { InfoStore } from './infoStore';

/** The record that the customer or building screen has just created for this bid. */
export interface NewPlace {
  /**
   * With null, `offer` does nothing.
   */
  linkType: 'Customer' | 'Prospect' | 'Building' | null;
  linkId: string | null;
  /**
   * Used for a 'Building' only; a customer or prospect is identified by `linkId`.
   */
  buildingId: string | null;
}

/** Moves a bid to another customer or building. For the `providers` of the Info tab. */
@Injectable()
export class PlaceChanges {
  private readonly store = inject(InfoStore);
  private readonly saver = inject(InfoSave);
  private readonly shell = inject(BidShell);
  private readonly places = inject(BidPlaces);
  private readonly modals = inject(ModalService);
  private readonly opener = inject(DialogOpener);
  private readonly online = inject(OnlineGuard);
  private readonly customerDialog = inject(ChangeCustomerDialog);
  private readonly combinedDialogs = inject(CombinedBidDialogs);
  private readonly history = inject(HistoryService);
  private readonly changes = inject(CheckChangesService);

  async changeCustomer(): Promise<void> {
    // The check for open dialogs comes first, so that a second tap does not put another question
    // on top of the first.
    if (this.opener.isAnyOpen() || !(await this.mayRemoveFollowUps())) return;
    await this.askForCustomer(kindOf(this.store.info.place.customer ?? {}) === 'customer', null);
  }

  async changeBuilding(choice: BuildingChoice): Promise<void> {
    if (await this.mayRemoveFollowUps()) await this.askToMoveTo(choice);
  }

  async addBuilding(): Promise<void> {
    if (!(await this.mayRemoveFollowUps())) return;
    // The customer comes from the draft, so the building goes to the one that the tab shows, even
    // if the move to that customer could not be saved.
    this.openBuilding('Add', { customerId: this.store.link().customerId });
  }

  /** That screen takes `id` for the customer's. */
  editBuilding(): void {
    const { customer, building } = this.store.info.place;
    // Building 7 of customer 3 becomes id 3 with buildingId 7, its other fields kept. Without a
    // building, the customer's own fields go along with a null `buildingId`.
    const own = building && { ...building, id: building.customerId, buildingId: building.id };
    this.openBuilding('Save', own ?? { ...customer, buildingId: null });
  }

  /** The user was warned about the follow-ups before leaving to create it. */
  async offer({ linkType, linkId, buildingId }: NewPlace): Promise<void> {
    if (linkType === 'Building') {
      // A building that is not among the loaded choices is passed over without a question.
      const choice = this.store.info.place.choices.find((row) => sameText(row.buildingId, buildingId));
      if (choice) await this.askToMoveTo(choice);
    } else if (linkType) await this.askForCustomer(linkType === 'Customer', linkId);
  }

  private async mayRemoveFollowUps(): Promise<boolean> {
    // Since `hasFollowUps` is also true when they could not be read, the question may come up for
    // a bid that has none. This method only asks and removes nothing itself.
    if (!this.store.info.hasFollowUps) return true;
    return this.modals.openOkCancelModal('Will Remove Scheduled Follow-Ups<br>From Today and Later').result;
  }

  private async askForCustomer(isCustomer: boolean, linkId: string | null): Promise<void> {
    const { info, member, trade } = this.store;
    const { combinedBidId, primaryBid = null } = info.combined;
    // A bid that is part of a combined bid, or has a primary one, is not moved from here: the user
    // gets the dialog for removing it from there, and the change of customer ends.
    if (combinedBidId || primaryBid) {
      this.combinedDialogs.openRemoveCBModal(primaryBid, { ...member, name: this.shell.bid().name });
      return;
    }
    const data = { showProspect: true, isCustomer, linkId, fromModule: trade.listName };
    const entry = await this.customerDialog.open(data).result;
    if (!entry) return;
    const { id } = entry;
    // The building is cleared because the old one belongs to the former customer. Choosing the
    // entry with id 8 sets both `linkId` and `customerId` to 8.
    await this.moveTo({ linkType: kindOf(entry), linkId: id, customerId: id, customerBuildingId: null });
  }

  private async askToMoveTo({ buildingId, buildingname }: BuildingChoice): Promise<void> {
    const question = msg`Will re-assign <u>this bid</u> to <br><b>${buildingname}</b>`;
    // Only the building changes, while link type and customer keep their draft values. So the
    // choice has to be a building of the current customer.
    if (await this.modals.openOkCancelModal(question, '', { okLabel: 'Save' }).result)
      await this.moveTo({ customerBuildingId: buildingId });
  }

  /** The place is read first, so that the tab shows what the draft holds even when the save fails. */
  private moveTo(link: Bid): Promise<void> {
    const { trade, draft } = this.store;
    // Runs as the save's `edit`, so returning false calls the save off before anything is written.
    return this.saver.saveBidInfo(async () => {
      // The new link is only laid over a copy of the draft's values here. Changing the draft
      // before the read would leave it with a place that the tab does not show if the read failed.
      const read = await resultOf(() => this.places.read(linkOf(trade, { ...draft.values(), ...link })));
      if (read.outcome === 'failed') {
        this.online.showFailure(read.failure, 'The bid could not be re-assigned. Please try again.');
        return false;
      }
      // Draft and shown place change with no wait between them, so they stay in step whatever the
      // save does next.
      draft.change(link);
      this.store.update({ place: read.data });
      return true;
    });
  }

  private openBuilding(type: 'Add' | 'Save', building: object): void {
    const title = this.store.info.place.customer?.name;
    const params = { type, title, building, fromState: 'bidInfo', fromModule: this.store.trade.listName };
    this.changes.guard(() => this.history.go('member.customers.customer.building', params));
  }
}
