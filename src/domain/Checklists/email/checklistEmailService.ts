/*
 * Builds what the e-mail composer needs for a checklist, opens the composer as a page or in a
 * dialog, and shows an e-mail that was sent. Both ways to compose go through `inputsOf` and differ
 * in where the choice of notes and photos comes from: the caller passes it for the page, while the
 * dialog is preceded by a question. A sent e-mail is put together from three reads, one inherited
 * from the table and two from the services of recipients and attachments.
 */
import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import type { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import { HistoryService } from '@/common/Navigation/historyService';
import type { ComposerInputs } from '@/domain/Email/composerInputs';
import { EmailService } from '@/domain/Email/emailService';
import type { SentEmail } from '@/domain/Email/sentEmail/sentEmail';
import { SentEmailDialog } from '@/domain/Email/sentEmail/sentEmailDialog';
import { checklistViewAttachConst } from '@/wiring/storageKeys';
import type { ShownChecklist } from '../checklist';
import {
  ChecklistEmailAttachmentService,
  ChecklistEmailRecipientService,
  ChecklistEmailTable,
  type ChecklistEmail,
} from './checklistEmailTables';

type MailedChecklist = Pick<ShownChecklist, 'id' | 'ticketNumber'>;
/** 1 for a report with the notes and photos of the areas. */
type NotesAndImages = 0 | 1;

/** Starts the e-mail of a finished checklist, to which the server attaches its report, and shows those that were sent. */
@Injectable({ providedIn: 'root' })
export class ChecklistEmailService extends ChecklistEmailTable {
  private readonly user = inject(SignedInUser);
  private readonly history = inject(HistoryService);
  private readonly questions = inject(EmailService);
  private readonly dialogs = inject(DialogOpener);
  private readonly sentDialog = inject(SentEmailDialog);
  private readonly recipients = inject(ChecklistEmailRecipientService);
  private readonly attachments = inject(ChecklistEmailAttachmentService);

  /** Leads to the composer. */
  async openEmailForMobile(checklist: MailedChecklist, notesAndImg: NotesAndImages): Promise<void> {
    await this.history.go('member.email', this.inputsOf(checklist, notesAndImg));
  }

  /** The same in a dialog, for the desktop web site. The checklist is a result from then on. */
  async openEmailModal(
    checklist: MailedChecklist & Pick<ShownChecklist, 'isResults'>,
  ): Promise<DialogHandle<boolean>> {
    // Set on the caller's own object and before the question is asked, so it holds even if the
    // composer is never reached.
    checklist.isResults = '1';
    const answer = await this.questions.openIncludeModal(['Include notes and images?']).result;
    // Imported on demand, so that the composer's code is loaded when `load` is called and not with
    // this service.
    const load = async () => (await import('@/domain/Email/compose/emailModal')).EmailModalController;
    const data = this.inputsOf(checklist, answer && answer.firstRadio);
    return this.dialogs.open<boolean>(load, { windowClass: 'emailModal', data });
  }

  /**
   * Runs no read itself: it hands `read` to the dialog, together with the id of the checklist that
   * the e-mail belongs to.
   */
  async openEmailHistoryModal(
    { id, userAccessId, checklistId }: ChecklistEmail,
    datePref: string,
    timezonePref: string | null | undefined,
  ): Promise<void> {
    const read = async (): Promise<SentEmail> => {
      // None of the three reads needs another's answer, so they run side by side, and one that
      // fails fails them all. The e-mail comes as a list, of which the first row is taken.
      const [[email], recipients, attachments] = await Promise.all([
        this.getEmailById({ userAccessId, id }),
        this.recipients.getRecipientsByEmailId({ emailId: id }),
        this.attachments.getAttachmentsByEmailId({ emailId: id }),
      ]);
      // An empty building name falls back to the customer's as a null one does, hence `||` and not
      // `??`. The date is the first recipient's, or empty when there are no recipients.
      const emailInfo = {
        itemLabel: 'Checklist',
        itemName: email.checklistName,
        customerLabel: 'Building',
        customerName: email.buildingName || email.customerName,
        historyDate: recipients[0]?.statusDate ?? '',
        emailSubject: email.emailSubject,
        emailMessage: email.emailMessage,
      };
      const module = 'checklists';
      return { emailInfo, emailHistoryId: id, recipients, attachments, module, datePref, timezonePref };
    };
    await this.sentDialog.open(read, { key: checklistViewAttachConst, id: checklistId });
  }

  /**
   * The same text is subject and body: company name A and ticket number 12 give "A Checklist (12)
   * Attached".
   */
  private inputsOf({ id, ticketNumber }: MailedChecklist, notesAndImg: NotesAndImages): ComposerInputs {
    const text = `${this.user.record.companyname} Checklist (${ticketNumber}) Attached`;
    return {
      emailPref: { emailBody: text, emailSubject: text },
      emailData: { type: 'checklist', itemId: id, reviewOptions: { notesAndImg } },
      PDFService: null,
    };
  }
}
