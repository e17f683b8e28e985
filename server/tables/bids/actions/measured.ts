/*
 * Tells whether a bid has been measured and how much. Janitorial bids answer with a flag, trades
 * with areas list the measured areas with footage computed from their rooms, and window bids add
 * up the counts on their pane lines. All of it is derived from stored rows at the time of the
 * request.
 */
import { actionsOf } from '../../../api/actions.ts';
import { specialAreas } from '../catalogue/buildings.ts';
import { summaryOf } from '../catalogue/tables.ts';
import { areasOfBid, footageOf, roomsOfArea, roomsOfBid } from '../footage.ts';
import { areasOf, paneLine, stairwell, windowFloor, type AreaTrade } from '../partTables.ts';
import { priceProposalOf } from '../priceTables.ts';
import { areaRow, bidIdIn } from '../spellings.ts';
import { janitorialBid } from '../tables.ts';

// Each trade has its own way to tell whether a bid has been measured.

export const janitorialMeasuredActions = actionsOf(janitorialBid, {
  // One room, one stairwell or one day porter area is enough. Number turns the result into 1 or 0,
  // and the later lookups are skipped once an earlier one succeeds.
  hasMeasurementsOrDayPorter: ({ records, body }) => {
    const bidId = bidIdIn(body);
    return Number(
      roomsOfBid(records, 'Janitorial', bidId).length > 0 ||
        records.count(stairwell, { reportid: bidId }) > 0 ||
        records.count(areasOf.Janitorial.areas, { bidId, catalogueId: specialAreas.dayPorter }) > 0,
    );
  },
});

/** The areas that have rooms, with their footage. Disinfecting bids are asked through their proposal. */
const summaries = { ...summaryOf, Disinfect: priceProposalOf.Disinfect };
export const summaryActions = Object.entries(summaries).map(([name, address]) => {
  const trade = name as AreaTrade;
  return actionsOf(address, {
    // The action's name depends on the trade: layoutMeasurementAreaData_byReport for Moving,
    // buildingMeasurementAreaData_byReport for the others.
    [`${trade === 'Moving' ? 'layout' : 'building'}MeasurementAreaData_byReport`]: ({ records, body }) =>
      areasOfBid(records, trade, bidIdIn(body)).flatMap((area) => {
        const rooms = roomsOfArea(records, trade, area['id']);
        // An empty list makes flatMap drop an area without rooms. For the others, a footage field
        // replaces an area field of the same name.
        return rooms.length ? [{ ...areaRow(trade, area), ...footageOf(rooms) }] : [];
      }),
  });
});

export const windowMeasuredActions = actionsOf(windowFloor, {
  getCounts_forRecord: ({ records, body }) => {
    // Walks from floors to lines to four counts per line. An empty count is null and adds 0, so 4
    // panes and 2 screens with no grids or hwd give 6.
    const counted = records
      .find(windowFloor, { report_id: bidIdIn(body) })
      .flatMap((floor) => records.find(paneLine, { report_floor_id: floor['id'] }))
      .flatMap(({ panes, screens, grids, hwd }) => [panes, screens, grids, hwd])
      .reduce<number>((total, count) => total + Number(count), 0);
    // The sum goes out as text under footage, and a sum of 0 as null. There is one row even when
    // the bid has no floors.
    return [{ footage: counted ? String(counted) : null }];
  },
});
