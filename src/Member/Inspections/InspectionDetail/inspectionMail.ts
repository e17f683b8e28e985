import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { DialogDismissed, type DialogHandle } from '@/common/Dialogs/dialogHandle';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { ScreenSave } from '@/common/Forms/screenSave';
import { recordMissing, toFailure } from '@/common/Requests/requestFailure';
import { EmailService } from '@/domain/Email/emailService';
import { InspectionEmailService } from '@/domain/Inspections/email/inspectionEmailService';
import type { ShownInspection } from '@/domain/Inspections/inspection';
import { InspectionService } from '@/domain/Inspections/inspectionService';
import { InspectionUserService } from '@/domain/Inspections/inspectionUserService';
import { TaskPlaceReader } from '@/domain/Tasks/place/taskPlace';
import { isAtDesk } from './isAtDesk';

/** Asks what an inspection's e-mail shows and who gets it, then leads to the composer. */
@Injectable()
export class InspectionMail {
  private readonly questions = inject(EmailService);
  private readonly mail = inject(InspectionEmailService);
  private readonly prefs = inject(InspectionUserService);
  private readonly places = inject(TaskPlaceReader);
  private readonly inspections = inject(InspectionService);
  private readonly online = inject(OnlineGuard);
  private readonly saving = inject(ScreenSave);
  private readonly user = inject(SignedInUser);
  private readonly isAtDesk = isAtDesk();

  /** True once it was sent from a dialog over the inspection. Elsewhere the composer is a screen of its own. */
  async start(inspection: ShownInspection, isSigned: boolean): Promise<boolean> {
    if (!this.online.onlineOrNotice()) return false;
    const notesAndImg = await this.questions.openIncludeSelectModal(isSigned).result.catch(() => -1);
    if (notesAndImg < 0) return false;
    try {
      const contact = await this.chooseContact(inspection);
      if (!contact) return false;
      const { userId } = this.user;
      const [prefs] = await this.saving.readFirst(() => this.prefs.InspectionUserPrefs({ userId }));
      const inputs = [inspection, contact, notesAndImg, prefs?.useStandardInspEmail] as const;
      if (this.isAtDesk) return await this.sentFrom(await this.mail.openInspectionEmailModal(...inputs));
      await this.mail.openInspectionEmailState(...inputs);
    } catch (error) {
      if (error instanceof DialogDismissed) return false;
      this.online.showFailure(toFailure(error), 'The email could not be prepared. Please try again.');
    }
    return false;
  }

  /** A dismissed dialog sent nothing. */
  private sentFrom({ result }: DialogHandle<boolean>): Promise<boolean> {
    return result.catch(() => false);
  }

  /** Only at a further building is there a choice. The office may have moved the inspection since it was opened. */
  private async chooseContact({ id }: ShownInspection) {
    const key = this.inspections.keyOf(id);
    const inspection = await this.saving.readFirst(() => this.inspections.getInspectionById(key));
    if (!inspection) throw recordMissing();
    const { customerId, customerBuildingId } = inspection;
    if (!Number(customerBuildingId))
      return (await this.saving.readFirst(() => this.places.read(inspection))).contact;
    const places = { customerId, customerBuildingId: customerBuildingId! };
    const choice = await this.questions.openRecipientModal(places).result.catch(() => null);
    if (!choice) return null;
    // The text greets whoever gets it, and names the building that was inspected.
    const { firstName, lastName, email } = choice.recipient;
    return { ...choice.inspectedBuilding, firstName, lastName, email };
  }
}
