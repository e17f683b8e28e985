/*
 * Opens the dialogs for sending an e-mail with sample records in place of the real lookups. The
 * component lists the dialog and e-mail services among its own providers, so Angular creates them
 * in this component's injector, where they receive the sample user, customer and building. `open`
 * runs the chosen entry and prints its answer.
 */
import { Dialog } from '@angular/cdk/dialog';
import { Component, inject, signal } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import { CustomerBuildingService } from '@/domain/Customers/customerBuildingService';
import { CustomerService } from '@/domain/Customers/customerService';
import { EmailService } from '@/domain/Email/emailService';
import { EmailStatusHelp } from '@/domain/Email/emailStatus/emailStatusHelp';
import { TicketEmailService } from '@/domain/Tickets/ticketEmailService';

const user = { companyname: 'Brightside Cleaning' };
/**
 * `email` holds two addresses separated by a comma, the second one long enough to test the layout.
 */
const customer = {
  id: '12',
  name: 'Harbor Dental',
  firstName: 'Ann',
  lastName: 'Lee',
  email: 'ann@harbordental.example,accounts.payable.department@harbordental.example',
};
/**
 * `<B>` is part of the name and would disappear if the name were rendered as HTML. Unlike the
 * customer, the building has neither a last name nor an e-mail address.
 */
const building = { id: '13', buildingname: 'Laboratory <B> and the storage rooms', firstName: 'Tom' };

/** The dialogs around an e-mail. They are provided here, so that they find the sample records. */
@Component({
  template: `
    <div class="svPage">
      <output>{{ answer() }}</output>
      <sv-email-status-help />
      <div class="svRows">
        @for (name of names; track name) {
          <button class="svRow" (click)="open(name)">{{ name }}</button>
        }
      </div>
    </div>
  `,
  imports: [EmailStatusHelp],
  providers: [
    [Dialog, DialogOpener, EmailService, TicketEmailService],
    { provide: SignedInUser, useValue: { record: user, find: () => user } },
    { provide: CustomerService, useValue: { get: async () => customer } },
    { provide: CustomerBuildingService, useValue: { get: async () => building } },
  ],
})
export class EmailDialogsPage {
  /**
   * Resolved from the providers above. If a service were dropped from that list, an instance from
   * further up would not see the sample records.
   */
  private readonly email = inject(EmailService);
  private readonly tickets = inject(TicketEmailService);

  /**
   * Here every entry returns an object with a `result` promise, so `open` can handle them all
   * alike.
   */
  private readonly dialogs: Record<string, () => { result: Promise<unknown> }> = {
    recipient: () => this.email.openRecipientModal({ customerId: '12', customerBuildingId: '13' }),
    include: () => this.email.openIncludeModal(['Include link to Inspection?', 'Include notes and images?']),
    composer: () => this.tickets.openEmailModal({ id: '701', ticketNumber: '1001' }),
  };
  protected readonly names = Object.keys(this.dialogs);
  protected readonly answer = signal('');

  protected async open(name: string): Promise<void> {
    // Only a rejected `result` turns into "dismissed". An error thrown while the dialog is being
    // opened is not caught, so it rejects `open` itself and leaves the previous answer in place.
    const answer = await this.dialogs[name]().result.catch(() => 'dismissed');
    this.answer.set(JSON.stringify(answer) ?? 'nothing');
  }
}
