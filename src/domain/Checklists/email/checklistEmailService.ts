import { Injectable } from '@angular/core';
import { Resource, type Id } from '@/common/Requests/resource';
import type { ChecklistEmail } from './checklistEmailTables';

/** Starts the e-mail of a finished checklist, and shows those that were sent. */
@Injectable({ providedIn: 'root' })
export class ChecklistEmailService extends Resource<ChecklistEmail> {
  constructor() {
    super('Janitorial/ChecklistEmail', []);
  }

  readonly getEmailsByChecklistId = this.read<
    { userAccessId: string; checklistId: string },
    ChecklistEmail[]
  >('getEmailsByChecklistId');
  readonly getEmailCountForUser = this.read<{ userId: Id }, { count: number }>('getEmailCountForUser');
}
