/*
 * Checks which tabs are left for a user, comparing the titles of those with access in menu order.
 */
import type { SessionUser } from '@/wiring/sessionUser';
import { customerTabs } from './customerTabs';

const trades = ['carpet', 'construction', 'janitorial', 'maidService', 'moving', 'tile', 'window'];
/**
 * All seven usual trades are withheld here, so a case built on this gets Bids only through what it
 * adds. The last case leaves these flags out altogether and sees Bids, since a missing flag
 * withholds nothing.
 */
const noTrade = Object.fromEntries(trades.map((trade) => [`access_${trade}`, '0']));

it.each([
  ['no right at all', 'customer', noTrade, 'Info'],
  ['no right at all', 'prospect', noTrade, 'Info'],
  ['a trade that nothing withholds', 'customer', { ...noTrade, access_tile: undefined }, 'Info Bids'],
  ['disinfecting alone', 'prospect', { ...noTrade, access_disinfect: '1' }, 'Info Bids'],
  ['the role of master', 'customer', { ...noTrade, role: 'master' }, 'Info Checklists'],
  ['the role of master', 'prospect', { ...noTrade, role: 'master' }, 'Info'],
  [
    'the lesser rights',
    'customer',
    { access_tickets_mobile: '1', access_checklists_read_only: '1', access_inspections_mobile: '1' },
    'Info Bids Tickets Checklists Inspect',
  ],
] as const)('a user with %s sees the tabs of a %s that are theirs', (_, kind, user, expected) => {
  const shown = customerTabs(kind, user as SessionUser).filter((tab) => tab.hasAccess);
  expect(shown.map((tab) => tab.title).join(' ')).toBe(expected);
});
