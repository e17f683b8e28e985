import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import type { LiveAction } from '@/common/Requests/resource';
import type { SaveResult } from '@/common/Requests/saveResult';
import type { InspectionHistory } from '@/domain/Inspections/inspection';
import { InspectionHistoryService } from '@/domain/Inspections/inspectionHistoryService';
import { InspectionService } from '@/domain/Inspections/inspectionService';
import { InspectionTemplateService } from '@/domain/Inspections/inspectionTemplateService';
import {
  asShownEntry,
  getType,
  newHistoryEntry,
  type ShownTicketHistory,
} from '@/domain/Tickets/ticketHistory';
import { TicketHistoryService } from '@/domain/Tickets/ticketHistoryService';
import { TicketOfflineDBService } from '@/domain/Tickets/ticketOfflineDBService';
import { TicketService } from '@/domain/Tickets/ticketService';
import { TicketTemplateService } from '@/domain/Tickets/ticketTemplateService';
import type { ChangedItem, TaskStatus, TaskType, TemplateStart, TemplateType } from './task';

export interface ShownEntry {
  Ticket: ShownTicketHistory;
  Inspection: InspectionHistory;
}

/** What differs between tickets and inspections for their status and schedule dialogs and the scheduler. */
export interface TaskKind<Type extends TaskType> {
  records: TicketService | InspectionService;
  templates: { updateTemplateByItem: LiveAction<ChangedItem, TemplateStart> };
  hasChecklists: boolean;
  saveStatus(id: string, status: TaskStatus, statusDate: string | null): Promise<SaveResult>;
  /** The history entry for a change made now. */
  newStatusEntry(
    id: string,
    status: TaskStatus,
  ): { shown: ShownEntry[Type]; save(): Promise<SaveResult>; keepOffline(): Promise<SaveResult> };
}

@Injectable({ providedIn: 'root' })
export class TaskKinds {
  private readonly kinds: { [Type in TaskType]: TaskKind<Type> } = {
    Ticket: ticketKind(),
    Inspection: inspectionKind(),
  };

  of<Type extends TaskType>(type: Type): TaskKind<Type> {
    return this.kinds[type];
  }

  ofTemplate(type: TemplateType): TaskKind<TaskType> {
    return this.of(type === 'ticket' ? 'Ticket' : 'Inspection');
  }
}

function ticketKind(): TaskKind<'Ticket'> {
  const [records, history, store, user] = [
    inject(TicketService),
    inject(TicketHistoryService),
    inject(TicketOfflineDBService),
    inject(SignedInUser),
  ];
  return {
    records,
    templates: inject(TicketTemplateService),
    hasChecklists: true,
    saveStatus: (id, status, statusDate) => records.save(id, { id, status, statusDate }),
    newStatusEntry(id, status) {
      const entry = newHistoryEntry({ id }, user.record, { type: getType(status), scheduledDate: null });
      return {
        shown: asShownEntry(entry, user.record),
        save: () => history.create(entry),
        keepOffline: () => store.saveHistory(entry).then(() => ({ outcome: 'queued' })),
      };
    },
  };
}

function inspectionKind(): TaskKind<'Inspection'> {
  const [records, history, user] = [
    inject(InspectionService),
    inject(InspectionHistoryService),
    inject(SignedInUser),
  ];
  return {
    records,
    templates: inject(InspectionTemplateService),
    hasChecklists: false,
    saveStatus: (id, inspectionStatus, statusDate) => records.save(id, { id, inspectionStatus, statusDate }),
    newStatusEntry(inspectionId, status) {
      const { userid: userId, userAccessId, firstName, lastName } = user.record;
      const shown = {
        inspectionId,
        userId,
        userAccessId,
        historyType: getType(status),
        comment: null,
        date: new Date(),
        scheduledDate: null,
        creator: `${firstName} ${lastName}`,
      };
      // Offline it waits in the request queue, behind the status.
      const save = () => history.create(shown);
      return { shown, save, keepOffline: save };
    },
  };
}
