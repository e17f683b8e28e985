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
