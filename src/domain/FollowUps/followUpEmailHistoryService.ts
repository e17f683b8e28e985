import { Injectable } from '@angular/core';
import { Resource, type Id } from '@/common/Requests/resource';
import type { AttachmentRow, RecipientRow } from '@/domain/Email/sentEmail/sentEmail';
import { withoutNulls } from './withoutNulls';

/** A follow-up that has gone out. Only the server writes them. */
export interface SentFollowUp {
  id: string;
  userAccessId: string;
  /** "1": the server sent it by itself. */
  isAuto: string | number;
  /** UTC. */
  emailDate: string;
  emailSubject: string;
  emailMessage: string;
  bidName: string;
  buildingName: string;
  buildingLabel: string;
  /** Empty when the bid is gone. */
  reportId: string | null;
  followUpType: string;
  /** The archive number of the logo that it showed; null without one. */
  logoNum: Id | null;
  photoNum: Id | null;
  /** Only in lists: "Sent", "Delivered", "Opened" or "Returned". */
  statusType?: string;
}

/** The server's own names of columns, which is all that it takes. */
export interface SentFollowUpFilters {
  'FUER.statusType'?: readonly string[];
  'FUEH.followUpType'?: readonly string[];
  searchBar?: string;
}

interface SentQuery {
  userAccessId: string;
  /** Row numbers from 1 on, both included. */
  start: number;
  end: number;
  filterParams: SentFollowUpFilters;
  sortParams: { column: 'FUER.statusDate'; order: 'ASC' | 'DESC' };
}

@Injectable({ providedIn: 'root' })
export class FollowUpEmailHistoryService extends Resource<SentFollowUp> {
  constructor() {
    super('Janitorial/FollowUpEmailHistory', [
      'id',
      'userAccessId',
      'isAuto',
      'emailDate',
      'emailSubject',
      'emailMessage',
      'bidName',
      'buildingName',
      'buildingLabel',
      'reportId',
      'followUpType',
      'logoNum',
      'photoNum',
    ]);
  }

  readonly getEmailsByReportId = this.read<{ reportId: string }, SentFollowUp[]>('getEmailsByReportId');
  readonly getFollowUpEmailHistory = this.read<{ id: Id }, SentFollowUp>('getFollowUpEmailHistory');
  readonly getEmailHistoryDataByUAID = this.read<SentQuery, SentFollowUp[]>('getEmailHistoryDataByUAID');

  // Offered by the server; no screen asks for them.
  readonly getEmailHistoryByUserAccessId = this.read<object, unknown>('getEmailHistoryByUserAccessId');
  readonly getEmailsByUserAccessIdAndReportId = this.read<object, unknown>(
    'getEmailsByUserAccessIdAndReportId',
  );

  override createFrom(sent: Partial<SentFollowUp>): Partial<SentFollowUp> {
    return super.createFrom(withoutNulls(sent));
  }
}

@Injectable({ providedIn: 'root' })
export class FollowUpEmailRecipientService extends Resource<{ id: string }> {
  constructor() {
    super('Janitorial/FollowUpEmailRecipient', ['id']);
  }

  readonly getFollowUpRecipientsByHistoryId = this.read<{ emailHistoryId: Id }, RecipientRow[]>(
    'getFollowUpRecipientsByHistoryId',
  );
}

@Injectable({ providedIn: 'root' })
export class FollowUpEmailHistoryAttachmentService extends Resource<{ id: string }> {
  constructor() {
    super('Janitorial/FollowUpEmailHistoryAttachment', ['id']);
  }

  readonly getFollowUpAttachmentsByHistoryId = this.read<{ emailHistoryId: Id }, AttachmentRow[]>(
    'getFollowUpAttachmentsByHistoryId',
  );
}
