import { Injectable } from '@angular/core';
import { Resource, type Id } from '@/common/Requests/resource';
import type { AttachmentRow, EmailInfo, Recipient, RecipientRow } from '@/domain/Email/sentEmail/sentEmail';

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
    super('Inspections/InspectionEmailRecipient', []);
  }

  /** Not below the table's own path. */
  readonly getRecipientsByEmailId = this.read<{ emailId: Id }, RecipientRow[]>(
    '/Janitorial/InspectionEmailRecipient/getRecipientsByEmailId',
  );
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
  /** "emailed" or "viewed". */
  historyType: string;
  historyDate: string;
}

/** One recipient of a review. Rows of one sending have the same `id`. */
export interface ReviewRecipient extends ReviewEmail, EmailInfo, Recipient {
  inspectionId: string;
  inspectionNumber: string;
  creator: string | null;
  // What the review showed.
  performanceGoalByArea: Flag;
  bestAndTargetedAreas: Flag;
  bestAndTargetedItems: Flag;
  scoreHistory: Flag;
  scoreHistoryCount: Flag;
  linkToInspection: Flag;
  notesAndImages: Flag;
}

type Flag = string | number | null;

/** A customer's reviews that were mailed or viewed. */
@Injectable({ providedIn: 'root' })
export class InspectionEmailHistoryService extends Resource<ReviewEmail> {
  constructor() {
    super('Janitorial/InspectionEmailHistory', ['id', 'emailId', 'historyType', 'historyDate']);
  }

  readonly getInspectionEmailHistory = this.read<{ customerId: string }, ReviewRecipient[]>(
    'getInspectionEmailHistory',
  );
  /** No screen calls it. */
  readonly verifyReviewDataMatch = this.read<object, unknown>('verifyReviewDataMatch');
}
