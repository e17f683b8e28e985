/*
 * Typed readers for sent e-mails, their recipients and their attachments. Tickets and day sheets
 * keep these in separate tables but answer the same row shapes, so two abstract bases declare the
 * shared reads and each concrete service adds only its address. That sameness lets one dialog show
 * either kind.
 */
import { Injectable } from '@angular/core';
import { Resource, type Id } from '@/common/Requests/resource';
import type { AttachmentRow, RecipientRow } from '@/domain/Email/sentEmail/sentEmail';

// What the server records when it mails a ticket, or a day sheet that lists tickets. The app only reads it.

export interface TicketEmail {
  ticketName: string | null;
  buildingName: string | null;
  emailSubject: string | null;
  emailMessage: string | null;
}

/**
 * The read is a field, set up once the base constructor has run, so it uses the address that the
 * subclass passed to `super`. One declaration thus serves both recipient tables.
 */
abstract class Recipients extends Resource<RecipientRow> {
  readonly getRecipientsByEmailId = this.read<{ emailId: Id }, RecipientRow[]>('getRecipientsByEmailId');
}

abstract class Attachments extends Resource<AttachmentRow> {
  readonly getAttachmentsByEmailId = this.read<{ emailId: Id }, AttachmentRow[]>('getAttachmentsByEmailId');
}

@Injectable({ providedIn: 'root' })
export class TicketEmailRecipientService extends Recipients {
  constructor() {
    super('Tickets/TicketEmailRecipient', []);
  }
}

@Injectable({ providedIn: 'root' })
export class TicketEmailAttachmentService extends Attachments {
  constructor() {
    super('Tickets/TicketEmailAttachment', []);
  }
}

/**
 * Answers the type of a ticket's own e-mail, so that callers can treat the two alike.
 */
@Injectable({ providedIn: 'root' })
export class DaySheetEmailService extends Resource<TicketEmail> {
  constructor() {
    super('Janitorial/DaySheetEmail', []);
  }

  /** The day sheet's e-mail, with the names of this one of its tickets. */
  readonly getEmailForTicket = this.read<{ emailId: Id; ticketId: Id }, TicketEmail>('getEmailForTicket');
  /**
   * The answer is an object that holds the count, not a bare number.
   */
  readonly getEmailCountForUser = this.read<{ userId: Id }, { count: number }>('getEmailCountForUser');
}

@Injectable({ providedIn: 'root' })
export class DaySheetEmailRecipientService extends Recipients {
  constructor() {
    super('Janitorial/DaySheetEmailRecipient', []);
  }
}

@Injectable({ providedIn: 'root' })
export class DaySheetEmailAttachmentService extends Attachments {
  constructor() {
    super('Janitorial/DaySheetEmailAttachment', []);
  }
}
