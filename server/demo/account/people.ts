/*
 * Fills a site with two companies and the people who can sign in to them. `people` opens both
 * accounts and then adds each login to its account, along with an employee record made from the
 * person's name. The rows below hold only what differs between people: role, rights and fixed ids.
 * All of them share one password hash, and so one password.
 */
import { accessFlags } from '../../rights/accessFlags.ts';
import { addLogin, openAccount, type Login } from '../../session/newAccount.ts';
import type { Site } from '../../site.ts';
import { zone } from '../days.ts';

/** Accounts, logins and employees are numbered apart, so that a mixed-up id finds nothing. */
export const brightside = '41';
/**
 * The second account holds the single login `other`, which makes it possible to check that records
 * of one account stay hidden from the other.
 */
export const northwind = '42';

/**
 * Leaves out the flags that end in `read_only`, such as the one by which `limited` may see
 * employees.
 */
const everything = accessFlags.filter((flag) => !flag.endsWith('read_only'));

/**
 * What a row has to give. `join` adds the hash, the time zone and the employee, and splits `name`
 * for the last.
 */
type Person = Omit<Login, 'passwordHash' | 'timeZone' | 'employee'> & { name: string };

/**
 * The ids are fixed because tests address these people by them, such as employee 84 for `staff`.
 * Flags in `access` are texts, '1' for yes, as records keep them.
 */
const staff: Person[] = [
  {
    username: 'master',
    name: 'Maria Alvarez',
    ids: { access: '61', employee: '81' },
    access: { role: 'master' },
    rights: everything,
  },
  {
    username: 'admin',
    name: 'Tom Becker',
    ids: { access: '62', employee: '82' },
    access: { role: 'admin' },
    rights: everything,
  },
  {
    username: 'custom',
    name: 'Grace Okafor',
    ids: { access: '63', employee: '83' },
    access: { role: 'Estimator' },
    rights: [
      'access_customers',
      'access_prospects',
      'access_contactInfo',
      'access_tickets_mobile',
      'access_schedules_full',
      'access_janitorial',
      'access_carpet',
      'access_window',
    ],
  },
  {
    username: 'staff',
    name: 'Luis Romero',
    ids: { access: '64', employee: '84' },
    access: { role: 'Cleaner', isAppRestricted: '1', language: 'es-MX' },
    rights: [
      'access_tickets_mobile',
      'access_checklists_read_only',
      'access_checkIn_general',
      'access_checkIn_travel',
    ],
  },
  {
    username: 'limited',
    name: 'Emma Tremblay',
    ids: { access: '65', employee: '85' },
    access: { role: 'Supervisor', hasBuildingRestrictions: '1' },
    rights: [
      'access_customers',
      'access_tickets_full',
      'access_inspections_full',
      'access_checklists_full',
      'access_schedules_full',
      'access_timekeeping_view_all',
      'access_employees_read_only',
      'access_alerts',
    ],
  },
];

/**
 * Has the same role and rights as `master`, so whatever this login can't reach is held back by the
 * account alone.
 */
const stranger: Person = {
  username: 'other',
  name: 'Noah Kelly',
  ids: { access: '66', employee: '86' },
  access: { role: 'master' },
  rights: everything,
};

/**
 * The accounts are opened first, since every login is added to one of them by its id.
 */
export function people(site: Site, passwordHash: string) {
  company(site, brightside, 'Brightside Cleaning', 'Maria Alvarez');
  company(site, northwind, 'Northwind Janitorial', 'Noah Kelly');
  for (const person of staff) join(site, brightside, person, passwordHash);
  join(site, northwind, stranger, passwordHash);
}

function company(site: Site, id: string, companyname: string, owner: string) {
  // Takes the first two words as first and last name; a third would be lost. The mail domain below
  // likewise comes from the first word of the company's name, in lower case.
  const [contactfirstname, contactlastname] = owner.split(' ');
  openAccount(
    site,
    {
      companyname,
      companyPhone: '5035550100',
      address: '1420 SW Alder St',
      city: 'Portland',
      state: 'OR',
      zip: '97205',
      country: 'United States',
      email: `office@${companyname.split(' ')[0].toLowerCase()}.example`,
      contactfirstname,
      contactlastname,
    },
    id,
  );
}

/**
 * `name` is taken out here because a login has no such field; the rest of the row is passed on as
 * it is.
 */
function join(site: Site, account: string, { name, ...login }: Person, passwordHash: string) {
  const [firstName, lastName] = name.split(' ');
  // The mobile number ends in the employee's id: 81 gives 5035550181. It has ten digits only while
  // ids have two. The type depends on `isAppRestricted` and not on the role, so `limited`, a
  // supervisor, becomes Staff/Support. Every row must have `ids`, although a login may do without.
  const employee = {
    firstName,
    lastName,
    employeeType: login.access['isAppRestricted'] ? 'Cleaner' : 'Staff/Support',
    mobile: `50355501${login.ids!.employee}`,
    email: `${firstName.toLowerCase()}@${account === brightside ? 'brightside' : 'northwind'}.example`,
  };
  addLogin(site, account, { ...login, passwordHash, employee, timeZone: zone });
}
