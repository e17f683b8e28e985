import { Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';

export interface SentFollowUp {
  id: string;
}

/** The follow-ups that have gone out. Only the server writes them. */
@Injectable({ providedIn: 'root' })
export class FollowUpEmailHistoryService extends Resource<SentFollowUp> {
  constructor() {
    super('Janitorial/FollowUpEmailHistory', []);
  }

  readonly getEmailsByReportId = this.read<{ reportId: string }, SentFollowUp[]>('getEmailsByReportId');
}
