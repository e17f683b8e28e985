import { inject, Injectable } from '@angular/core';
import { dataOrThrow, resultOf, type LiveResult } from '@/common/Requests/saveResult';
import type { ChecklistArea, ChecklistTaskRow, ShownChecklist } from '@/domain/Checklists/checklist';
import { ChecklistAreaReader } from '@/domain/Checklists/checklistAreaReader';
import { ChecklistHelperService } from '@/domain/Checklists/checklistHelperService';
import {
  ChecklistAreasToChecklistService,
  ChecklistTasksToChecklistAreasService,
} from '@/domain/Checklists/checklistPartServices';
import { ChecklistService } from '@/domain/Checklists/checklistService';
import { FirstWrite } from '@/domain/Checklists/firstWrite';
import { tickedIds } from '../shownArea';
import type { Tick } from './areaTicks';
import { NoteWriter } from './noteWriter';

/** What was changed in an area of a blueprint that was opened from a ticket. */
export interface WorkOnBlueprint {
  checklist: ShownChecklist;
  ticketId: string;
  area: ChecklistArea;
  tasks: readonly ChecklistTaskRow[];
  isTicked: (task: ChecklistTaskRow) => boolean;
  /** Null deletes the note; without it, it stays. */
  notes?: string | null;
}

export interface ChecklistCopyArea {
  checklist: ShownChecklist;
  area: ChecklistArea;
}

/**
 * Saves the first work on a blueprint, all of it to the ticket's copy. It gives the copy only once everything is
 * saved, so after a failure the user is still on the blueprint, and another try goes on with the same copy.
 */
@Injectable({ providedIn: 'root' })
export class BlueprintWork {
  private readonly helper = inject(ChecklistHelperService);
  private readonly firstWrite = inject(FirstWrite);
  private readonly checklists = inject(ChecklistService);
  private readonly reader = inject(ChecklistAreaReader);
  private readonly areas = inject(ChecklistAreasToChecklistService);
  private readonly tasks = inject(ChecklistTasksToChecklistAreasService);
  private readonly notes = inject(NoteWriter);

  save(work: WorkOnBlueprint): Promise<LiveResult<ChecklistCopyArea>> {
    return resultOf(async () => {
      const copy = await this.firstWrite.run(work.ticketId, () => this.writeToCopy(work));
      // The cached list has the copy as it was made, without its ticks.
      this.checklists.getChecklistsByUser(this.checklists.asker()).catch(() => undefined);
      return copy;
    });
  }

  private async writeToCopy(work: WorkOnBlueprint): Promise<ChecklistCopyArea> {
    const { userId, userAccessId } = this.checklists.asker();
    const { checklist, checklistAreasToChecklist: area } =
      await this.helper.createChecklistAndAreaFromBlueprint(
        work.checklist,
        work.area,
        work.ticketId,
        userId,
        userAccessId,
      );
    const rows = await this.reader.readTasks(area.id);
    if (work.notes !== undefined) {
      const note = { id: area.id, notes: work.notes };
      const saved = await this.notes.save(note, area.notes, this.areas.liveOnly);
      if (saved.outcome === 'failed') throw saved.failure;
    }
    const saves = changedOnCopy(work, rows).map(({ id, isTicked }) =>
      this.tasks.liveOnly.save(id, { id, isDone: isTicked ? '1' : '0' }),
    );
    for (const save of await Promise.all(saves)) dataOrThrow(save);
    return { checklist, area };
  }
}

/** The copy's tasks whose ticks differ from those on the blueprint. An earlier try may have saved some of them. */
export function changedOnCopy(
  { tasks, isTicked }: Pick<WorkOnBlueprint, 'tasks' | 'isTicked'>,
  rows: readonly ChecklistTaskRow[],
): Tick[] {
  const ticked = tickedIds(rows);
  return rows.flatMap((row, at) => {
    // At the same place, unless the office has changed the blueprint meanwhile.
    const isSame = ({ checklistTaskId }: ChecklistTaskRow) => checklistTaskId === row.checklistTaskId;
    const task = tasks[at] && isSame(tasks[at]) ? tasks[at] : tasks.find(isSame);
    const wanted = !!task && isTicked(task);
    return wanted === ticked.has(row.id) ? [] : [{ id: row.id, isTicked: wanted }];
  });
}
