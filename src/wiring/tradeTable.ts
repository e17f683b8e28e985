import type { AccessTrade } from './sessionUser';
import { areaColumns, type AreaColumns } from './tradeColumns/areaColumns';
import { areaOptionColumns, type AreaOptionColumns } from './tradeColumns/areaOptionColumns';
import { chooserColumns, type ChooserColumns } from './tradeColumns/chooserColumns';
import { infoColumns, type InfoColumns } from './tradeColumns/infoColumns';
import { measureColumns, type MeasureColumns } from './tradeColumns/measureColumns';
import { newBidColumns, type NewBidColumns } from './tradeColumns/newBidColumns';
import { proposalColumns, type ProposalColumns } from './tradeColumns/proposalColumns';
import { recordColumns, type RecordColumns } from './tradeColumns/recordColumns';
import { screenColumns, type ScreenColumns } from './tradeColumns/screenColumns';
import type { TradeKey } from './tradeColumns/tradeKey';
import { worktypeColumns, type WorktypeColumns } from './tradeColumns/worktypeColumns';

export type { TradeKey };

/** All that differs between trades: their names here, and a group of columns from each file of `tradeColumns/`. */
export interface TradeModule {
  /** Also the name of the trade's slot among the active bids. */
  key: TradeKey;
  /** In the server's lists, and as the chosen trade is stored. */
  listName: string;
  /** In URLs of the web site and in calls that take a trade. */
  navName: string;
  /** To the user, beside a bid. */
  displayName: string;
  /** To the user, in menus and above the list of bids. */
  menuName: string;
  /** In the request for a customer's bids. */
  customerListName: string;
  /** In the rights of a user. */
  accessKey: AccessTrade;

  bidDB: string;
  bidTable: string;
  bidProposalTable: string;
  emailHistoryTable: string;
  emailAttTable: string;
  emailRecTable: string;

  record: RecordColumns;
  newBid: NewBidColumns;
  screens: ScreenColumns;
  info: InfoColumns;
  chooser: ChooserColumns;
  areas: AreaColumns | undefined;
  measure: MeasureColumns | undefined;
  areaOptions: AreaOptionColumns | undefined;
  worktypes: WorktypeColumns | undefined;
  proposal: ProposalColumns;
}

/** A trade with a database of its own, which is called like the trade in lists. */
const trade = (
  key: TradeKey,
  listName: string,
  accessKey: AccessTrade,
  differences: Partial<TradeModule> = {},
): TradeModule => ({
  key,
  listName,
  navName: accessKey,
  displayName: listName,
  menuName: listName,
  customerListName: listName,
  accessKey,
  bidDB: listName,
  bidTable: 'Report',
  bidProposalTable: 'Report_Proposal',
  emailHistoryTable: 'Email_History',
  emailAttTable: 'Email_Attachment',
  emailRecTable: 'Email_Recipient',
  record: recordColumns[key],
  newBid: newBidColumns[key],
  screens: screenColumns[key],
  info: infoColumns[key],
  chooser: chooserColumns[key],
  areas: areaColumns[key],
  measure: measureColumns[key],
  areaOptions: areaOptionColumns[key],
  worktypes: worktypeColumns[key],
  proposal: proposalColumns[key],
  ...differences,
});

export const moduleLookupConst: Readonly<Record<TradeKey, TradeModule>> = {
  janitorial: trade('janitorial', 'Janitorial', 'janitorial', {
    bidTable: 'report',
    bidProposalTable: 'Users_proposals',
  }),
  maid: trade('maid', 'Maid', 'maidService', { displayName: 'Maid Service' }),
  carpet: trade('carpet', 'Carpet', 'carpet'),
  window: trade('window', 'Window', 'window'),
  tile: trade('tile', 'Tile', 'tile'),
  moving: trade('moving', 'Moving', 'moving', { displayName: 'Move In/Out', menuName: 'Move In/Out' }),
  construction: trade('construction', 'Construction', 'construction', { navName: 'constructionCleaning' }),
  disinfecting: trade('disinfecting', 'Disinfecting', 'disinfect', {
    customerListName: 'Disinfect',
    bidDB: 'Janitorial',
    bidTable: 'DisinfectBid',
    bidProposalTable: 'DisinfectBidProposal',
    emailHistoryTable: 'DisinfectEmailHistory',
    emailAttTable: 'DisinfectEmailAttachment',
    emailRecTable: 'DisinfectEmailRecipient',
  }),
};

/** The trade that a name stands for, whichever of its names it is: `tradeNamed('Move In/Out')?.navName`. */
export function tradeNamed(name: string | null | undefined): TradeModule | undefined {
  const wanted = name?.toLowerCase();
  return Object.values(moduleLookupConst).find(({ key, listName, navName, displayName }) =>
    [key, listName, navName, displayName].some((known) => known.toLowerCase() === wanted),
  );
}

/** As `tradeNamed`, for a name that must be a trade's. */
export function tradeOf(name: string): TradeModule {
  return tradeNamed(name) ?? fail(`No trade is called ${name}`);
}

/** The trade whose bids are in that table. */
export function tradeOfTable({ db, table }: { db: string; table: string }): TradeModule {
  const found = Object.values(moduleLookupConst).find((one) => one.bidDB === db && one.bidTable === table);
  return found ?? fail(`No trade has its bids in ${db}/${table}`);
}

/** For the screens that only trades with areas or layouts lead to. */
export function areasOf({ areas, key }: TradeModule): AreaColumns {
  return areas ?? fail(`A ${key} bid has no areas`);
}

/** As `areasOf`. */
export function measureOf({ measure, key }: TradeModule): MeasureColumns {
  return measure ?? fail(`A ${key} bid has no rooms`);
}

/** For the screens that only trades with worktypes lead to. */
export function worktypesOf({ worktypes, key }: TradeModule): WorktypeColumns {
  return worktypes ?? fail(`A ${key} bid has no worktypes`);
}

export function areaOptionsOf({ areaOptions, key }: TradeModule): AreaOptionColumns {
  return areaOptions ?? fail(`A ${key} bid has no areas`);
}

function fail(message: string): never {
  throw new Error(message);
}
