import { hasChecklistRight, isAppRestricted, maySeeChecklists } from '@/common/Account/rights';
import type { IconName } from '@/common/Widgets/icon/icons';
import type { AccessFlags, SessionUser } from '@/wiring/sessionUser';
import type { StateName } from '@/wiring/stateName';

/** One entry of the main menu. Screens name theirs by its key, as `selectedTab` of the header. */
export interface DrawerEntry {
  key: string;
  name: string;
  /** Missing for the two entries that open no screen: Bids, which opens its sub menu, and Log Out. */
  state?: StateName;
  icon?: IconName;
  offlineAccess?: boolean;
  /** Stands in the sub menu of Bids. */
  isSubOption?: boolean;
}

type Flag = keyof AccessFlags;
type Access = (user: SessionUser) => boolean;
type Row = DrawerEntry & { access?: Access };

const oneOf =
  (...flags: Flag[]): Access =>
  (user) =>
    flags.some((flag) => user[flag] === '1');

const trades: [key: string, name: string, flag: Flag][] = [
  ['janitorial', 'Janitorial', 'access_janitorial'],
  ['maid', 'Maid', 'access_maidService'],
  ['construction', 'Construction', 'access_construction'],
  ['tile', 'Tile', 'access_tile'],
  ['moving', 'Move In/Out', 'access_moving'],
  ['carpet', 'Carpet', 'access_carpet'],
  ['disinfecting', 'Disinfecting', 'access_disinfect'],
  ['window', 'Window', 'access_window'],
];

const language: Row = { key: 'language', name: 'Language', state: 'member.language', icon: 'language' };
const schedules: Row = {
  key: 'schedules',
  name: 'Schedules',
  state: 'member.schedules.schedule.list',
  icon: 'calendar_month',
};
const logout: Row = { key: 'logout', name: 'Log Out', icon: 'logout' };

const forRestricted: Row[] = [language, { ...schedules, offlineAccess: true }, logout];

const forEverybodyElse: Row[] = [
  { key: 'home', name: 'Home', state: 'member.home', icon: 'home', offlineAccess: true },
  {
    key: 'bids',
    name: 'Bids',
    icon: 'request_quote',
    // Unlike the trades themselves, a flag that the server didn't send counts as a right here.
    access: (user) => trades.some(([, , flag]) => user[flag] !== '0'),
  },
  ...trades.map(([key, name, flag]): Row => ({
    key,
    name,
    state: 'member.bids.select',
    isSubOption: true,
    access: oneOf(flag),
  })),
  {
    key: 'follow_up',
    name: 'Follow-up',
    state: 'member.followUp.scheduled',
    isSubOption: true,
    access: (user) => user.access_janitorial === '1' && user.hasBuildingRestrictions === '0',
  },
  {
    key: 'tickets',
    name: 'Tickets',
    state: 'member.tickets.list',
    icon: 'confirmation_number',
    offlineAccess: true,
    access: oneOf('access_tickets_full', 'access_tickets_mobile'),
  },
  {
    key: 'checklists',
    name: 'Checklists',
    state: 'member.checklists.list.checklists',
    icon: 'checklist',
    offlineAccess: true,
    access: maySeeChecklists,
  },
  {
    key: 'inspections',
    name: 'Inspections',
    state: 'member.inspections.inspectionList',
    icon: 'fact_check',
    offlineAccess: true,
    access: oneOf('access_inspections_full', 'access_inspections_mobile'),
  },
  schedules,
  {
    key: 'prospects',
    name: 'Prospects',
    state: 'member.prospects.select',
    icon: 'person_search',
    offlineAccess: true,
    access: oneOf('access_prospects'),
  },
  {
    key: 'customers',
    name: 'Customers',
    state: 'member.customers.select',
    icon: 'domain',
    offlineAccess: true,
    access: oneOf('access_customers'),
  },
  {
    key: 'employees',
    name: 'Employees',
    state: 'member.employees',
    icon: 'groups',
    access: oneOf('access_employees_full', 'access_employees_read_only'),
  },
  {
    key: 'supervisor',
    name: 'Supervisor',
    state: 'member.supervisor.settings',
    icon: 'call',
    access: oneOf('access_supervisor'),
  },
  language,
  logout,
  { key: 'contactUs', name: 'Contact Us', state: 'member.contactUs', icon: 'contact_support' },
];

/** What the user may reach, in the order of the menu. */
export function drawerEntries(user: SessionUser | null): DrawerEntry[] {
  if (!user) return [];
  const rows = isAppRestricted(user) ? forRestricted : forEverybodyElse;
  return rows.filter(({ access }) => access?.(user) ?? true).map(({ access: _, ...entry }) => entry);
}

/** An owner without any right to checklists sees their entry, but it leads nowhere. */
export function leadsNowhere(entry: DrawerEntry, user: SessionUser | null): boolean {
  return entry.key === 'checklists' && !hasChecklistRight(user);
}
