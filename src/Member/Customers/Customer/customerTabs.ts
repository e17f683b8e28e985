/*
 * Builds the tabs for the pages of a customer or a prospect from the user's rights. Tabs without
 * access stay in the list with `hasAccess` false, so the caller has to heed that flag.
 */
import { hasInspectionAccess, hasTicketAccess, maySeeChecklists } from '@/common/Account/rights';
import type { TabMenuTab } from '@/common/Widgets/tabBar/tab';
import type { CustomerKind } from '@/domain/Customers/activeCustomer';
import type { SessionUser } from '@/wiring/sessionUser';

const customer = 'member.customers.customer';
const prospect = 'member.prospects.prospect';

/** The pages of one customer or prospect that the user may see. */
export function customerTabs(kind: CustomerKind, user: SessionUser): TabMenuTab[] {
  // Title and right are the same for both kinds; only the state differs and is added below.
  const bids = { title: 'Bids', hasAccess: hasSomeTrade(user), disableOffline: true };
  // Prospects have no other tabs, whatever the rights: a master without trades sees Info and
  // Checklists for a customer, but only Info for a prospect.
  if (kind === 'prospect') {
    return [
      { title: 'Info', state: `${prospect}.info`, hasAccess: true },
      { ...bids, state: `${prospect}.bids` },
    ];
  }
  return [
    { title: 'Info', state: `${customer}.info`, hasAccess: true },
    { ...bids, state: `${customer}.bids` },
    {
      title: 'Tickets',
      state: `${customer}.tickets.list`,
      hasAccess: hasTicketAccess(user),
    },
    {
      title: 'Checklists',
      state: `${customer}.checklists.list.checklists`,
      stateList: [`${customer}.checklists.list.inProgress`, `${customer}.checklists.list.results`],
      hasAccess: maySeeChecklists(user),
    },
    {
      title: 'Inspect',
      state: `${customer}.inspections.list`,
      stateList: [`${customer}.inspections.review`],
      hasAccess: hasInspectionAccess(user),
    },
  ];
}

/** Trades that a user has unless the flag says otherwise. Disinfecting came later, and needs an explicit right. */
const usualTrades = [
  'access_carpet',
  'access_construction',
  'access_janitorial',
  'access_maidService',
  'access_moving',
  'access_tile',
  'access_window',
] as const;

/**
 * Flags are strings, and an undefined one differs from '0', so it counts as granted. Bids
 * disappears only when all seven are '0' and disinfecting isn't '1'.
 */
function hasSomeTrade(user: SessionUser): boolean {
  return usualTrades.some((flag) => user[flag] !== '0') || user.access_disinfect === '1';
}
