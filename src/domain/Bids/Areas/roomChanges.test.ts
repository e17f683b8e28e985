/*
 * Checks how a single write changes the rooms shown for area 1, depending on whether it waits, may
 * have reached the server or was answered, and that equal rooms aren't merged.
 */
import { expect, it } from 'vitest';
import type { Change } from '@/common/Requests/changes';
import { roomsWithChange } from './roomChanges';

const hall = { roomid: '7', areaid: '1', sqft: '80' };
const added = { areaid: '1', sqft: 20 };

// A numeric answer to `addMeasurementToRoom` is the new room's key: 8 is added, 7 is already
// there. The same 7 from `saveRoom` is no key, so the fields are compared: 20 differs from the
// hall's 80 and the room is added, whereas a sent 80 equals '80' as text and counts as the hall.
it.each<[string, Change['fields'], Partial<Change>, object[]]>([
  ['saveRoom', { roomInfo: { ...hall, sqft: 90 } }, {}, [{ ...hall, sqft: 90 }]],
  ['saveRoom', { roomInfo: { ...added, areaid: '2' } }, {}, [hall]],
  ['saveRoom', { roomInfo: added }, {}, [hall, added]],
  ['saveRoom', { roomInfo: added }, { mayBeSaved: true }, [hall, added]],
  ['saveRoom', { roomInfo: { ...added, sqft: 80 } }, { mayBeSaved: true }, [hall]],
  [
    'addMeasurementToRoom',
    { measurementInfo: added },
    { saved: { data: '8' } },
    [hall, { ...added, roomid: '8' }],
  ],
  ['addMeasurementToRoom', { measurementInfo: added }, { saved: { data: '7' } }, [hall]],
  ['addMeasurementToRoom', { measurementInfo: added }, { saved: { data: true } }, [hall, added]],
  ['saveRoom', { roomInfo: added }, { saved: { data: '7' } }, [hall, added]],
  ['saveRoom', { roomInfo: { ...added, sqft: 80 } }, { saved: { data: null } }, [hall]],
  [
    'addRoomToArea',
    { a2b_id: '1', area_id: 'Hall', sqft: 20, floortype: 'wood' },
    {},
    [hall, { ...added, description: 'Hall', qty: 1, surface: 'wood' }],
  ],
  ['deleteRoom', { roomid: '7' }, {}, []],
  ['updateAreaDifficulty', { areaid: '1', density: 'heavy' }, {}, [{ ...hall, density: 'heavy' }]],
  ['updateAreaDifficulty', { areaid: '2', density: 'heavy' }, {}, [hall]],
  ['calculateItemCounts', { reportId: '1' }, {}, [hall]],
])('the rooms of an area after %s (%#)', (target, fields, state, rooms) => {
  const change: Change = { kind: 'action', table: '', key: 'key', target, fields, ...state };
  expect(roomsWithChange([hall], change, { roomKey: 'roomid', roomLink: 'areaid' }, '1')).toEqual(rooms);
});

it('keeps two rooms apart that are measured alike', () => {
  const change = {
    kind: 'action',
    table: '',
    key: '',
    target: 'saveRoom',
    fields: { roomInfo: added },
  } as const;
  const keys = { roomKey: 'roomid', roomLink: 'areaid' } as const;
  // The first round adds a room without a key. Only rooms with a key are compared, so in the
  // second round it isn't taken for the new one.
  const twice = [1, 2].reduce<object[]>(
    (rooms) => roomsWithChange(rooms, { ...change, saved: { data: true } }, keys, '1'),
    [hall],
  );
  expect(twice).toEqual([hall, added, added]);
});
