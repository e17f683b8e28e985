import { Injectable } from '@angular/core';
import { Resource, type Id } from '@/common/Requests/resource';
import type { AttachmentRow, RecipientRow } from '@/domain/Email/sentEmail/sentEmail';

// What the server records when it mails a checklist.

/** A sent e-mail in the list on its checklist. */
export interface ChecklistEmail {
  id: string;
  checklistId: string;
  userAccessId: string;
  statusDateTZ: string | null;
  statusType: string | null;
  /** The sender. */
  firstName: string | null;
  lastName: string | null;
}

/** The same e-mail as its dialog shows it. */
export interface OpenedChecklistEmail {
  id: string;
  checklistName: string | null;
  /** Empty for the customer's own building. */
  buildingName: string | null;
  customerName: string | null;
  emailSubject: string | null;
  emailMessage: string | null;
}

/** Apart from the service with its dialogs, which the sync does without. */
@Injectable({ providedIn: 'root' })
export class ChecklistEmailTable extends Resource<ChecklistEmail> {
  constructor() {
    super('Janitorial/ChecklistEmail', []);
  }

  readonly getEmailsByChecklistId = this.read<
    { userAccessId: string; checklistId: string },
    ChecklistEmail[]
  >('getEmailsByChecklistId');
  readonly getEmailById = this.read<{ userAccessId: string; id: string }, OpenedChecklistEmail[]>(
    'getEmailById',
  );
  readonly getEmailCountForUser = this.read<{ userId: Id }, { count: number }>('getEmailCountForUser');
}

@Injectable({ providedIn: 'root' })
export class ChecklistEmailRecipientService extends Resource<RecipientRow> {
  constructor() {
    super('Janitorial/ChecklistEmailRecipient', []);
  }

  readonly getRecipientsByEmailId = this.read<{ emailId: Id }, RecipientRow[]>('getRecipientsByEmailId');
}

@Injectable({ providedIn: 'root' })
export class ChecklistEmailAttachmentService extends Resource<AttachmentRow> {
  constructor() {
    super('Janitorial/ChecklistEmailAttachment', []);
  }

  readonly getAttachmentsByEmailId = this.read<{ emailId: Id }, AttachmentRow[]>('getAttachmentsByEmailId');
}
