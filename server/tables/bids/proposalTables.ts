import { nobody, ownLogin, whoSees } from '../../rights/rules.ts';
import { table } from '../../store/table.ts';
import { partTable } from './partTables.ts';
import { bidsOf, estimators, janitorialBid } from './tables.ts';
import { tradeOf, trades, type TradeName } from './trades.ts';

const ofEachTrade = <T>(make: (trade: TradeName) => T) =>
  Object.fromEntries(trades.map(({ moduleName }) => [moduleName, make(moduleName)])) as Record<TradeName, T>;

/** Which highlight pages went out with a bid's first e-mailed proposal. */
export const highlightUsage = table('Janitorial/HighlightUsage', {
  columns: `
    userId bidId jobHighlight timesheetHighlight timesheetSample ticketHighlight ticketSample inspectHighlight
    inspectSample badgeHighlight disinfectHighlight samedayHighlight screeningHighlight supervisionHighlight
    suppliesHighlight testingHighlight uniformHighlight`,
  dates: 'printDate',
  seenBy: whoSees(janitorialBid, 'bidId'),
  changedBy: whoSees(janitorialBid, 'bidId'),
});

/** Whether the account's own pages take the place of the standard highlight pages. */
export const promoPrefs = table('Janitorial/UserPromoPrefs', {
  columns: 'userId useJobCustom useTimesheetCustom useTicketCustom useInspectionCustom',
  seenBy: estimators,
  changedBy: nobody,
});

/** Sections that users write once, among the web site's preferences, for all of their proposals. */
export const ownSection = table('Janitorial/Custom_Proposal_Sections', {
  columns: 'userAccess_id section_heading content',
  seenBy: estimators,
  changedBy: ownLogin('userAccess_id'),
  actionsOnly: true,
});

/** How a bid's proposal is laid out. Made when its sections are first looked at. */
export const layoutOf = ofEachTrade((trade) =>
  partTable(
    trade === 'Disinfect' ? 'Janitorial/DisinfectProposalLayout' : `${trade}/Proposal_Layout`,
    { bidId: bidsOf[trade] },
    { columns: 'cb_pagenumbers' },
  ),
);

/** How the trade's sections name their proposal. */
export const proposalColumnOf = (trade: TradeName) =>
  trade === 'Janitorial' ? 'user_proposal_id' : 'report_proposal_id';

/** The names and the order of a proposal's own chapters, whose content is worked out. */
export const sectionsOf = ofEachTrade((trade) =>
  partTable(
    `${tradeOf[trade].database}/${trade === 'Disinfect' ? 'DisinfectProposalSections' : 'Proposal_Section_Details'}`,
    { [proposalColumnOf(trade)]: layoutOf[trade] },
    { columns: 'section_id section_name', numbers: 'section_order' },
  ),
);

/** The user's sections in a proposal, where each may have a heading of its own. */
export const attachedSectionsOf = ofEachTrade((trade) =>
  partTable(
    `${tradeOf[trade].database}/${trade === 'Disinfect' ? 'DisinfectProposalAttachmentsToProposals' : 'Custom_Proposal_Sections_to_Proposal'}`,
    { user_proposals_id: layoutOf[trade] },
    { columns: 'custom_proposal_sections_id custom_section_heading', numbers: 'printorder' },
  ),
);

export const proposalTables = [layoutOf, sectionsOf, attachedSectionsOf].flatMap((tables) =>
  Object.values(tables),
);
