/*
 * Adds rooms to the carpet areas of bid 504 and renames them. Both tasks first open an area picked
 * from those the phone can read, and then hand `write` the change together with a way to read the
 * rooms again. They do nothing when there is no area, or no room to rename.
 */
import { TestBed } from '@angular/core/testing';
import { AreaService } from '@/domain/Bids/Areas/areaService';
import { areaIdOf, BidAreas, roomTableOf } from '@/domain/Bids/Areas/bidAreas';
import type { RoomMeasurement } from '@/domain/Bids/Records/bidArea';
import { moduleLookupConst } from '@/wiring/tradeTable';
import { sharedRecords } from '../sharedFields';
import { read, write, type Task } from './task';

export { enterExpress } from './expressTasks';
export { editRoom } from './formTasks';

const { carpet } = moduleLookupConst;
const place = ['Carpet_Report_Area_Room', 'description'] as const;

async function openArea(task: Task) {
  const areas = TestBed.inject(BidAreas);
  const all = await read(task, areas.getAreas(carpet, '504'));
  if (!all?.length) return undefined;
  const id = areaIdOf(carpet, task.pick(all));
  const show = () => areas.getRooms(carpet, id);
  const isShared = (room: RoomMeasurement) => sharedRecords.room.ids.some((shared) => shared === room.id);
  // Only rooms whose text this user wrote, so that users don't rename each other's. For user 7 the
  // start is 'u7n': 'u7n12' fits, but 'u71n2' doesn't. Shared rooms are left to `editRoom`.
  const ownRooms = async () =>
    ((await read(task, show())) ?? []).filter(
      (room) => room.id && !isShared(room) && room.description?.startsWith(`u${task.desk.userAccessId}n`),
    );
  return { areas, id, show, ownRooms };
}

export async function measureRoom(task: Task): Promise<void> {
  const area = await openArea(task);
  if (!area) return;
  const size = { qty: 1, length: 10, width: 10, sqft: 100 };
  const room = { ...size, description: task.text, surface: 'carpet', report_area_id: area.id };
  const run = () =>
    TestBed.inject(AreaService).addMeasurementToRoom({ ...roomTableOf(carpet), measurementInfo: room });
  await write(task, { place, run, show: area.show });
}

export async function renameRoom(task: Task): Promise<void> {
  const area = await openArea(task);
  const rooms = await area?.ownRooms();
  if (!area || !rooms?.length) return;
  const room = task.pick(rooms);
  const run = () => area.areas.saveRoom(carpet, area.id, { id: room.id, description: task.text });
  // `replaced` names the text that disappears with this change, so it has to come from the room as
  // read before the save.
  await write(task, { place, run, show: area.show, replaced: { id: room.id, text: room.description } });
}
