import type { Density, RoomMeasurement } from '@/domain/Bids/Records/bidArea';
import type { Numeric } from '@/domain/Bids/Records/wire';
import { quantityOf, storiesOf, surfaceOf, toTenth } from './roomFigures';
import { figure, type Units } from './units';

/** A room in the editor, in the user's units. An empty field holds "". */
export interface RoomDraft {
  description: string;
  qty: Numeric;
  length: Numeric;
  width: Numeric;
  sqft: Numeric;
  surface: string;
  density?: Density | null;
}

/** What an area holds. Only `densityRooms`, those of janitorial bids, have a density. */
export type RoomKind = 'rooms' | 'densityRooms' | 'layoutRooms' | 'stairwells';

export function newDraft(description: string, surface: string, kind: RoomKind): RoomDraft {
  const density = kind === 'densityRooms' ? { density: 'average' as const } : {};
  return { description, qty: 1, length: '', width: '', sqft: '', surface, ...density };
}

export function draftOf(room: RoomMeasurement, kind: RoomKind, units: Units): RoomDraft {
  const { description, density } = room;
  const draft = { description: description ?? '', qty: quantityOf(room), surface: surfaceOf(room), density };
  if (kind === 'stairwells') return { ...draft, length: '', width: '', sqft: storiesOf(room) };
  const side = (feet?: Numeric) => units.shown(toTenth(figure(feet)), 'length').toFixed(1);
  return {
    ...draft,
    length: side(room.length),
    width: side(room.width),
    sqft: units.shown(room.sqft).toFixed(1),
  };
}

/** In feet. Stairwells and stories are counts, and never converted. */
export function roomOf(draft: RoomDraft, kind: RoomKind, units: Units): RoomMeasurement {
  const room = { ...draft, length: draft.length || 0, width: draft.width || 0 };
  if (kind === 'stairwells') return room;
  return {
    ...room,
    qty: figure(room.qty) || 1,
    length: units.stored(room.length, 'length'),
    width: units.stored(room.width, 'length'),
    sqft: units.stored(room.sqft),
  };
}
