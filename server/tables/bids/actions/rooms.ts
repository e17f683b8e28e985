/*
 * Saves and deletes the rooms of areas and the stairwells of janitorial bids, and counts items for
 * areas on request. Rooms have one set of actions per trade, since trades differ in tables, key
 * names and action names. Saves go through measurement, which picks and checks the fields, and
 * then through store, which decides between creating and updating. The bulk actions work on the
 * records that forChangeOf gives for the bid.
 */
import { actionsOf, storedMembers, type Action } from '../../../api/actions.ts';
import type { Call } from '../../../api/call.ts';
import { Refusal } from '../../../refusal.ts';
import type { Fields, Table } from '../../../store/table.ts';
import { areasOfBid } from '../footage.ts';
import { countItems } from '../janitorialWork.ts';
import { areasOf, areaTrades, stairwell, type AreaTrade } from '../partTables.ts';
import { areaLinkOf, bidIdIn, firstOf } from '../spellings.ts';
import { bidsOf, janitorialBid } from '../tables.ts';

const figures = ['qty', 'length', 'width', 'sqft'];

/** The named fields of a room or stairwell. The app sends others along, such as its area's print order. */
function measurement(sent: Fields, fields: string[]): Fields {
  const stored = storedMembers(sent, fields);
  for (const field of figures) {
    // A figure that is absent, null or empty counts as 0 and passes. Text such as 'abc' gives NaN
    // and is refused, and so is -1.
    const figure = Number(stored[field] ?? 0);
    if (!Number.isFinite(figure) || figure < 0) throw new Refusal(400, `${field} must be a number`);
  }
  // The values go back as they were sent; the conversion above is for the check alone.
  return stored;
}

/** Creates the row when it has no key, below the parent that `link` names. Gives its key. */
function store({ records }: Call, table: Table, key: unknown, link: Fields, fields: Fields): unknown {
  // The link is written only at creation, so saving an existing row leaves it under the parent it
  // has.
  return (key ? records.save(table, key, fields) : records.create(table, { ...link, ...fields }))['id'];
}

function storeRoom(call: Call, trade: AreaTrade, bidAreaId: unknown, sent: Fields): unknown {
  const { rooms } = areasOf[trade];
  const fields = measurement(sent, ['description', ...figures, 'surface', 'density']);
  return store(call, rooms, sent[rooms.key], { bidAreaId }, fields);
}

export const roomActions = areaTrades.map((trade) => {
  const { rooms } = areasOf[trade];
  const saveRoom: Action = (call) => {
    // The room's values, its key and its area all come from this one object. Object() turns an
    // absent one into an empty object, so reading from it doesn't throw.
    const sent = Object(firstOf(call.body, 'roomInfo', 'measurementInfo')) as Fields;
    return storeRoom(call, trade, sent[areaLinkOf(trade)], sent);
  };
  // From express entry, which sends the area's name in `area_id`.
  const addWholeArea: Action = (call) => {
    const { body } = call;
    // No row key is among these fields, so each call adds a room. The footage is given directly in
    // sqft, with length and width at 0.
    return storeRoom(call, trade, firstOf(body, 'a2b_id', 'ra_id', 'bidAreaId', 'id'), {
      description: firstOf(body, 'desc', 'description', 'area_id'),
      qty: 1,
      length: 0,
      width: 0,
      sqft: body['sqft'],
      surface: firstOf(body, 'floortype', 'floorType'),
      density: trade === 'Janitorial' ? 'average' : null,
    });
  };
  return actionsOf(rooms, {
    saveRoom,
    addMeasurementToRoom: saveRoom,
    [trade === 'Moving' ? 'addRoomToLayout' : 'addRoomToArea']: addWholeArea,
    // The request carries the key under the name that the trade's table uses.
    deleteRoom: ({ records, body }) => records.remove(rooms, body[rooms.key]),
    deleteReportRoomsAngular: ({ records, body }) => {
      const bidId = bidIdIn(body);
      const all = records.forChangeOf(bidsOf[trade], bidId);
      // Removes by area, so the areas themselves remain, without rooms.
      for (const area of areasOfBid(all, trade, bidId)) all.remove(rooms, { bidAreaId: area['id'] });
      // Stairwells hang from the bid and not from an area, so the loop doesn't reach them.
      if (trade === 'Janitorial') all.remove(stairwell, { reportid: bidId });
    },
  });
});

export const itemCountActions = actionsOf(areasOf.Janitorial.rooms, {
  calculateItemCounts: ({ records, body }) => {
    const bidId = bidIdIn(body);
    const all = records.forChangeOf(janitorialBid, bidId);
    // Anything but a list counts as no areas, and then nothing is counted.
    const asked = Array.isArray(body['areas']) ? (body['areas'] as Fields[]) : [];
    const ids = asked.map((area) => String(area['id']));
    // Goes through the bid's own areas and picks those asked for, so an id that belongs to another
    // bid is passed over. Both sides are compared as text, which lets 7 match '7'.
    for (const { id } of areasOfBid(all, 'Janitorial', bidId)) {
      if (ids.includes(String(id))) countItems(all, id);
    }
  },
});

export const stairwellWriteActions = actionsOf(stairwell, {
  saveStairs: (call) => {
    const sent = Object(call.body['stairInfo']) as Fields;
    // The stairwell's own key is roomid. With it the row is updated; without it a new one is
    // created under reportid.
    const { reportid, roomid } = sent;
    // Length and width aren't picked, so they are neither stored nor refused. The frequency is
    // picked but isn't one of the checked figures.
    const fields = measurement(sent, ['description', 'qty', 'sqft', 'surface', 'frequencyid']);
    return store(call, stairwell, roomid, { reportid }, fields);
  },
  deleteStairs: ({ records, body }) => records.remove(stairwell, body['roomid']),
});
