/*
 * Works out the name, company and e-mail address that a bid's follow-ups are sent to. choose takes
 * the place from a dialog if the bid has a building id, or else from the customer's record, and
 * then asks for an address if there is none. Undefined means that there is nobody to send to, and
 * callers must allow for it.
 */
import { inject, Injectable } from '@angular/core';
import { ModalService } from '@/common/Dialogs/modalService';
import type { PlaceLink } from '@/domain/Bids/Records/placeLink';
import { CustomerService } from '@/domain/Customers/customerService';
import type { Place } from '@/domain/Customers/customer';
import { EmailService } from '@/domain/Email/emailService';
import type { Addressee } from './template';

/** Finds out whom the follow-ups of a bid go to. */
@Injectable({ providedIn: 'root' })
export class AddresseeChooser {
  private readonly customers = inject(CustomerService);
  private readonly emails = inject(EmailService);
  private readonly modals = inject(ModalService);

  /** Asks when the bid is for a further building, and for a missing address. Nothing when the user gives up. */
  async choose({ customerId, buildingId }: PlaceLink): Promise<Addressee | undefined> {
    const addressee = buildingId
      ? await this.askForPlace(customerId, buildingId)
      : await this.customerOf(customerId);
    if (!addressee || addressee.email) return addressee;
    const email = await this.askForEmail(addressee);
    return email ? { ...addressee, email } : undefined;
  }

  private async askForPlace(customerId: string, customerBuildingId: string): Promise<Addressee | undefined> {
    const choice = await this.emails.openRecipientModal({ customerId, customerBuildingId }).result;
    if (!choice) return undefined;
    const { recipient } = choice;
    // '0' marks the customer itself and '1' one of its further buildings.
    return toAddressee(recipient, recipient.buildingName, recipient.isCustomer ? '0' : '1');
  }

  private async customerOf(id: string): Promise<Addressee> {
    const customer = await this.customers.find(id);
    // A customer that isn't found still yields an addressee, with a blank address, so choose goes
    // on to ask for one.
    return toAddressee(customer ?? {}, customer?.name ?? '', '0');
  }

  private askForEmail({ firstName, lastName }: Addressee): Promise<string | null> {
    // Reports a bad entry by throwing. An empty one is refused here, and a rejection from the
    // check of the addresses is passed on.
    const validateEmail = async (text: string) => {
      if (!text) throw new Error('Please enter email');
      await this.emails.verifyMultipleEmailsByString(text);
    };
    // Leaves out a missing name, so no stray space remains when only one is known.
    const label = [firstName, lastName].filter(Boolean).join(' ');
    return this.modals.openTextInputModal({
      title: 'Contact Email Address',
      label,
      isEmailChips: true,
      validateEmail,
    }).result;
  }
}

function toAddressee(
  { email, firstName, lastName }: Place,
  companyName: string,
  useSecondaryBuilding: '0' | '1',
): Addressee {
  return { email: email ?? '', firstName, lastName, companyName, useSecondaryBuilding };
}
