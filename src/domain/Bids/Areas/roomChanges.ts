import type { Change } from '@/common/Requests/changes';
import { sameText } from '@/common/Utils/sameText';
import type { Density, RoomMeasurement } from '../Records/bidArea';
import type { Fields } from '../Records/wire';

/** The fields by which a table's rows are told apart, and tied to their area or bid. */
export interface RoomKeys {
  roomKey: 'id' | 'roomid';
  roomLink: keyof RoomMeasurement;
}

/** The room that a write creates or changes. */
export function writtenRoom({ target, fields }: Change, { roomLink }: RoomKeys): RoomMeasurement | undefined {
  const first = (...names: string[]) => names.map((name) => fields[name]).find((value) => value != null);
  if (!target.startsWith('addRoomTo')) return first('roomInfo', 'measurementInfo', 'stairInfo') as Fields;
  // Express entry, which sends the area's name in `area_id`.
  return {
    [roomLink]: first('a2b_id', 'ra_id', 'bidAreaId', 'id'),
    description: String(first('desc', 'description', 'area_id')),
    qty: 1,
    sqft: Number(fields['sqft']),
    surface: String(first('floortype', 'floorType')),
  };
}

/** The key of a new room, from the two actions that answer with it. What the others answer is none. */
function newKeyOf({ target, saved }: Change): string | undefined {
  const reply = ['addMeasurementToRoom', 'saveStairs'].includes(target) ? String(saved?.data) : '';
  return /^\d+$/.test(reply) ? reply : undefined;
}

/** Whether it adds a room whose key only the next answer tells. */
export function lacksKey(change: Change, keys: RoomKeys): boolean {
  const room = writtenRoom(change, keys);
  return !!room && !room[keys.roomKey] && !newKeyOf(change);
}

/** Without a key, only its fields tell whether the answer has a room already. */
const isAlike = (room: RoomMeasurement) => (other: RoomMeasurement) =>
  (['description', 'qty', 'length', 'width', 'sqft'] as const).every(
    (name) => room[name] == null || `${other[name] ?? ''}` === `${room[name]}`,
  );

/** The rooms of one area, or the stairwells of one bid, after a write. A new one has no key while it waits. */
export function roomsWithChange(
  rooms: RoomMeasurement[],
  change: Change,
  keys: RoomKeys,
  parentId: string,
): RoomMeasurement[] {
  const { roomKey, roomLink } = keys;
  const has = (key: string) => (room: RoomMeasurement) => sameText(room[roomKey], key);
  if (change.target === 'deleteRoom' || change.target === 'deleteStairs') {
    const isDeleted = has(String(change.fields[roomKey]));
    return rooms.some(isDeleted) ? rooms.filter((room) => !isDeleted(room)) : rooms;
  }

  if (change.target === 'updateAreaDifficulty') {
    const { areaid, density } = change.fields as { areaid: string; density: Density };
    return sameText(areaid, parentId) ? rooms.map((room) => ({ ...room, density })) : rooms;
  }

  const written = writtenRoom(change, keys);
  const key = written?.[roomKey];
  if (key) {
    // Not by its area, which is missing in what a newer change has left of a refused one.
    const isWritten = has(key);
    return rooms.some(isWritten)
      ? rooms.map((room) => (isWritten(room) ? { ...room, ...written } : room))
      : rooms;
  }
  if (!written || !sameText(written[roomLink], parentId)) return rooms;
  const newKey = newKeyOf(change);
  if (newKey) return rooms.some(has(newKey)) ? rooms : [...rooms, { ...written, [roomKey]: newKey }];
  const mayBeThere = change.saved || change.mayBeSaved;
  const isThere = mayBeThere && rooms.some((room) => room[roomKey] && isAlike(written)(room));
  return isThere ? rooms : [...rooms, written];
}
