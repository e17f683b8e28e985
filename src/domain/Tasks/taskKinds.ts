/*
 * Puts tickets and inspections behind one set of methods, so that a caller picks the type once and
 * needs no branches after that. Both kinds are built together with `TaskKinds`, and their methods
 * keep using the services injected then. A ticket is first looked up in its store, because it may
 * have a row on the phone that must be read or changed instead of the server's. An inspection goes
 * by its id straight to its service. Saving a status adds no history entry here, so a caller that
 * wants both makes both calls.
 */
import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import type { LiveAction } from '@/common/Requests/resource';
import { dataOrThrow, type SaveResult } from '@/common/Requests/saveResult';
import { BrowserService } from '@/common/Utils/browserService';
import { NetworkService } from '@/common/Utils/networkService';
import { entryTypeOf, type InspectionEntry } from '@/domain/Inspections/inspectionEntry';
import { InspectionService } from '@/domain/Inspections/inspectionService';
import { InspectionHistoryStore } from '@/domain/Inspections/offline/inspectionHistoryStore';
import { InspectionTemplateService } from '@/domain/Inspections/inspectionTemplateService';
import { TicketHistoryStore } from '@/domain/Tickets/offline/ticketHistoryStore';
import { TicketStore } from '@/domain/Tickets/offline/ticketStore';
import type { Ticket } from '@/domain/Tickets/ticket';
import { getType, type ShownTicketHistory } from '@/domain/Tickets/ticketHistory';
import { TicketService } from '@/domain/Tickets/ticketService';
import { TicketTemplateService } from '@/domain/Tickets/ticketTemplateService';
import type {
  ChangedItem,
  SavedSchedule,
  ScheduleInfo,
  TaskRef,
  TaskStatus,
  TaskType,
  TemplateStart,
  TemplateType,
} from './task';

/**
 * Looked up by task type, so that `addStatusEntry` returns the entry shape of its own kind.
 */
export interface ShownEntry {
  Ticket: ShownTicketHistory;
  Inspection: InspectionEntry;
}

/** What differs between tickets and inspections for their status and schedule dialogs and the scheduler. */
export interface TaskKind<Type extends TaskType> {
  records: TicketService | InspectionService;
  templates: { updateTemplateByItem: LiveAction<ChangedItem, TemplateStart> };
  hasChecklists: boolean;
  /** Undefined for a task that is gone. */
  readSchedule(task: TaskRef): Promise<ScheduleInfo | undefined>;
  saveSchedule(task: TaskRef, changes: Partial<SavedSchedule>): Promise<SaveResult>;
  readStatus(id: string): Promise<TaskStatus | undefined>;
  /**
   * The outcome `queued` is no failure: the change waits on the phone until it can be sent.
   */
  saveStatus(id: string, status: TaskStatus, statusDate: string | null): Promise<SaveResult>;
  /** Records a change made now, on the phone when there is no signal. Throws when that fails. */
  addStatusEntry(id: string, status: TaskStatus): Promise<ShownEntry[Type]>;
}

@Injectable({ providedIn: 'root' })
export class TaskKinds {
  /**
   * Built in a field initialiser because `inject` works only while Angular is constructing the
   * service. Called later from a method, the two functions would throw.
   */
  private readonly kinds: { [Type in TaskType]: TaskKind<Type> } = {
    Ticket: ticketKind(),
    Inspection: inspectionKind(),
  };

  of<Type extends TaskType>(type: Type): TaskKind<Type> {
    return this.kinds[type];
  }

  /**
   * Whatever isn't `'ticket'` counts as an inspection, so a third template type would end up there
   * without a compile error.
   */
  ofTemplate(type: TemplateType): TaskKind<TaskType> {
    return this.of(type === 'ticket' ? 'Ticket' : 'Inspection');
  }
}

function ticketKind(): TaskKind<'Ticket'> {
  const records = inject(TicketService);
  const store = inject(TicketStore);
  const history = inject(TicketHistoryStore);
  const network = inject(NetworkService);
  const browser = inject(BrowserService);
  const user = inject(SignedInUser);
  // A row that waits on the phone takes the change, or its upload would undo it.
  const save = async (task: TaskRef, changes: Partial<Ticket>): Promise<SaveResult> => {
    const { id = '', localId } = await store.locate(task);
    // Without a `localId` the store isn't loaded at all, and the change goes to the service under
    // the ticket's id.
    const waiting = localId && (await store.load(task));
    if (!waiting) return records.save(id, { id, ...changes });
    const result = await store.save(waiting, changes);
    // A row can be saved and still be only on the phone, which its remaining `localId` shows.
    // Saved data with `localId` 7 is reported as `queued`; without one, the store's result is
    // passed on as it is, and so is a failure.
    return result.outcome === 'saved' && result.data.localId ? { outcome: 'queued' } : result;
  };
  return {
    records,
    templates: inject(TicketTemplateService),
    hasChecklists: true,
    async readSchedule(task) {
      const { id, localId } = await store.locate(task);
      // The server is asked only about a ticket that has an id, has no row on the phone and is
      // read outside offline mode. A ticket located as just `localId` 3 is read from the store
      // even with a signal.
      if (id && !localId && !network.isOfflineApp()) {
        // Only to refresh the offline cache, which would show an older schedule than the screen.
        if (browser.isMobileApp()) store.load({ id }).catch(() => undefined);
        // An empty list gives undefined here, which tells the caller that the ticket is gone.
        return (await records.getScheduleInfo({ id, userAccessId: user.userAccessId })).at(0);
      }
      // A stored ticket names its template `ticketTemplateId`, so the id is copied to the name
      // that `ScheduleInfo` uses.
      const ticket = await store.load(task);
      return ticket ? { ...ticket, templateId: ticket.ticketTemplateId } : undefined;
    },
    saveSchedule: save,
    readStatus: async (id) => (await store.load({ id }))?.status,
    saveStatus: (id, status, statusDate) => save({ id }, { status, statusDate }),
    // A failed result becomes an exception here, so the caller gets either the entry or a rejected
    // promise.
    addStatusEntry: async (id, status) =>
      dataOrThrow(await history.add({ id }, { type: getType(status), scheduledDate: null })),
  };
}

function inspectionKind(): TaskKind<'Inspection'> {
  const records = inject(InspectionService);
  const history = inject(InspectionHistoryStore);
  const network = inject(NetworkService);
  const user = inject(SignedInUser);
  return {
    records,
    templates: inject(InspectionTemplateService),
    hasChecklists: false,
    async readSchedule({ id = '' }) {
      if (!network.isOfflineApp())
        return (await records.getScheduleInfo({ id, userAccessId: user.userAccessId })).at(0);
      // Offline, the whole record stands in for the schedule, with its template id copied to the
      // common name.
      const inspection = await records.getInspectionById(records.keyOf(id));
      return inspection ? { ...inspection, templateId: inspection.inspectionTemplateId } : undefined;
    },
    saveSchedule: ({ id = '' }, changes) => records.save(id, { id, ...changes }),
    readStatus: async (id) => (await records.getInspectionById(records.keyOf(id)))?.inspectionStatus,
    // The parameter has the name of the record's field, since inspections keep their status in
    // `inspectionStatus` where tickets use `status`.
    saveStatus: (id, inspectionStatus, statusDate) => records.save(id, { id, inspectionStatus, statusDate }),
    addStatusEntry: async (id, status) =>
      dataOrThrow(await history.add(id, { historyType: entryTypeOf(status) })),
  };
}
