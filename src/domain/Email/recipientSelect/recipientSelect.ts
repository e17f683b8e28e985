/*
 * Offers the customer and the inspected building as recipients of an e-mail. The two ids arrive as
 * dialog data, one load fetches both records and builds complete answers from them, and the dialog
 * closes with one of these or with null.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MatButton } from '@angular/material/button';
import { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { DIALOG_DATA } from '@/common/Dialogs/dialogOpener';
import { DialogTitle } from '@/common/Dialogs/dialogTitle/dialogTitle';
import type { Id } from '@/common/Requests/resource';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { PageState } from '@/common/Widgets/pageState/pageState';
import type { CustomerBuilding, Place } from '@/domain/Customers/customer';
import { CustomerBuildingService } from '@/domain/Customers/customerBuildingService';
import { CustomerService } from '@/domain/Customers/customerService';

export interface RecipientPlaces {
  customerId: Id;
  customerBuildingId: Id;
}

/**
 * The flags tell which kind of record the recipient is.
 */
export interface RecipientChoice {
  /** The customer's record or the building's. */
  recipient: Place & { buildingName: string; isCustomer?: true; isBuilding?: true };
  /**
   * Given for the customer too, so that the caller still knows which building was inspected.
   */
  inspectedBuilding: CustomerBuilding & { buildingName: string };
}

/** Open it with `EmailService.openRecipientModal`. */
@Component({
  selector: 'sv-recipient-select',
  templateUrl: './recipientSelect.html',
  styleUrl: './recipientSelect.scss',
  imports: [DialogTitle, MatButton, PageState],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RecipientSelectController {
  protected readonly handle = inject<DialogHandle<RecipientChoice | null>>(DialogHandle);
  private readonly places = inject(DIALOG_DATA) as RecipientPlaces;
  private readonly customers = inject(CustomerService);
  private readonly buildings = inject(CustomerBuildingService);

  /**
   * Both records are needed: if either request fails or either id is missing, the load rejects and
   * no half list is offered.
   */
  protected readonly choices = new PageLoad(async (): Promise<RecipientChoice[]> => {
    const [customer, building] = await Promise.all([
      this.customers.get(String(this.places.customerId)),
      this.buildings.get(String(this.places.customerBuildingId)),
    ]);
    // A record that is gone is answered without an id.
    if (!customer.id || !building.id) throw new Error('The customer or the building is gone');
    // The record spells it `buildingname`; the copy gives both kinds of recipient the same
    // `buildingName`. Without `as const` the flag would widen to boolean and not fit the type.
    const inspectedBuilding = { ...building, isBuilding: true as const, buildingName: building.buildingname };
    // For customer "Apex" and building "Annex" the recipients are named Apex and Annex, in this
    // order. The second choice holds one object in both fields, so changing one changes the other.
    return [
      { recipient: { ...customer, isCustomer: true, buildingName: customer.name }, inspectedBuilding },
      { recipient: inspectedBuilding, inspectedBuilding },
    ];
  });
}
