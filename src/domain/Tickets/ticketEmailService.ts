/*
 * Joins the ticket screens to the e-mail composer and to the record of sent e-mails. For a new
 * e-mail, the ticket and the company name of the signed-in user become the composer's inputs,
 * which go either to a separate screen or to a dialog. For a sent one, the history entry decides
 * which set of tables is read, and the answers are merged into one shape that the shared dialog
 * shows.
 */
import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import type { DialogHandle } from '@/common/Dialogs/dialogHandle';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import { ModalService } from '@/common/Dialogs/modalService';
import { OnlineGuard } from '@/common/Dialogs/onlineGuard';
import { HistoryService } from '@/common/Navigation/historyService';
import { Resource, type Id } from '@/common/Requests/resource';
import type { SentEmail } from '@/domain/Email/sentEmail/sentEmail';
import { SentEmailDialog } from '@/domain/Email/sentEmail/sentEmailDialog';
import { ticketViewAttachConst } from '@/wiring/storageKeys';
import { ticketEmailInputs, type MailedTicket } from './ticketEmailInputs';
import {
  DaySheetEmailAttachmentService,
  DaySheetEmailRecipientService,
  DaySheetEmailService,
  TicketEmailAttachmentService,
  TicketEmailRecipientService,
  type TicketEmail,
} from './ticketEmailTables';

/** What the dialog needs of an entry of a ticket's history. */
export interface EmailedEntry {
  type?: string | null;
  date?: string | number | null;
  /**
   * At least one of these two ids must be filled in for the entry to open; if both are, this one
   * wins.
   */
  emailId?: Id | null;
  daySheetEmailId?: Id | null;
}

/** Starts a ticket's e-mail, and shows those that were sent. */
@Injectable({ providedIn: 'root' })
export class TicketEmailService extends Resource<TicketEmail> {
  private readonly user = inject(SignedInUser);
  private readonly online = inject(OnlineGuard);
  private readonly modals = inject(ModalService);
  private readonly dialogs = inject(DialogOpener);
  private readonly history = inject(HistoryService);
  private readonly dialog = inject(SentEmailDialog);
  private readonly daySheets = inject(DaySheetEmailService);

  /**
   * Both sets offer the same three readers, so the code that shows an e-mail needn't know which
   * kind it has. The keys are also handed to the dialog as `module`.
   */
  private readonly histories = {
    tickets: {
      email: (emailId: Id) => this.get(String(emailId)),
      recipients: inject(TicketEmailRecipientService),
      attachments: inject(TicketEmailAttachmentService),
    },
    daySheet: {
      // A day sheet can list several tickets, so its e-mail is read together with the ticket whose
      // names are wanted. The reader above needs only the e-mail's id.
      email: (emailId: Id, ticketId: Id) => this.daySheets.getEmailForTicket({ emailId, ticketId }),
      recipients: inject(DaySheetEmailRecipientService),
      attachments: inject(DaySheetEmailAttachmentService),
    },
  };

  constructor() {
    super('Tickets/TicketEmail', []);
  }

  /** Leads to the composer, or says why it can't: the server makes the attachment, so it must have the ticket. */
  async emailTicket(ticket: MailedTicket): Promise<void> {
    // Checked before the id, so a user who is offline gets only the notice about that, even for a
    // ticket that hasn't synced.
    if (!this.online.onlineOrNotice()) return;
    if (!ticket.id) {
      this.modals.openErrorModal('This ticket is only on this phone so far. Email it once it has synced.');
      return;
    }
    await this.history.go('member.email', ticketEmailInputs(ticket.id, ticket, this.user.record.companyname));
  }

  /** The same e-mail in a dialog, for a caller that stays on its screen. */
  openEmailModal(ticket: MailedTicket & { id: Id }): DialogHandle {
    // The composer's code is imported only when the dialog asks for it, while the handle is
    // returned at once. The online check is left to the caller, and the parameter type demands the
    // id.
    const load = async () => (await import('@/domain/Email/compose/emailModal')).EmailModalController;
    const data = ticketEmailInputs(ticket.id, ticket, this.user.record.companyname);
    return this.dialogs.open(load, { windowClass: 'emailModal', data });
  }

  /** Shows the e-mail behind an "emailed" entry; any other entry does nothing. */
  async openEmailHistoryModal(
    entry: EmailedEntry,
    ticketId: Id,
    datePref: string,
    timezonePref: string | null | undefined,
  ): Promise<void> {
    // An empty text or 0 counts as no id here. The choice of `module` below tests `emailId` the
    // same way, so the id and the tables that it is looked up in belong together.
    const emailId = entry.emailId || entry.daySheetEmailId;
    if (entry.type !== 'emailed' || !emailId) return;
    const module = entry.emailId ? 'tickets' : 'daySheet';
    const tables = this.histories[module];

    // Handed to the dialog as a function rather than run here. The three reads go out together,
    // and if one fails the whole read fails, so no half-filled e-mail is shown.
    const read = async (): Promise<SentEmail> => {
      const [email, recipients, attachments] = await Promise.all([
        tables.email(emailId, ticketId),
        tables.recipients.getRecipientsByEmailId({ emailId }),
        tables.attachments.getAttachmentsByEmailId({ emailId }),
      ]);
      const emailInfo = {
        itemLabel: 'Ticket',
        itemName: email.ticketName,
        customerLabel: 'Building',
        customerName: email.buildingName,
        historyDate: String(entry.date ?? ''),
        emailSubject: email.emailSubject,
        emailMessage: email.emailMessage,
      };
      return { emailInfo, emailHistoryId: emailId, recipients, attachments, module, datePref, timezonePref };
    };
    await this.dialog.open(read, { key: ticketViewAttachConst, id: ticketId });
  }
}
