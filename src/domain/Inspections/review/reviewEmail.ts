import { inject, Injectable } from '@angular/core';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { ScreenSave } from '@/common/Forms/screenSave';
import { HistoryService } from '@/common/Navigation/historyService';
import { toFailure } from '@/common/Requests/requestFailure';
import type { Id } from '@/common/Requests/resource';
import { CustomerService } from '@/domain/Customers/customerService';
import type { ComposerInputs } from '@/domain/Email/composerInputs';
import { EmailService } from '@/domain/Email/emailService';
import { InspectionEmailService, type ReviewMail } from '../email/inspectionEmailService';
import type { ReviewedInspection } from './inspectionReview';

type MailedInspection = Pick<ReviewedInspection, 'id' | 'customerId' | 'customerBuildingId'>;

/** Starts the e-mail that leads a customer to the performance review of an inspection. */
@Injectable({ providedIn: 'root' })
export class ReviewEmail {
  private readonly questions = inject(EmailService);
  private readonly mail = inject(InspectionEmailService);
  private readonly customers = inject(CustomerService);
  private readonly screen = inject(ScreenSave);
  private readonly history = inject(HistoryService);
  private readonly online = inject(OnlineGuard);

  /**
   * Asks who gets it, where there is a choice, and leads to the composer. `useStandardEmail` is the account's
   * preference. Tells the user when the e-mail can't be prepared.
   */
  async start(
    inspection: MailedInspection,
    options: Pick<ReviewMail, 'reviewOptions' | 'companyName'> & { useStandardEmail: Id | null | undefined },
  ): Promise<void> {
    if (!this.online.onlineOrNotice()) return;
    const chosen = await this.askForPlaces(inspection);
    if (!chosen) return;
    let inputs: ComposerInputs;
    const prepare = async () => {
      const { recipient, inspectedBuilding } =
        chosen === 'customer' ? await this.customerOf(inspection) : chosen;
      const mail = { ...options, inspection, recipient, inspectedBuilding };
      inputs = await this.mail.reviewInputs(mail, options.useStandardEmail);
    };
    await this.screen.leaveAfter(
      () =>
        prepare().then(
          () => true,
          (error: unknown) => this.tellFailure(error),
        ),
      () => this.history.go('member.email', inputs),
    );
  }

  /** Only at a further building is there a choice. Null on "Cancel". */
  private askForPlaces({ customerId, customerBuildingId }: MailedInspection) {
    if (!Number(customerBuildingId)) return Promise.resolve('customer' as const);
    const places = { customerId, customerBuildingId: customerBuildingId! };
    return this.questions.openRecipientModal(places).result.catch(() => null);
  }

  private async customerOf({ customerId }: MailedInspection) {
    const customer = await this.customers.get(customerId);
    // A record that is gone is answered without an id.
    if (!customer.id) throw new Error('The customer is gone');
    const place = { ...customer, buildingName: customer.name };
    return { recipient: place, inspectedBuilding: place };
  }

  private tellFailure(error: unknown): false {
    this.online.showFailure(toFailure(error), 'The email could not be prepared. Please try again.');
    return false;
  }
}
