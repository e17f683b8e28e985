/*
 * Random changes of frequency and difficulty in a janitorial bid, where the user picks from fixed
 * values instead of typing a text. The current choices are read first, because the journal needs
 * to know which records a write touches. `choose` then waits for the write and notes its outcome
 * for these records. One write can change many of them, such as all rooms of an area.
 */
import { TestBed } from '@angular/core/testing';
import { together, type SaveResult } from '@/common/Requests/saveResult';
import { AreaTaskService } from '@/domain/Bids/Areas/areaTaskService';
import { areaTableOf, BidAreas } from '@/domain/Bids/Areas/bidAreas';
import type { Density } from '@/domain/Bids/Records/bidArea';
import { moduleLookupConst } from '@/wiring/tradeTable';
import type { Choice } from '../journal';
import { difficultyOf, frequenciesOf, roomsOf } from './areaOptions';
import { outcomeOf, read, type Task } from './task';

const { janitorial } = moduleLookupConst;
const reportId = '501';
const densities: Density[] = ['light', 'average', 'heavy'];

/**
 * The write is already running when it is passed in. Its single outcome goes to every choice, also
 * when it is 'killed' or 'failed'.
 */
async function choose(task: Task, choices: Choice[], next: string, write: Promise<SaveResult>) {
  const outcome = outcomeOf(await task.phone.until(write));
  for (const choice of choices) task.journal.chose(choice, next, outcome);
  return outcome;
}

/** Its tasks follow it, also those that had a frequency of their own. */
export async function setAreaFrequency(task: Task): Promise<void> {
  const id = task.desk.areaId;
  const tasks = await read(task, frequenciesOf(id));
  // Only an unreadable list ends the task. With an empty one the area itself still gets its
  // frequency.
  if (!tasks) return;
  const service = TestBed.inject(AreaTaskService);
  const frequencyid = task.pick(['1', '2', '3']);
  const writes = together([
    service.resetUserFreq({ table: 'Users_taskstoarea', user_areaid: id }),
    service.resetUserFreq({ table: 'Users_taskstoitems', userAreaId: id }),
    service.updateFrequency({ ...areaTableOf(janitorial), id, frequencyid, reportId }),
  ]);
  // The tasks are noted with '0', not with the new frequency: that value goes to the area alone,
  // in the entry below, with the same outcome.
  const outcome = await choose(task, tasks, '0', writes);
  const ofArea = { place: ['Janitorial_Users_areaBuilding', 'frequencyId'], id, value: '5' } as const;
  task.journal.chose(ofArea, frequencyid, outcome);
}

export async function setTaskFrequency(task: Task): Promise<void> {
  const tasks = await read(task, frequenciesOf(task.desk.areaId));
  if (!tasks?.length) return;
  const chosen = task.pick(tasks);
  // Leaves out the present value, so that the pick is a real change: from '10' only '4' and '11'
  // remain.
  const userfrequencyid = task.pick(['4', '10', '11'].filter((id) => id !== chosen.value));
  const row = { db: 'Janitorial', table: 'Users_taskstoarea', id: chosen.id, reportId };
  const write = TestBed.inject(AreaTaskService).updateFrequency({ ...row, userfrequencyid });
  await choose(task, [chosen], userfrequencyid, write);
}

/** For all of its rooms. */
export async function setAreaDifficulty(task: Task): Promise<void> {
  const areaid = task.desk.areaId;
  const rooms = await read(task, roomsOf(areaid));
  if (!rooms) return;
  const density = task.pick(densities);
  const write = TestBed.inject(AreaTaskService).updateAreaDifficulty({ density, areaid });
  // With no rooms the write still runs, but the journal gets no entry.
  await choose(task, rooms.map(difficultyOf), density, write);
}

export async function setRoomDifficulty(task: Task): Promise<void> {
  const { areaId } = task.desk;
  const rooms = await read(task, roomsOf(areaId));
  if (!rooms?.length) return;
  const room = task.pick(rooms);
  const density = task.pick(densities);
  const write = TestBed.inject(BidAreas).saveRoom(janitorial, areaId, { roomid: room.roomid, density });
  await choose(task, [difficultyOf(room)], density, write);
}
