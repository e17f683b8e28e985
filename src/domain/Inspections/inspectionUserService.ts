import { Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';

export interface InspectionUserPrefs {
  id: string;
  scoreGoal: string | null;
  useAutoTicketCreation: string | null;
  /** "1" for the standard text of an inspection's e-mail in place of the user's own. */
  useStandardInspEmail?: string | null;
}

/** How the account inspects. It may keep no preferences at all. */
@Injectable({ providedIn: 'root' })
export class InspectionUserService extends Resource<InspectionUserPrefs> {
  constructor() {
    super('Janitorial/InspectionUserPrefs', ['id', 'scoreGoal', 'useAutoTicketCreation']);
  }

  readonly InspectionUserPrefs = this.read<{ userId: string }, InspectionUserPrefs[]>(
    'getInspectionPrefsByUser',
  );
}
