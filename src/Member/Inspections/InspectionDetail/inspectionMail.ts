import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { toFailure } from '@/common/Requests/requestFailure';
import { EmailService } from '@/domain/Email/emailService';
import { InspectionEmailService } from '@/domain/Inspections/email/inspectionEmailService';
import type { ShownInspection } from '@/domain/Inspections/inspection';
import { InspectionUserService } from '@/domain/Inspections/inspectionUserService';
import { TaskPlaceReader } from '@/domain/Tasks/place/taskPlace';

/** Asks what an inspection's e-mail shows and who gets it, then leads to the composer. */
@Injectable({ providedIn: 'root' })
export class InspectionMail {
  private readonly questions = inject(EmailService);
  private readonly mail = inject(InspectionEmailService);
  private readonly prefs = inject(InspectionUserService);
  private readonly places = inject(TaskPlaceReader);
  private readonly online = inject(OnlineGuard);
  private readonly user = inject(SignedInUser);

  async start(inspection: ShownInspection, isSigned: boolean): Promise<void> {
    if (!this.online.onlineOrNotice()) return;
    const notesAndImg = await this.questions.openIncludeSelectModal(isSigned).result.catch(() => -1);
    if (notesAndImg < 0) return;
    try {
      const contact = await this.chooseContact(inspection);
      if (!contact) return;
      const [prefs] = await this.prefs.InspectionUserPrefs({ userId: this.user.userId });
      await this.mail.openInspectionEmailState(inspection, contact, notesAndImg, prefs?.useStandardInspEmail);
    } catch (error) {
      this.online.showFailure(toFailure(error), 'The email could not be prepared. Please try again.');
    }
  }

  /** Only at a further building is there a choice. */
  private async chooseContact(inspection: ShownInspection) {
    const { customerId, customerBuildingId } = inspection;
    if (!Number(customerBuildingId)) return (await this.places.read(inspection)).contact;
    const places = { customerId, customerBuildingId: customerBuildingId! };
    const choice = await this.questions.openRecipientModal(places).result.catch(() => null);
    return choice?.recipient;
  }
}
