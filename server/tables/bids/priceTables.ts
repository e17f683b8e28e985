import { nobody } from '../../rights/rules.ts';
import { table } from '../../store/table.ts';
import { areasOf, partTable, workOf, workTrades, type WorkTrade } from './partTables.ts';
import { bidsOf, estimators } from './tables.ts';
import { tradeOf, trades, type TradeName } from './trades.ts';

export type SheetTrade = Exclude<TradeName, 'Janitorial'>;

export const sheetTrades = trades
  .map(({ moduleName }) => moduleName)
  .filter((name): name is SheetTrade => name !== 'Janitorial');

/** How the tables below a bid name it. */
export const bidColumnOf = (trade: SheetTrade) => (trade === 'Disinfect' ? 'bidId' : 'report_id');

const ofEachTrade = <T>(make: (trade: SheetTrade) => T) =>
  Object.fromEntries(sheetTrades.map((trade) => [trade, make(trade)])) as Record<SheetTrade, T>;

/** The bid's own choices for its price. The wage of a disinfecting bid is on the bid itself. */
export const priceProposalOf = ofEachTrade((trade) =>
  partTable(
    trade === 'Disinfect' ? 'Janitorial/DisinfectBidProposal' : `${trade}/Report_Proposal`,
    { [bidColumnOf(trade)]: bidsOf[trade] },
    {
      columns: `
        userAccess_id wages unitsPerMonth useCustomPricing pricegen_accessibility pricegen_condition
        pricegen_incStandard pricegen_incScreens pricegen_incSliding pricegen_incGrids pricegen_incFrench
        pricegen_incHWD pricegen_incGutters`,
    },
  ),
);

/** A user's own standards for new bids of one trade, set among the web site's preferences. */
export const priceDefaults = table('Janitorial/PriceDefaults', {
  columns: `
    userAccess_id trade isCommercial wages res_wages useminprice minprice res_useminprice res_minprice
    useMinPrice minPrice`,
  seenBy: estimators,
  changedBy: nobody,
  actionsOnly: true,
});

/** What the proposal says about the service and its price. */
export const wordingOf = ofEachTrade((trade) =>
  partTable(
    trade === 'Disinfect' ? 'Janitorial/DisinfectBidWorktypeWording' : `${trade}/User_WorkTypeWording`,
    { [bidColumnOf(trade)]: bidsOf[trade] },
    { columns: 'wording price currency_symbol price_unit unit' },
  ),
);

/**
 * What users set for a worktype on the price worksheet. `choices` is JSON with the trade's own fields. The area
 * holds as long as the rooms add up to what they did when it was saved, `measured`.
 */
export const sheetLineOf = Object.fromEntries(
  workTrades.map((trade) => [
    trade,
    partTable(
      `${tradeOf[trade].database}/${trade}SheetLine`,
      { bidWorktypeId: workOf[trade].bidWorktypes },
      { columns: 'sqft measured choices' },
    ),
  ]),
) as Record<WorkTrade, ReturnType<typeof partTable>>;

/** The same for the layouts of a move in/out bid. */
export const layoutLine = partTable(
  'Moving/LayoutSheetLine',
  { bidAreaId: areasOf.Moving.areas },
  { columns: 'sqft measured choices' },
);

/** One row for each kind of furniture that a carpet bid counts, by its position in the list. */
export const upholstery = partTable(
  'Carpet/Upholstry',
  { reportid: bidsOf.Carpet },
  { columns: 'position qty protect deodorize' },
);

const ofWindowProposal = { report_id: bidsOf.Window, userProposal_id: priceProposalOf.Window };

/** The panes of one floor with one cleaning type, and the prices that the user has set for them. */
export const proposalFloor = partTable('Window/Report_Proposal_Floor', ofWindowProposal, {
  columns: `
    cleaningtype_id floor standard sliding french screens grids hwd
    standard_range standard_price sliding_range sliding_price french_range french_price
    screens_range screens_price grids_range grids_price hwd_range hwd_price`,
});

/** The gutters of one floor. */
export const proposalGutter = partTable('Window/Report_Proposal_Gutter', ofWindowProposal, {
  columns: 'floor accessibility gutter gutter_range gutter_price',
});

/** The windows that a construction bid includes, and their panes on each of 20 floors. */
export const siteWindows = partTable(
  'Construction/Window_Cleaning',
  { report_id: bidsOf.Construction },
  { columns: 'condition accessibility paneTotal sqftTotal firstFloorPanes firstFloorSqft' },
);
export const siteWindowFloors = partTable(
  'Construction/Window_Cleaning_Floor',
  { window_cleaning_id: siteWindows },
  { columns: 'panes sqft', numbers: 'floorNumber' },
);

export const priceTables = [priceProposalOf, wordingOf, sheetLineOf].flatMap((tables) =>
  Object.values(tables),
);
