export type TradeKey =
  'janitorial' | 'maid' | 'carpet' | 'window' | 'tile' | 'moving' | 'construction' | 'disinfecting';

/** The names under which one trade is known, and where the server keeps its bids. */
export interface TradeModule {
  key: TradeKey;
  /** In the server's lists and in the choice of a trade. */
  listName: string;
  /** In URLs of the web site and in calls that take a trade. */
  navName: string;
  /** To the user, beside a bid. */
  displayName: string;
  bidDB: string;
  bidTable: string;
  bidProposalTable: string;
  emailHistoryTable: string;
  emailAttTable: string;
  emailRecTable: string;
}

/** A trade with a database of its own, which is called like the trade in lists. */
const trade = (
  key: TradeKey,
  listName: string,
  { navName = key, displayName = listName }: { navName?: string; displayName?: string } = {},
): TradeModule => ({
  key,
  listName,
  navName,
  displayName,
  bidDB: listName,
  bidTable: 'Report',
  bidProposalTable: 'Report_Proposal',
  emailHistoryTable: 'Email_History',
  emailAttTable: 'Email_Attachment',
  emailRecTable: 'Email_Recipient',
});

export const moduleLookupConst: Readonly<Record<TradeKey, TradeModule>> = {
  janitorial: {
    ...trade('janitorial', 'Janitorial'),
    bidTable: 'report',
    bidProposalTable: 'Users_proposals',
  },
  maid: trade('maid', 'Maid', { navName: 'maidService', displayName: 'Maid Service' }),
  carpet: trade('carpet', 'Carpet'),
  window: trade('window', 'Window'),
  tile: trade('tile', 'Tile'),
  moving: trade('moving', 'Moving', { displayName: 'Move In/Out' }),
  construction: trade('construction', 'Construction', { navName: 'constructionCleaning' }),
  disinfecting: {
    ...trade('disinfecting', 'Disinfecting', { navName: 'disinfect' }),
    bidDB: 'Janitorial',
    bidTable: 'DisinfectBid',
    bidProposalTable: 'DisinfectBidProposal',
    emailHistoryTable: 'DisinfectEmailHistory',
    emailAttTable: 'DisinfectEmailAttachment',
    emailRecTable: 'DisinfectEmailRecipient',
  },
};

/** The trade that a name stands for, whichever of its names it is: `tradeNamed('Move In/Out')?.navName`. */
export function tradeNamed(name: string | null | undefined): TradeModule | undefined {
  const wanted = name?.toLowerCase();
  return Object.values(moduleLookupConst).find(({ key, listName, navName, displayName }) =>
    [key, listName, navName, displayName].some((known) => known.toLowerCase() === wanted),
  );
}
