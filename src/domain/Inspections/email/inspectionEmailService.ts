/*
 * Prepares the e-mails of inspections and performance reviews for the composer, and opens those
 * already sent. For a new e-mail, `textOf` picks the account's standard text or the user's own,
 * `replaceHTMLTags` fills in the recipient, building and company, and the result goes to the
 * composer as a screen or a dialog. For a sent one, the dialog gets a function that reads the
 * e-mail with its recipients and attachments.
 */
import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import type { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import { ScreenSave } from '@/common/Forms/screenSave';
import { HistoryService } from '@/common/Navigation/historyService';
import { Resource, type Id } from '@/common/Requests/resource';
import type { ComposerInputs } from '@/domain/Email/composerInputs';
import type { SentEmail } from '@/domain/Email/sentEmail/sentEmail';
import { SentEmailDialog } from '@/domain/Email/sentEmail/sentEmailDialog';
import { inspViewAttachConst } from '@/wiring/storageKeys';
import {
  InspectionEmailAttachmentService,
  InspectionEmailPrefsService,
  InspectionEmailRecipientService,
} from './inspectionEmailTables';
import { replaceHTMLTags, type MailedBuilding, type MailRecipient } from './inspectionEmailText';

/**
 * A sent e-mail as the server keeps it, with the names of its inspection and building, so that
 * neither has to be read for the dialog.
 */
interface InspectionEmail {
  inspectionName: string | null;
  buildingName: string | null;
  emailSubject: string | null;
  emailMessage: string | null;
}

/** What the dialog needs of an entry of an inspection's time line. */
export interface EmailedInspectionEntry {
  /**
   * The id of the history entry, by which the attachments are found. The recipients are found by
   * `emailId`.
   */
  id?: Id;
  historyType: string;
  date: Date | string;
  emailId?: Id | null;
}

/** Who gets the e-mail of a single inspection, with the building that it names. */
type Contact = MailRecipient & MailedBuilding;
/**
 * The id is enough, since names and addresses come with the contact or the recipient.
 */
type MailedInspection = { id: Id };

/** What the e-mail of a performance review is made of. */
export interface ReviewMail {
  inspection: MailedInspection;
  recipient: MailRecipient;
  inspectedBuilding: MailedBuilding;
  reviewOptions: object;
  /**
   * Part of the mail, since `reviewInputs` takes it from here and not from the signed-in user.
   */
  companyName: string | null;
}

/** Starts the e-mail of an inspection, which leads to it by a link, and shows those that were sent. */
@Injectable({ providedIn: 'root' })
export class InspectionEmailService extends Resource<InspectionEmail> {
  private readonly user = inject(SignedInUser);
  private readonly history = inject(HistoryService);
  private readonly screen = inject(ScreenSave);
  private readonly dialogs = inject(DialogOpener);
  private readonly sentDialog = inject(SentEmailDialog);
  private readonly prefs = inject(InspectionEmailPrefsService);
  private readonly recipients = inject(InspectionEmailRecipientService);
  private readonly attachments = inject(InspectionEmailAttachmentService);

  constructor() {
    super('Janitorial/InspectionEmail', []);
  }

  readonly getEmailCountForUser = this.read<{ userId: Id }, { count: number }>('getEmailCountForUser');

  /**
   * Leads to the composer. `notesAndImg` says what the page behind the link shows; `useStandardEmail` is the
   * account's preference. Throws when the text can't be read.
   */
  async openInspectionEmailState(
    inspection: MailedInspection,
    contact: Contact,
    notesAndImg: number,
    useStandardEmail: Id | null | undefined,
  ): Promise<void> {
    // Read before leaving, so that a failure keeps the user on the current screen.
    const inputs = await this.inputsOf(inspection, contact, notesAndImg, useStandardEmail);
    await this.history.go('member.email', inputs);
  }

  /** The same in a dialog, for the desktop web site. */
  async openInspectionEmailModal(
    inspection: MailedInspection,
    contact: Contact,
    notesAndImg: number,
    useStandardEmail: Id | null | undefined,
  ): Promise<DialogHandle<boolean>> {
    // The dialog opens only after the text is there, so a failed read rejects the call and opens
    // nothing.
    return this.openModal(await this.inputsOf(inspection, contact, notesAndImg, useStandardEmail));
  }

  /** The e-mail of an inspection's performance review. */
  async openInspectionReviewEmailModal(
    inspection: MailedInspection,
    recipient: MailRecipient,
    inspectedBuilding: MailedBuilding,
    reviewOptions: object,
    useStandardEmail: Id | null | undefined,
  ): Promise<DialogHandle<boolean>> {
    // The company is that of the signed-in user, added here because the caller passes only the
    // parts of the review.
    const { companyname: companyName } = this.user.record;
    const mail = { inspection, recipient, inspectedBuilding, reviewOptions, companyName };
    return this.openModal(await this.reviewInputs(mail, useStandardEmail));
  }

  /** The same for the composer that is a screen of its own. `ReviewEmail` leads there. */
  async reviewInputs(mail: ReviewMail, useStandardEmail: Id | null | undefined): Promise<ComposerInputs> {
    const { recipient, inspectedBuilding, reviewOptions, companyName } = mail;
    // The row goes to `replaceHTMLTags` as it is, whereas `inputsOf` first picks out the subject
    // and body meant for inspections.
    const text = await this.textOf(useStandardEmail);
    const { id: itemId } = mail.inspection;
    return {
      emailPref: replaceHTMLTags(recipient, inspectedBuilding, text, companyName),
      emailData: { type: 'inspectionReview', itemId, recipients: recipient.email, reviewOptions },
      PDFService: null,
    };
  }

  /** Shows the e-mail behind an "emailed" entry; any other entry does nothing. */
  async openEmailHistoryModal(
    entry: EmailedInspectionEntry,
    inspectionId: Id,
    datePref: string,
    timezonePref: string | null | undefined,
  ): Promise<void> {
    const { id: emailHistoryId, emailId } = entry;
    // Both ids are needed for the reads below. An entry that lacks either is passed over silently,
    // like one of another type.
    if (entry.historyType !== 'emailed' || !emailId || !emailHistoryId) return;
    // Handed to the dialog uncalled, so nothing is fetched here and the dialog decides when to
    // read.
    const read = async (): Promise<SentEmail> => {
      // The three reads run together, and if one fails, so does the whole: the e-mail isn't shown
      // without its recipients or attachments.
      const [email, recipients, attachments] = await Promise.all([
        this.get(emailId),
        this.recipients.getRecipientsByEmailId({ emailId }),
        this.attachments.getAttachmentsByEmailHistoryId({ emailHistoryId }),
      ]);
      // The fields have general names, so the labels say that the item is an inspection and the
      // customer a building. A `Date` becomes ISO text in UTC, while a date that is already text
      // passes unchanged.
      const emailInfo = {
        itemLabel: 'Inspection',
        itemName: email.inspectionName,
        customerLabel: 'Building',
        customerName: email.buildingName,
        historyDate: entry.date instanceof Date ? entry.date.toISOString() : entry.date,
        emailSubject: email.emailSubject,
        emailMessage: email.emailMessage,
      };
      const module = 'inspections';
      return { emailInfo, emailHistoryId, recipients, attachments, module, datePref, timezonePref };
    };
    // The inspection's id goes along with the storage key, apart from the e-mail that `read`
    // brings.
    await this.sentDialog.open(read, { key: inspViewAttachConst, id: inspectionId });
  }

  /**
   * Serves both the screen and the dialog, so that they start from the same text. The contact is
   * passed to `replaceHTMLTags` twice, as it is both the recipient and the building.
   */
  private async inputsOf(
    { id: itemId }: MailedInspection,
    contact: Contact,
    notesAndImg: number,
    useStandardEmail: Id | null | undefined,
  ): Promise<ComposerInputs> {
    const read = () => this.textOf(useStandardEmail);
    // The text is read through `ScreenSave`, which gets the read as a function and so controls
    // when it starts.
    const { inspectionEmailSubject, inspectionEmailBody } = await this.screen.readFirst(read);
    // Renamed to the two fields that `replaceHTMLTags` works on.
    const text = { emailSubject: inspectionEmailSubject, emailBody: inspectionEmailBody };
    return {
      emailPref: replaceHTMLTags(contact, contact, text, this.user.record.companyname),
      emailData: { type: 'inspection', itemId, recipients: contact.email, reviewOptions: { notesAndImg } },
      PDFService: null,
    };
  }

  private async textOf(useStandardEmail: Id | null | undefined) {
    // Compared as text, so that 1 and '1' both choose the standard text. Anything else, null and
    // undefined included, leads to the user's own. Either read answers a list, of which the first
    // row counts.
    const [text] = await (String(useStandardEmail) === '1'
      ? this.prefs.getStandardEmail()
      : this.prefs.getEmailPrefsByUser({ userId: this.user.userId }));
    // An empty list leaves `text` undefined. Throwing here stops the composer from opening with an
    // empty e-mail.
    if (!text) throw new Error('The account has no text for inspection emails');
    return text;
  }

  private openModal(data: ComposerInputs): DialogHandle<boolean> {
    // The composer's code is imported only when the opener calls `load`, so screens that merely
    // offer the e-mail don't load it with them.
    const load = async () => (await import('@/domain/Email/compose/emailModal')).EmailModalController;
    return this.dialogs.open<boolean>(load, { windowClass: 'emailModal', data });
  }
}
