/*
 * Creates the rows that a company and its people need before someone can sign in. `openAccount`
 * comes first, since the id it gives selects the records that `addLogin` writes to. Both write to
 * two places: `site.own` takes the company and the sign-in names, while preferences, employees and
 * access rows go into the account's own records.
 */
import { accessFlags, type AccessFlag } from '../rights/accessFlags.ts';
import type { Site } from '../site.ts';
import type { Fields } from '../store/table.ts';
import { calendarPrefs, currency, userAccess, users } from '../tables/account/tables.ts';
import { employee } from '../tables/employees/tables.ts';
import { customerTaxPrefs, invoicePrefs } from '../tables/invoices/tables.ts';
import { signIn } from '../tables/site/tables.ts';
import { addStandardCategories } from '../tables/tickets/categories.ts';
import { timePrefs } from '../tables/timeClock/tables.ts';

const companyDefaults = {
  unitType: 'english',
  trackGPS: '1',
  applyAdjustments: '0',
  logoNum: '0',
  dateFormat_bid: 'm/d/Y',
  dateFormat_invoice: 'm/d/Y',
  numFormatThou_bid: ',',
  numFormatDec_bid: '.',
  numFormatThou_invoice: ',',
  numFormatDec_invoice: '.',
};

/** Opens a company's account, with the preferences that each starts with, and gives its id. */
export function openAccount(site: Site, company: Fields, id?: string): string {
  // `company` is spread last, so its values win over the defaults.
  const account = String(site.own.create(users, { ...companyDefaults, ...company }, id)['id']);
  const records = site.records(account);
  records.create(currency, { xml1: '&#36;', xml2: '&#162;' });
  records.create(invoicePrefs, { attachPDF: '1' });
  records.create(customerTaxPrefs, { termId: '1', servicesTaxable: '0', productsTaxable: '1' });
  records.create(timePrefs, { workdayBegin: '04:00:00', contactSupervisor: '1', lateAlertMin: '15' });
  addStandardCategories(records);
  return account;
}

export interface Login {
  username: string;
  passwordHash: string;
  timeZone: string;
  /** The access flags that are on. */
  rights: AccessFlag[];
  employee: Fields;
  access: Fields;
  /** The demo data numbers its people itself. */
  ids?: { access: string; employee: string };
}

/** Lets one more person into an account. */
export function addLogin(site: Site, account: string, login: Login) {
  const { username, ids } = login;
  const records = site.records(account);
  const person = { isActive: '1', isUser: '1', employeeType: 'Staff/Support', hasPhoto: '0', photoNum: '0' };
  const { id: employeeId } = records.create(employee, { ...person, ...login.employee }, ids?.employee);
  // Every known flag gets a value: true when it is listed in `rights`, false otherwise.
  const flags = Object.fromEntries(accessFlags.map((flag) => [flag, login.rights.includes(flag)]));
  const defaults = {
    language: 'en',
    isActive: '1',
    isAppRestricted: '0',
    hasBuildingRestrictions: '0',
    askFollowUp: '1',
  };
  // Later spreads win, so `login.access` can override the defaults, the flags and even
  // `employeeId`.
  const access = { employeeId, username, ...defaults, ...flags, ...login.access };
  const accessId = records.create(userAccess, access, ids?.access)['id'];
  records.create(calendarPrefs, { userAccess_id: accessId, phpTimeZone: login.timeZone });
  const { passwordHash } = login;
  // Comes last because it needs `accessId`. The name is put in lower case for this row only:
  // "Office1" is stored here as "office1", while the access row takes it as given.
  site.own.create(signIn, { username: username.toLowerCase(), passwordHash, account, accessId });
}
