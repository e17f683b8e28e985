import { Injectable } from '@angular/core';
import { Resource, type Id } from '@/common/Requests/resource';
import type { AttachmentRow, RecipientRow } from '@/domain/Email/sentEmail/sentEmail';

// The texts of inspection e-mails, and what the server records when it sends one.

/** The account's own texts, or the standard ones. "<br>" in a body marks a line break. */
export interface InspectionEmailPrefs {
  id: string;
  userId: string;
  /** Of a performance review. */
  emailSubject: string | null;
  emailBody: string | null;
  inspectionEmailSubject: string | null;
  inspectionEmailBody: string | null;
}

@Injectable({ providedIn: 'root' })
export class InspectionEmailPrefsService extends Resource<InspectionEmailPrefs> {
  constructor() {
    super('Janitorial/InspectionEmailPrefs', [
      'id',
      'userId',
      'emailSubject',
      'emailBody',
      'inspectionEmailSubject',
      'inspectionEmailBody',
    ]);
  }

  readonly getEmailPrefsByUser = this.read<{ userId: string }, InspectionEmailPrefs[]>('getEmailPrefsByUser');
  readonly getStandardEmail = this.read<void, InspectionEmailPrefs[]>('getStandardEmail');
}

@Injectable({ providedIn: 'root' })
export class InspectionEmailRecipientService extends Resource<RecipientRow> {
  constructor() {
    super('Janitorial/InspectionEmailRecipient', []);
  }

  readonly getRecipientsByEmailId = this.read<{ emailId: Id }, RecipientRow[]>('getRecipientsByEmailId');
}

@Injectable({ providedIn: 'root' })
export class InspectionEmailAttachmentService extends Resource<AttachmentRow> {
  constructor() {
    super('Janitorial/InspectionEmailAttachment', []);
  }

  /** By the entry of the inspection's time line, not by the e-mail. */
  readonly getAttachmentsByEmailHistoryId = this.read<{ emailHistoryId: Id }, AttachmentRow[]>(
    'getAttachmentsByEmailHistoryId',
  );
}

interface ReviewEmail {
  id: string;
  emailId: string;
  historyType: string;
  historyDate: string;
}

/** A customer's reviews that were mailed or viewed, a row for each recipient. */
@Injectable({ providedIn: 'root' })
export class InspectionEmailHistoryService extends Resource<ReviewEmail> {
  constructor() {
    super('Janitorial/InspectionEmailHistory', ['id', 'emailId', 'historyType', 'historyDate']);
  }

  readonly getInspectionEmailHistory = this.read<{ customerId: string }, ReviewEmail[]>(
    'getInspectionEmailHistory',
  );
  /** No screen calls it. */
  readonly verifyReviewDataMatch = this.read<object, unknown>('verifyReviewDataMatch');
}
