/*
 * Answers what can be chosen when a bid is made: building types, areas, layouts, worktypes and
 * frequencies. Some answers are read from tables and others straight from the catalogue's
 * constants, where ids are turned into text. Many actions are built in a loop over the trades'
 * tables, so one definition serves several addresses. Nothing here changes a record.
 */
import { actionsOf } from '../../../api/actions.ts';
import type { Call } from '../../../api/call.ts';
import { sameId } from '../../../store/values.ts';
import { requireBid } from '../bids.ts';
import { areas, areasOfType, buildingTypes, specialAreas, type Area } from '../catalogue/buildings.ts';
import { entry } from '../catalogue/entries.ts';
import { layouts } from '../catalogue/layouts.ts';
import {
  areaBuild,
  buildingAreaOf,
  buildingFrequency,
  buildingLayout,
  buildingTypeOf,
  disinfectWorktypeCustom,
  frequencyOf,
  janitorialBuildingType,
  worktypeOf,
} from '../catalogue/tables.ts';
import { worktypesOf } from '../catalogue/worktypes.ts';
import { bidIdIn } from '../spellings.ts';
import { bidsOf, janitorialBid } from '../tables.ts';
import { tradeOf, type TradeName } from '../trades.ts';

/** 1 or 0, for the building type that a request names, or else for that of its bid. */
function isResidential(trade: TradeName, { records, body }: Call): number {
  // The type in the request wins, so a type can be asked about before a bid has it. Without one,
  // the request has to name a bid.
  const typeId =
    body['buildingtypeid'] ?? requireBid(records, trade, bidIdIn(body))[tradeOf[trade].columns.buildingType];
  return Number(entry(buildingTypes, typeId).isResidential);
}

export const janitorialTypeActions = actionsOf(janitorialBuildingType, {
  // Homes aren't offered for janitorial bids, but an imported bid may be for one.
  getBuildingtypeOptions_bySpecial: ({ records }) => ({
    common: records.find(janitorialBuildingType, { residential: '0' }),
    special: records.find(janitorialBuildingType, { residential: '1' }),
  }),
  isResidential: (call) => isResidential('Janitorial', call),
});

/**
 * Object.entries gives the keys as plain strings, hence the cast to a trade's name further down.
 */
export const buildingTypeActions = Object.entries(buildingTypeOf).map(([trade, types]) =>
  actionsOf(types, {
    // These trades don't set homes apart: all types are common, and the special list is there to
    // keep the answer's form.
    getBuildingtypeOptions_bySpecial: ({ records }) => ({ common: records.find(types), special: [] }),
    isResidential: (call) => isResidential(trade as TradeName, call),
  }),
);

/**
 * Tile bids are asked the same question under their own table and with another action name.
 */
export const tileTypeActions = actionsOf(bidsOf.Tile, {
  getIsResidential: (call) => isResidential('Tile', call),
});

export const movingTypeActions = actionsOf(buildingTypeOf.Moving, {
  // Movers are offered homes alone, the very types that the janitorial list puts under special.
  getMovingBuildingTypes: ({ records }) => records.find(buildingTypeOf.Moving, { residential: '1' }),
});

export const buildingLayoutActions = actionsOf(buildingLayout, {
  // A layout can belong to several building types and is offered when one of them is the requested
  // one.
  getBuildingLayouts_byBuildingId: ({ body }) =>
    layouts
      .filter((layout) => layout.buildingTypes.some((id) => sameId(id, body['buildingId'])))
      .map(({ id, name }) => ({ id: String(id), description: name })),
});

const janitorialOffer = ({ id, name }: Area) => ({ areaid: String(id), areadesc: name });

export const areaBuildActions = actionsOf(areaBuild, {
  getAreasByBuildingType: ({ body }) => areasOfType(body['buildingTypeId']).map(janitorialOffer),
  // The stairwells are added by hand at the end, and the plain list above goes without that extra
  // entry.
  getAreasByBuildingType_withStairs: ({ body }) =>
    [...areasOfType(body['buildingTypeId']), entry(areas, specialAreas.stairwells)].map(janitorialOffer),
});

export const buildingAreaActions = Object.values(buildingAreaOf).map((address) =>
  actionsOf(address, {
    // The same areas as for janitorial bids, but the request spells its field buildingType_id, and
    // the answer gives the id under two names.
    getAreasByBuildingType: ({ body }) =>
      areasOfType(body['buildingType_id']).map(({ id, name }) => ({
        id: String(id),
        area_id: String(id),
        description: name,
      })),
  }),
);

export const offeredWorktypeActions = Object.values(worktypeOf).map((worktypes) =>
  actionsOf(worktypes, {
    // The order matters: the app names the maid rows by their position.
    getActiveWorktypes_byUser: ({ records }) => records.find(worktypes, {}, { sort: 'printorder' }),
  }),
);

export const offeredDisinfectingActions = actionsOf(disinfectWorktypeCustom, {
  // Comes from the catalogue in its own order, without a look at the records. The keys carry the
  // table's name as a prefix.
  getWorktypesForCreateDisplay: () =>
    worktypesOf.Disinfect.map(({ id, name }) => ({
      DisinfectWorktype__id: String(id),
      DisinfectWorktype__description: name,
    })),
});

export const frequencyActions = Object.values(frequencyOf).map((frequencies) =>
  actionsOf(frequencies, { getFrequencies: ({ records }) => records.find(frequencies) }),
);

export const buildingFrequencyActions = actionsOf(buildingFrequency, {
  getBuildingFrequencies: ({ records }) => records.find(buildingFrequency, {}, { sort: 'printorder' }),
  // Answers with a list even for a single id, so an unknown one gives an empty list.
  getBuildingFrequency: ({ records, body }) => records.find(buildingFrequency, { id: body['frequencyId'] }),
  // Takes two steps, from the bid to its frequency's id and from there to the description. If no
  // frequency is found, the answer has no descr.
  getFreqDesc: ({ records, body }) => {
    const frequency = records.get(
      buildingFrequency,
      records.get(janitorialBid, bidIdIn(body))?.['frequencyid'],
    );
    return frequency && { descr: frequency['bfrequencydesc'] };
  },
});
