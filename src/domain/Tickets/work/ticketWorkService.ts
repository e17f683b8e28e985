/*
 * Reads the work lines of a ticket as a tree, and deletes or copies them, in the database of the
 * trade concerned. A read goes level by level: the ids of one level are the body of the next
 * request, and `joinRows` then hangs the children on their parents. Janitorial and Moving areas
 * hold tasks directly, while for other trades work types stand in between. All calls get their URL
 * from `callOf`.
 */
import { inject, Injectable } from '@angular/core';
import { joinRows } from '@/common/Lists/joinRows';
import { toBody } from '@/common/Requests/requestBody';
import type { SaveResult } from '@/common/Requests/saveResult';
import { ServerClient, type ServerCall } from '@/common/Requests/serverClient';
import { adds } from '@/common/Requests/subject';
import { api } from '@/wiring/settings';
import {
  idsOf,
  toWorkArea,
  type AreaRow,
  type JanitorialTask,
  type Task,
  type WorkArea,
  type Worktype,
  type WorktypeRow,
} from './workLines';

const worktypeOrder = [
  { sortColumn: 'WorkTicket_Worktype__printorder' },
  { sortColumn: 'WorkTicket_Worktype__worktype_id' },
];

/**
 * The work lines of a ticket, which each trade keeps in a database of its own: `db` is what `moduleOf` gives.
 * Every level is read with one request for all its parents.
 */
@Injectable({ providedIn: 'root' })
export class TicketWorkService {
  private readonly server = inject(ServerClient);

  /** With their tasks, or their work types with theirs. */
  async getTicketAreas(ticketId: string, db: string): Promise<WorkArea[]> {
    const areas = (await this.getAreasByTicketId(ticketId, db)).map((row) => toWorkArea(row, db));
    // The ids go out in numeric order, so '10' and '9' are sent as 9, 10. `areas` itself keeps the
    // server's order for the result.
    const areaIds = idsOf(areas);
    if (db === 'Janitorial') {
      const tasks = await this.read<JanitorialTask>(db, 'TasksToAreaTaskList/getTasksForAreas', { areaIds });
      return joinRows(areas, 'janitorialTasks', tasks, 'areastotasklist_id');
    }
    if (db === 'Moving') {
      const tasks = await this.read<Task>(db, 'WorkTicket_Layout_Task/getTasksForLayouts', { areaIds });
      return joinRows(areas, 'tasks', tasks, 'workticket_layout_id');
    }
    return joinRows(
      areas,
      'worktypes',
      await this.getTicketWorktypesForAreaIds(areaIds, db),
      'workticket_area_id',
    );
  }

  /** Of a job without areas. */
  async getTicketWorktypesForTicketId(ticketId: string, db: string): Promise<Worktype[]> {
    // `isTemplate` 0 keeps out the lines of a template that has the same id as the ticket.
    const worktypes = await this.read<WorktypeRow>(db, 'WorkTicket_Worktype/viewList', {
      filterParams: { workticket_id: ticketId, isTemplate: 0, display: 'page' },
      sortParams: worktypeOrder,
    });
    // `db` is sent in the body as well as in the path.
    const body = { db, worktypeIds: idsOf(worktypes) };
    const tasks = await this.read<Task>(db, 'WorkTicket_Worktype_Task/getTasksForWorktypes', body);
    return joinRows(worktypes, 'tasks', tasks, 'workticket_worktype_id');
  }

  /** Those of a template have `isTemplate` 1, and its id as `ticketId`. */
  deleteAreasAndTasks(
    db: string,
    model: string,
    owner: { ticketId: string; isTemplate: 0 | 1 },
  ): Promise<SaveResult> {
    const call = callOf(db, `${model}/deleteAreasAndTasks`, owner);
    return this.server.write({ ...call, subject: ['ticketId', 'isTemplate'] });
  }

  getTemplateAreaIds(database: string, model: string, args: object): Promise<string[]> {
    // `database` and `model` come after the spread, so they win over the same keys in `args` and
    // match the URL.
    return this.read(database, `${model}/getTemplateAreaIds`, { ...args, database, model });
  }

  copyAreasAndTasks(db: string, model: string, args: object): Promise<SaveResult> {
    return this.server.write({ ...callOf(db, `${model}/copyAreasAndTasks`, args), subject: adds });
  }

  copyAllAreasAndTasks(db: string, model: string, args: object): Promise<SaveResult> {
    return this.server.write({ ...callOf(db, `${model}/copyAllAreasAndTasks`, args), subject: adds });
  }

  private getAreasByTicketId(id: string, db: string): Promise<AreaRow[]> {
    // Janitorial has its own table for areas and calls the ticket's id `taskListId`.
    if (db === 'Janitorial')
      return this.read(db, 'AreasToTaskList/getByTaskListId', { taskListId: id, isTemplate: 0 });
    const model = db === 'Moving' ? 'WorkTicket_Layout' : 'WorkTicket_Area';
    const call = callOf(db, `${model}/getAreasByWorkTicketId`, { id, isTemplate: 0 });
    // The id goes into the query as well as the body: '?id=5' beside `{"id":"5","isTemplate":0}`.
    return this.server.read({ ...call, query: `id=${encodeURIComponent(id)}` });
  }

  private async getTicketWorktypesForAreaIds(areaIds: string[], db: string): Promise<Worktype[]> {
    const worktypes = await this.read<WorktypeRow>(db, 'WorkTicket_Area_Worktype/getWorktypesByAreas', {
      areaIds,
    });
    const body = { db, worktypeIds: idsOf(worktypes) };
    const tasks = await this.read<Task>(
      db,
      'WorkTicket_Area_Worktype_Task/getTasksForWorktypesForAreas',
      body,
    );
    // A work type without tasks gets an empty list, not a missing one.
    return joinRows(worktypes, 'tasks', tasks, 'workticket_area_worktype_id');
  }

  /**
   * `Row` is only the caller's claim about the answer; nothing here checks it.
   */
  private read<Row>(db: string, path: string, body: object): Promise<Row[]> {
    return this.server.read(callOf(db, path, body));
  }
}

/** `db` comes from a record, so it must not be able to name another path. */
function callOf(db: string, path: string, body: object): ServerCall {
  // Encoding keeps `db` to one segment: 'Move In/Out' would become 'Move%20In%2FOut'. `path` is
  // left as it is, because its slash separates the model from the method.
  return { method: 'POST', url: `${api}/${encodeURIComponent(db)}/${path}`, body: toBody(body) };
}
