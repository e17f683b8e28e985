/*
 * Declares tables of preferences together with the look-ups that answer from them. Handlers name
 * the very constant that their table is assigned to, which works because they run on a call, after
 * the assignment is done. Four of the tables are marked read-only; those for inspections and for
 * time are not.
 */
import { table } from '../store/table.ts';
import { users } from './users.ts';

export const calendarPrefs = table('Calendar/User_CalendarPreferences', {
  columns: 'userAccess_id phpTimeZone',
  readOnly: true,
  actions: {
    getUserPrefs: ({ records, user }) => records.first(calendarPrefs, { userAccess_id: user.accessId }),
    // The country comes from the site's own records, under the user's account, not from the
    // records of the call. The answer is a list of one even when no such user is found; its `name`
    // is then undefined.
    getCountryByUserAccessId: ({ site, user }) => [{ name: site.own.get(users, user.account)?.['country'] }],
  },
});

export const currency = table('Janitorial/currency', {
  columns: 'xml1 xml2',
  readOnly: true,
  actions: { getCurrencyForUser: ({ records }) => records.find(currency) },
});

/** What new customers start with. */
export const customerTaxPrefs = table('Invoice/CustomerTaxPrefs', {
  columns: 'termId servicesTaxable serviceTaxId serviceTaxType productsTaxable productTaxType productTaxId',
  readOnly: true,
  actions: { getCustomerTaxPrefs_byUser: ({ records }) => records.first(customerTaxPrefs, {}) },
});

export const invoicePrefs = table('Invoice/InvoicePrefs', {
  columns: 'attachPDF',
  readOnly: true,
  actions: { getInvoicePrefs_byUser: ({ records }) => records.first(invoicePrefs, {}) },
});

/** An account may have none; the plain look-up answers the list. */
export const inspectionPrefs = table('Janitorial/InspectionUserPrefs', {
  columns: `
    userid useStandardEmail scoreGoal useAutoTicketCreation lastTemplateNumber lastInspectionNumber defaultRatingId
    goalByArea bestAndTargetedAreas bestAndTargetedItems scoreHistory historyCount useStandardInspEmail`,
});

export const timePrefs = table('Janitorial/EmployeeTimePrefs', {
  columns: `
    userId workdayBegin initialView lateAlert lateAlertMin payrollPeriod payrollStartDay payrollStartDate
    contactSupervisor primarySupervisorId daySort altCheckInPhone`,
  actions: {
    // Gives undefined instead of failing when there is no record.
    getWorkday: ({ records }) => records.first(timePrefs, {})?.['workdayBegin'],
    getContactSupervisor: ({ records }) => records.find(timePrefs),
  },
});
