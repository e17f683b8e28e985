/*
 * Checks which menu entries a user's rights produce and in which order, for ordinary users,
 * restricted users and owners. Users are built from a base without any trade, on top of which each
 * row lays its own flags.
 */
import type { SessionUser } from '@/wiring/sessionUser';
import { drawerEntries, leadsNowhere } from './drawerEntries';

const trades = [
  'janitorial',
  'maidService',
  'construction',
  'tile',
  'moving',
  'carpet',
  'disinfect',
  'window',
];
/**
 * The zeros must be explicit: a trade flag that is missing counts as a right to Bids, so without
 * them that entry would turn up in every row.
 */
const noTrade = Object.fromEntries(trades.map((trade) => [`access_${trade}`, '0']));
const forEverybody = ['home', 'schedules', 'language', 'logout', 'contactUs'];

const userWith = (fields: object) =>
  ({ role: 'Estimator', hasBuildingRestrictions: '0', ...noTrade, ...fields }) as SessionUser;

// With access_tile undefined the user gets Bids but not Tile, since the trade itself asks for
// exactly '1'. Follow-up needs janitorial and no building restrictions.
it.each([
  [{}, []],
  [{ access_moving: '1' }, ['bids', 'moving']],
  [{ access_maidService: '1', access_disinfect: '1' }, ['bids', 'maid', 'disinfecting']],
  [{ access_tile: undefined }, ['bids']],
  [{ access_janitorial: '1' }, ['bids', 'janitorial', 'follow_up']],
  [{ access_janitorial: '1', hasBuildingRestrictions: '1' }, ['bids', 'janitorial']],
  [{ access_tickets_mobile: '1', access_inspections_mobile: '1' }, ['tickets', 'inspections']],
  [{ access_checklists_read_only: '1', access_employees_read_only: '1' }, ['checklists', 'employees']],
  [{ role: 'admin' }, []],
])('the rights %j add the entries %j', (rights, added) => {
  const keys = drawerEntries(userWith(rights)).map(({ key }) => key);
  expect(keys.filter((key) => !forEverybody.includes(key))).toEqual(added);
});

// The flag may arrive as text or as a number, and both must restrict.
it.each(['1', 1])('a user restricted by %j has three entries, whatever their rights', (isAppRestricted) => {
  const entries = drawerEntries(userWith({ isAppRestricted, role: 'master', access_customers: '1' }));
  expect(entries.map(({ key }) => key)).toEqual(['language', 'schedules', 'logout']);
  expect(entries[1].offlineAccess).toBe(true);
});

it.each([
  ['0', true],
  ['1', false],
])('Checklists shows to an owner whose right is %s; it leads nowhere: %s', (flag, isDead) => {
  const owner = userWith({ role: 'master', access_checklists_full: flag });
  const entry = drawerEntries(owner).find(({ key }) => key === 'checklists')!;
  expect(leadsNowhere(entry, owner)).toBe(isDead);
});
