/*
 * Gives the price page of a janitorial bid its figures: footage by area, cleaning hours and the
 * rows that make up the price. The standard and account rows are put together for each reply,
 * while the bid's own comes from the store and has to be created before compensation can be read
 * from it.
 */
import { actionsOf, type Action } from '../../../api/actions.ts';
import type { Fields } from '../../../store/table.ts';
import { isOn } from '../../../store/values.ts';
import { requireBid } from '../bids.ts';
import { buildingTypes } from '../catalogue/buildings.ts';
import { entry } from '../catalogue/entries.ts';
import { janitorialAdjustments, proposalPrintOf } from '../catalogue/tables.ts';
import { cleaningHours } from '../cleaningHours.ts';
import { areasOfBid, roomsOfArea, sqftOf } from '../footage.ts';
import { accountPrice, bidPrice, standardPrice, standardPriceOnce } from '../janitorialPrice.ts';
import { areasOf, janitorialProposal } from '../partTables.ts';
import { bidIdIn } from '../spellings.ts';
import { janitorialBid, ownerOf } from '../tables.ts';

export const pricedBidActions = actionsOf(janitorialBid, {
  getBidDataForPrice: ({ records, body }) => {
    const bid = requireBid(records, 'Janitorial', bidIdIn(body));
    return [{ ...bid, userAccessId: ownerOf(bid) }];
  },
  getBuildingProdRateByReportId: ({ records, body }) => {
    const { buildingtypeid } = requireBid(records, 'Janitorial', bidIdIn(body));
    // The reply is true for buildings that are not residential, the reverse of the catalogue's
    // flag.
    return !entry(buildingTypes, buildingtypeid).isResidential;
  },
});

export const pricedAreaActions = actionsOf(areasOf.Janitorial.areas, {
  // The quantity stays at 1 because `sqftOf` has already multiplied each room by its own: a room
  // with `qty` 2 and `sqft` 120 gives "240".
  getAreasForReport: ({ records, body }) =>
    areasOfBid(records, 'Janitorial', bidIdIn(body)).map(({ id }) => ({
      id,
      qty: '1',
      sqft: String(sqftOf(roomsOfArea(records, 'Janitorial', id))),
    })),
});

export const buildingHoursActions = actionsOf(proposalPrintOf.Janitorial, {
  buildingHoursSummaryByReport: ({ records, body }) => {
    // The bid's id comes inside a JSON text here, so `bidIdIn` is not used.
    const { reportid } = JSON.parse(String(body['reportData'])) as Fields;
    const { standard, custom } = cleaningHours(records, requireBid(records, 'Janitorial', reportid));
    // Two zeros give an empty list. If either has hours, both go out with four decimals, so 1.5
    // reads "1.5000".
    if (!standard && !custom) return [];
    return [{ dailyAvgHoursStandard: standard.toFixed(4), dailyAvgHoursCustom: custom.toFixed(4) }];
  },
});

export const priceAdjustmentActions = actionsOf(janitorialAdjustments, {
  getOneTime: ({ records, body }) =>
    records.first(janitorialAdjustments, { isOneTime: isOn(body['isOneTime']) }),
});

/**
 * The order counts, as a "c" points to the row before. A bid without a stored row gets just the
 * first two.
 */
const proposalSet =
  (standard: Fields): Action =>
  ({ records, body }) => [
    standard,
    { ...accountPrice, userAccess_id: body['userAccess_id'] },
    ...records.find(janitorialProposal, { reportid: bidIdIn(body) }),
  ];

export const janitorialPriceActions = actionsOf(janitorialProposal, {
  proposalExistsForBid: ({ records, body }) =>
    records.count(janitorialProposal, { reportid: bidIdIn(body) }) > 0,
  createProposalForBid: ({ records, body }) => {
    const bid = requireBid(records, 'Janitorial', bidIdIn(body));
    // Calling again keeps the row with the figures it already has.
    if (!records.first(janitorialProposal, { reportid: bid['id'] })) {
      records.create(janitorialProposal, bidPrice(bid));
    }
  },
  getProposalSet: proposalSet(standardPrice),
  getProposalSetOneTime: proposalSet(standardPriceOnce),
  getCompensation: ({ records, body }) => ({
    compensation: records.first(janitorialProposal, { reportid: bidIdIn(body) })?.['compensation'] ?? '',
  }),
  // A price counts as found once `compensationm1` holds a digit, "0" included. A missing row or a
  // null becomes text without digits, which gives false.
  findPrice: ({ records, body }) =>
    /\d/.test(String(records.first(janitorialProposal, { reportid: bidIdIn(body) })?.['compensationm1'])),
});
