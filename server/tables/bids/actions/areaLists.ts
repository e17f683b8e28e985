/*
 * Builds the actions that list, add and remove the areas of a bid and that total its rooms, with
 * one set for each trade. The trades share their handlers and differ in the tables that `areasOf`
 * gives and in the action names, where Moving says layout instead of area. Requests name the same
 * id in several ways, so ids are read with `bidIdIn` and `firstOf`. Rows go out through `areaRow`
 * and `roomRow`, which are told the trade.
 */
import { actionsOf, type Action } from '../../../api/actions.ts';
import type { Call } from '../../../api/call.ts';
import { addArea, removeArea } from '../areas.ts';
import { areasOfBid, flightsOf, footageOf, roomsOfArea, roomsOfBid, sqftOf } from '../footage.ts';
import { areasOf, areaTrades, stairwell, type AreaTrade } from '../partTables.ts';
import { areaRow, bidIdIn, firstOf, roomRow } from '../spellings.ts';
import { bidsOf } from '../tables.ts';

export const areaListActions = areaTrades.map((trade) => {
  const { areas } = areasOf[trade];
  const list: Action = ({ records, body }) =>
    areasOfBid(records, trade, bidIdIn(body)).map((area) => areaRow(trade, area));
  const add: Action = ({ records, body }) => {
    const bidId = bidIdIn(body);
    const choice = { id: firstOf(body, 'areaId', 'areaid', 'layout_id'), frequencyId: body['frequencyId'] };
    // The new area has no row to ask about yet, so the right to change is asked for the bid; a
    // removal asks for the area itself. The reply is the new row's id alone.
    return addArea(records.forChangeOf(bidsOf[trade], bidId), trade, bidId, choice)['id'];
  };
  const remove: Action = ({ records, body }) => {
    const area = records.get(areas, firstOf(body, 'id', 'report_area_id', 'bidAreaId', 'layout_id'));
    // An area that is no longer found is passed over, so a repeated delete does no harm.
    if (area) removeArea(records.forChangeOf(areas, area['id']), trade, area);
  };
  const renameArea: Action = ({ records, body }) => {
    records.save(areas, body['id'], { description: body['desc'] });
  };
  return trade === 'Moving'
    ? actionsOf(areas, {
        getLayouts_byReport: list,
        getLayouts_byReport_mobile: list,
        addLayoutToReport: add,
        deleteLayout: remove,
        renameArea,
      })
    : actionsOf(areas, {
        getAreas_byReport: list,
        addAreaToReport: add,
        addArea_toExpress: add,
        deleteArea: remove,
        delete: remove,
        renameArea,
      });
});

const askedRooms = (trade: AreaTrade, { records, body }: Call) =>
  roomsOfArea(
    records,
    trade,
    firstOf(body, 'areaId', 'area_id', 'layout_id', 'userAreaId', 'report_area_id', 'report_layout_id'),
  );

/** One row, whose `sqft` is null when there is no such room. */
function totalSqft(trade: AreaTrade, ...surfaces: string[]): Action {
  return (call) => {
    // Without surfaces every room counts. With 'hardwax' and 'hardnonwax' a carpeted room is left
    // out, and an area that has nothing else gives null instead of "0".
    const rooms = askedRooms(trade, call).filter(
      (room) => !surfaces.length || surfaces.includes(String(room['surface'])),
    );
    return [{ sqft: rooms.length ? String(sqftOf(rooms)) : null }];
  };
}

export const roomListActions = areaTrades.map((trade) => {
  // The action names are put together from this word: Moving answers to `getRooms_byLayout`, the
  // other trades to `getRooms_byArea`. `getFootage_forBuilding` keeps its name throughout, as it
  // takes in the rooms of the whole bid.
  const part = trade === 'Moving' ? 'Layout' : 'Area';
  return actionsOf(areasOf[trade].rooms, {
    [`getRooms_by${part}`]: (call) => askedRooms(trade, call).map((room) => roomRow(trade, room)),
    [`getFootage_for${part}`]: (call) => footageOf(askedRooms(trade, call)),
    [`getTotalSqft_for${part}`]: totalSqft(trade),
    getFootage_forBuilding: ({ records, body }) => footageOf(roomsOfBid(records, trade, bidIdIn(body))),
  });
});

/**
 * These totals by surface exist for two trades alone, so they stand outside the loop over the
 * trades.
 */
export const floorCheckActions = [
  actionsOf(areasOf.Carpet.rooms, { getTotalCarpetedSqft_forArea: totalSqft('Carpet', 'carpet') }),
  actionsOf(areasOf.Tile.rooms, { getTotalWaxableSqft_forArea: totalSqft('Tile', 'hardwax', 'hardnonwax') }),
];

export const stairwellListActions = actionsOf(stairwell, {
  getStairwellsForReport: ({ records, body }) => records.find(stairwell, { reportid: bidIdIn(body) }),
  // The total is sent as text, like the square feet above.
  getTotalFlights: ({ records, body }) => String(flightsOf(records, bidIdIn(body))),
});
