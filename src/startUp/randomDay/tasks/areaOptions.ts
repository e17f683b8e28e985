/*
 * Reads what is chosen for an area's tasks and rooms through the app's own services. Each choice
 * carries its table and column, the row's id and the value, which is all that a comparison with
 * the server's row needs.
 */
import { TestBed } from '@angular/core/testing';
import { BidAreas } from '@/domain/Bids/Areas/bidAreas';
import { TaskLists } from '@/domain/Bids/Areas/taskLists';
import type { RoomMeasurement } from '@/domain/Bids/Records/bidArea';
import { moduleLookupConst } from '@/wiring/tradeTable';
import type { Choice } from '../journal';

/** The frequencies of an area's tasks. */
export async function frequenciesOf(areaid: string): Promise<Choice[]> {
  const tasks = await TestBed.inject(TaskLists).getAreaTasks({ areaid });
  const place = ['Janitorial_Users_taskstoarea', 'userfrequencyid'] as const;
  return tasks.map(({ id, userfrequencyid }) => ({ place, id, value: String(userfrequencyid) }));
}

/**
 * The row is found by `roomid`, and both fields must be there, as nothing checks them.
 */
export const difficultyOf = ({ roomid, density }: RoomMeasurement): Choice => ({
  place: ['Janitorial_Users_areaRoom', 'density'],
  id: roomid!,
  value: density!,
});

export const roomsOf = (areaId: string) =>
  TestBed.inject(BidAreas).getRooms(moduleLookupConst.janitorial, areaId);
