/*
 * Writes notes, ticks tasks and adds photos on the checklist of the task's desk. Each task first
 * reads the checklist and picks one of its areas, and ends quietly if there is none. Notes go
 * through `write`, while a tick is entered in the journal as a choice.
 */
import { TestBed } from '@angular/core/testing';
import { ChecklistAreaReader } from '@/domain/Checklists/checklistAreaReader';
import {
  ChecklistAreasToChecklistService,
  ChecklistTasksToChecklistAreasService,
} from '@/domain/Checklists/checklistPartServices';
import { ChecklistOfflineDBService } from '@/domain/Checklists/offline/checklistOfflineDBService';
import { outcomeOf, read, takePhoto, write, type Task } from './task';

const load = ({ desk }: Task) => TestBed.inject(ChecklistAreaReader).read(desk.checklistId);

async function areaOf(task: Task) {
  const parts = await read(task, load(task));
  return parts?.length ? task.pick(parts) : undefined;
}

export async function noteOnArea(task: Task): Promise<void> {
  const { area } = (await areaOf(task)) ?? {};
  if (!area) return;
  const { id, notes } = area;
  await write(task, {
    place: ['Janitorial_ChecklistAreasToChecklist', 'notes'],
    run: () => TestBed.inject(ChecklistAreasToChecklistService).save(id, { id, notes: task.text }),
    show: () => load(task),
    replaced: { id, text: notes },
  });
}

export async function tickTask(task: Task): Promise<void> {
  const { area, tasks = [] } = (await areaOf(task)) ?? {};
  if (!area || !tasks.length) return;
  const { id, isDone } = task.pick(tasks);
  // '0', '' and null all count as not done, so they become '1', and '1' becomes '0'.
  const ticked = Number(isDone) ? '0' : '1';
  const save = TestBed.inject(ChecklistTasksToChecklistAreasService).save(id, { id, isDone: ticked });
  const outcome = outcomeOf(await task.phone.until(save));
  const place = ['Janitorial_ChecklistTasksToChecklistAreas', 'isDone'] as const;
  // A tick is no unique text that could be searched for later, so the journal gets the row with
  // its old and new value.
  task.journal.chose({ place, id, value: String(Number(isDone)) }, ticked, outcome);
  // `tasks` was read before the save and still has the old tick. With '1', '0', '0' and the second
  // one ticked, this gives true, true, false. `Number` is needed because the text '0' alone would
  // be truthy.
  const counted = tasks.map((each) => ({ isDone: !!Number(each.id === id ? ticked : each.isDone) }));
  const store = TestBed.inject(ChecklistOfflineDBService);
  await task.phone.until(store.updateCachedTasks(counted, area.id, task.desk.checklistId));
}

export async function photographArea(task: Task): Promise<void> {
  const { area } = (await areaOf(task)) ?? {};
  if (area) await takePhoto(task, 'Checklists', area);
}
