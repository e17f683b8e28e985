/*
 * Creates two accounts with their staff and logins. people hashes the shared password once, then
 * openAccount writes the company, and for each person an employee, the access rights that point to
 * it, and a sign-in that points to both account and access. Ids are given and not generated,
 * because other demo data refers to people by them. This has to run before anything that looks up
 * a user by sign-in.
 */
import { hashPassword } from '../session/passwords.ts';
import type { Site } from '../site.ts';
import { employee } from '../tables/employee.ts';
import { signIn } from '../tables/site.ts';
import { accessFlags, userAccess } from '../tables/userAccess.ts';
import { users } from '../tables/users.ts';

/** Accounts, logins and employees are numbered apart, so that a mixed-up id finds nothing. */
export const brightside = '41';
export const northwind = '42';

interface Person {
  /**
   * The access id stands for the login, as in the history of inspections; the employee id stands
   * for the worker, as in assignments and timesheets.
   */
  id: { access: string; employee: string };
  username: string;
  name: [first: string, last: string];
  mobile: string;
  role: string;
  /** Flags that differ from those of the role. */
  access?: Record<string, string>;
  /**
   * Names from accessFlags. One that isn't in that list is dropped without an error.
   */
  rights: string[];
}

/**
 * Flags that end in read_only are left out, so whoever has everything still gets '0' for them.
 */
const everything = accessFlags.filter((flag) => !flag.endsWith('read_only'));

const brightsidePeople: Person[] = [
  {
    id: { access: '61', employee: '81' },
    username: 'master',
    name: ['Maria', 'Alvarez'],
    mobile: '5035550101',
    role: 'master',
    rights: everything,
  },
  {
    id: { access: '62', employee: '82' },
    username: 'admin',
    name: ['Tom', 'Becker'],
    mobile: '5035550102',
    role: 'admin',
    rights: everything,
  },
  {
    id: { access: '63', employee: '83' },
    username: 'custom',
    name: ['Grace', 'Okafor'],
    mobile: '5035550103',
    role: 'Estimator',
    rights: [
      'access_customers',
      'access_prospects',
      'access_tickets_mobile',
      'access_schedules_full',
      'access_janitorial',
      'access_carpet',
      'access_window',
      'access_contactInfo',
    ],
  },
  {
    id: { access: '64', employee: '84' },
    username: 'staff',
    name: ['Luis', 'Romero'],
    mobile: '5035550104',
    role: 'Cleaner',
    access: { isAppRestricted: '1', language: 'es-MX' },
    rights: ['access_tickets_mobile', 'access_checkIn_general', 'access_checkIn_travel'],
  },
  {
    id: { access: '65', employee: '85' },
    username: 'limited',
    name: ['Emma', 'Tremblay'],
    mobile: '5035550105',
    role: 'Supervisor',
    access: { hasBuildingRestrictions: '1' },
    rights: [
      'access_customers',
      'access_tickets_full',
      'access_inspections_full',
      'access_schedules_full',
      'access_checklists_full',
      'access_employees_read_only',
      'access_alerts',
    ],
  },
];

const northwindPeople: Person[] = [
  {
    id: { access: '66', employee: '86' },
    username: 'other',
    name: ['Noah', 'Kelly'],
    mobile: '5035550106',
    role: 'master',
    rights: everything,
  },
];

/**
 * Wait for this before using the accounts: nothing is written until the hash is ready.
 */
export async function people(site: Site) {
  const passwordHash = await hashPassword('clean123');
  openAccount(site, brightside, 'Brightside Cleaning', brightsidePeople, passwordHash);
  openAccount(site, northwind, 'Northwind Janitorial', northwindPeople, passwordHash);
}

function openAccount(site: Site, id: string, companyname: string, staff: Person[], passwordHash: string) {
  const records = site.records(id);
  // The first person in the list becomes the contact of the company, so the list can't be empty
  // and its order matters.
  const [owner] = staff;
  // The mail domain comes from the first word of the name in lower case, "brightside" for
  // Brightside Cleaning, and the employees' addresses reuse it.
  const company = {
    companyname,
    companyPhone: '5035550100',
    address: '1420 SW Alder St',
    city: 'Portland',
    state: 'OR',
    zip: '97205',
    country: 'United States',
    email: `office@${companyname.split(' ')[0].toLowerCase()}.example`,
    contactfirstname: owner.name[0],
    contactlastname: owner.name[1],
    unitType: 'english',
    trackGPS: '1',
    logoNum: '0',
    dateFormat_bid: 'm/d/Y',
    dateFormat_invoice: 'm/d/Y',
    numFormatThou_bid: ',',
    numFormatDec_bid: '.',
    numFormatThou_invoice: ',',
    numFormatDec_invoice: '.',
  };
  // The company row has the same id as the account whose records hold it.
  records.create(users, company, id);
  for (const person of staff) {
    const [firstName, lastName] = person.name;
    const { access, employee: employeeId } = person.id;
    // Anyone with isAppRestricted among the differing flags becomes a Cleaner here, the others
    // Staff/Support.
    records.create(
      employee,
      {
        isActive: '1',
        isUser: '1',
        employeeType: person.access?.['isAppRestricted'] ? 'Cleaner' : 'Staff/Support',
        firstName,
        lastName,
        mobile: person.mobile,
        email: `${firstName.toLowerCase()}@${company.email.split('@')[1]}`,
        hasPhoto: '0',
        photoNum: '0',
      },
      employeeId,
    );
    // Every known flag is written, as '1' or '0'. In the row below, these come after the defaults
    // and person.access comes last, so that its values win: es-MX replaces en.
    const rights = accessFlags.map((flag) => [flag, person.rights.includes(flag) ? '1' : '0']);
    records.create(
      userAccess,
      {
        employeeId,
        username: person.username,
        role: person.role,
        language: 'en',
        isActive: '1',
        isAppRestricted: '0',
        hasBuildingRestrictions: '0',
        askFollowUp: '1',
        ...Object.fromEntries(rights),
        ...person.access,
      },
      access,
    );
    // Goes to the site's own records and not to the account's, because a username has to lead to
    // its account. Usernames must therefore differ across both accounts.
    site.own.create(signIn, { username: person.username, passwordHash, account: id, accessId: access });
  }
}
