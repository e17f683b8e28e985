import { Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';

export interface Checklist {
  id: string;
  ticketId: string | null;
  isResults: string | null;
}

@Injectable({ providedIn: 'root' })
export class ChecklistService extends Resource<Checklist> {
  constructor() {
    super('Janitorial/Checklist', ['id', 'ticketId', 'isResults']);
  }

  readonly getChecklistsByUser = this.read<{ userId: string; userAccessId: string }, Checklist[]>(
    'getChecklistsByUser',
  );
  readonly setResultForActiveChecklistsInTicket = this.write<{ ticketId: string }>(
    'setResultForActiveChecklistsInTicket',
  );
}
