/*
 * Lists a bid's areas for express entry, with one set of actions for each trade that has areas.
 * Areas are read by bid, kept if they pass hasRooms for the trade, and then renamed by expressRow
 * to the field names of that trade.
 */
import { actionsOf } from '../../../api/actions.ts';
import type { Row } from '../../../store/table.ts';
import { hasRooms } from '../areas.ts';
import { areasOfBid } from '../footage.ts';
import { areasOf, areaTrades, type AreaTrade } from '../partTables.ts';
import { bidIdIn } from '../spellings.ts';

function expressRow(trade: AreaTrade, area: Row): Row {
  const { id, catalogueId, description, originalDescription, floorType, surface } = area;
  // Shared by Disinfect and the default case, which repeat the area's id under a second name.
  // Janitorial and Moving build their rows without it.
  const usual = { reportAreaId: id, description, default_description: originalDescription, surface };
  switch (trade) {
    case 'Janitorial': {
      const names = { areadesc: description, default_areadesc: originalDescription };
      return { id, areaid: catalogueId, ...names, carpetwax: floorType, surface };
    }
    case 'Moving': {
      // Moving sends the surface as a number in text: 'hardnonwax' becomes '2', and everything
      // else, an empty surface included, becomes '1'.
      const surfaceNumber = surface === 'hardnonwax' ? '2' : '1';
      return { id, description, originalDescription, carpetwax: floorType, surface: surfaceNumber };
    }
    case 'Disinfect':
      return { ...usual, bidAreaId: id, carpetWax: floorType };
    default:
      return { ...usual, reportArea_id: id, carpetWaxRatio: floorType };
  }
}

export const expressActions = areaTrades.map((trade) =>
  actionsOf(areasOf[trade].areas, {
    getExpress: ({ records, body }) =>
      areasOfBid(records, trade, bidIdIn(body))
        .filter((area) => hasRooms(trade, area))
        .map((area) => expressRow(trade, area)),
  }),
);
