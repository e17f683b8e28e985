/*
 * Turns edits of worktypes and tasks into server requests whose shape depends on the trade and on
 * whether the place is a building or an area. The columns of the place name the tables, the action
 * that adds a worktype and the members that a body takes; bodyAt fills those members from the
 * place and from the ids passed along. The methods keep no state between calls and hand back the
 * promise of the request they made.
 */
import { inject, Injectable } from '@angular/core';
import { together, type LiveResult, type SaveResult } from '@/common/Requests/saveResult';
import { worktypesOf } from '@/wiring/tradeTable';
import { AreaTaskService } from '../Areas/areaTaskService';
import { WorktypeService } from '../Areas/worktypeService';
import type { BidWorktype, BidWorktypeTask } from '../Records/bidWork';
import type { Fields } from '../Records/wire';
import { DisinfectReportService } from '../Trades/disinfectReportService';
import { WindowReportService } from '../Trades/windowReportService';
import { bidWorktypeIdOf } from './workChanges';
import { bodyAt, columnsAt, type WorkPlace } from './workPlace';

const taskTableAt = (place: WorkPlace) => ({ db: place.trade.bidDB, table: columnsAt(place).taskTable });
const worktypeTableAt = (place: WorkPlace) => ({
  db: place.trade.bidDB,
  table: columnsAt(place).worktypeTable,
});

export type WorkChanges = Partial<Pick<BidWorktype, 'description' | 'report_frequency_id'>>;

/** Adds, changes and deletes the worktypes and tasks of a building or an area, in any trade that has them. */
@Injectable({ providedIn: 'root' })
export class WorkWrites {
  private readonly service = inject(WorktypeService);
  private readonly tasks = inject(AreaTaskService);
  private readonly disinfect = inject(DisinfectReportService);

  /**
   * The fields above must be set first, because initializers run in order. The actions are held as
   * plain values and later called without their service, so they can't rely on `this`.
   */
  private readonly adds = {
    toBuilding: this.service.addWorktypesToBuilding,
    toDisinfectedBuilding: this.disinfect.insertWorktypeTotalBuilding,
    toWindow: inject(WindowReportService).insertWorktype,
    toArea: this.service.insertWorktype,
  };

  addWorktype(place: WorkPlace, worktype: string, frequency?: string): Promise<SaveResult> {
    const { action, fixed, by } = columnsAt(place).add;
    const send = this.adds[action] as (body: Fields) => Promise<SaveResult>;
    const choices = [{ id: worktype, frequency_id: frequency }];
    // What `by` names is sent and the rest is dropped, so a request takes either the single ids or
    // the list. Without a frequency, bodyAt leaves that member out.
    return send({ ...fixed, ...bodyAt(place, by, { worktype, frequency, choices }) });
  }

  /**
   * Takes what has changed: its description, which holds for the whole bid, and its frequency in this place. An emptied
   * one stays as it was.
   */
  saveWorktype(
    place: WorkPlace,
    worktype: BidWorktype,
    { description = '', report_frequency_id: frequency_id }: WorkChanges,
  ): Promise<SaveResult> {
    // Trimming just decides whether there is a name: " Wax " is sent with its spaces, "  " is not
    // sent.
    const writes = description.trim()
      ? [this.service.setWorktypeDescription(place.trade, bidWorktypeIdOf(worktype), description)]
      : [];
    // A frequency is changed, not added: the trade must have `floor` and the worktype a frequency
    // already. It goes by the id of the worktype in this place, the description by its id in the
    // bid.
    if (frequency_id && worktypesOf(place.trade).floor && worktype.frequency_id) {
      writes.push(this.tasks.updateFrequency({ ...worktypeTableAt(place), frequency_id, id: worktype.id }));
    }
    // Neither write waits for the other, so one can be saved while the other fails. The list is
    // empty if nothing was to be sent.
    return together(writes);
  }

  deleteWorktype(place: WorkPlace, worktype: BidWorktype): Promise<SaveResult> {
    // Both ids are offered, and `deleteBy` picks which go and under what names.
    const ids = bodyAt(place, columnsAt(place).deleteBy, {
      work: worktype.id,
      bidWorktype: bidWorktypeIdOf(worktype),
    });
    return this.service.deleteWorktypeForBuilding({ ...worktypeTableAt(place), ...ids });
  }

  /** One of the tasks that can be added: the catalogue's, or with a negative id the user's own. */
  addTask(place: WorkPlace, worktype: BidWorktype, { id }: BidWorktypeTask): Promise<SaveResult> {
    const { catalogue, saved } = columnsAt(place).taskBy;
    const head = { ...taskTableAt(place), userAccessId: place.owner };
    // The sign tells the two kinds of task apart and is not part of the id: "-12" sends task "12"
    // through insertPreferenceCustomTask, "12" sends the same number through insertTask.
    const ids = { work: worktype.id, task: String(Math.abs(Number(id))) };
    return Number(id) < 0
      ? this.tasks.insertPreferenceCustomTask({ ...head, ...bodyAt(place, saved, ids) })
      : this.tasks.insertTask({ ...head, ...bodyAt(place, catalogue, ids) });
  }

  /** `savedId` is the task's id in the user's settings, if it is kept there too. */
  addWrittenTask(
    place: WorkPlace,
    worktype: BidWorktype,
    description: string,
    savedId?: string,
  ): Promise<SaveResult> {
    // Without a `savedId` the body has no member for it, as bodyAt drops undefined values.
    const ids = bodyAt(place, columnsAt(place).taskBy.written, { work: worktype.id, task: savedId });
    return this.tasks.insertCustomTask({ ...taskTableAt(place), description, ...ids });
  }

  /** Gives the task's id there. */
  saveTaskInSettings(
    place: WorkPlace,
    worktype: BidWorktype,
    description: string,
  ): Promise<LiveResult<string>> {
    const { trade, user, isResidential } = place;
    // The first of these that is not null or undefined counts, so the worktype's own id is used
    // when it names no other.
    const worktypeId = worktype.worktypeId ?? worktype.worktype_id ?? worktype.id;
    return worktypesOf(trade).savesTasksByType
      ? this.disinfect.insertTaskFromBid({ worktypeId, userAccessId: user, description, isResidential })
      : this.tasks.addPreferenceWorktypeTask({
          db: trade.bidDB,
          worktype_id: worktypeId,
          userAccess_id: user,
          taskData: { description, useCustom: 1, show: 0 },
        });
  }

  saveTask(place: WorkPlace, id: string, description: string): Promise<SaveResult> {
    // Tasks of an area have an action of their own, but both actions take the same body.
    const send =
      place.view === 'area' ? this.tasks.updateAreaTaskDescription : this.tasks.updateTaskDescription;
    return send({ ...taskTableAt(place), description, id });
  }

  deleteTask(place: WorkPlace, id: string): Promise<SaveResult> {
    return this.tasks.deleteTask({ ...taskTableAt(place), id });
  }
}
