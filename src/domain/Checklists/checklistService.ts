import { Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';

export interface Checklist {
  id: string;
  ticketId: string | null;
  isResults: string | null;
}

/** How far a checklist in progress has come. */
export interface ChecklistProgress {
  completedTasks: string | number;
  numTasks: string | number;
}

@Injectable({ providedIn: 'root' })
export class ChecklistService extends Resource<Checklist> {
  constructor() {
    super('Janitorial/Checklist', ['id', 'ticketId', 'isResults']);
  }

  readonly getChecklistsByUser = this.read<{ userId: string; userAccessId: string }, Checklist[]>(
    'getChecklistsByUser',
  );
  /** The user's own, in progress on that ticket. */
  readonly getInUseChecklistInfoForTicket = this.read<
    { ticketId: string; userAccessId: string },
    ChecklistProgress[]
  >('getInUseChecklistInfoForTicket');
  readonly setResultForActiveChecklistsInTicket = this.write<{ ticketId: string }>(
    'setResultForActiveChecklistsInTicket',
  );
}
