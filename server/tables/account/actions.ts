/*
 * Serves the company, calendar and currency settings that the app's screens ask for. The company
 * replies are cut from `user.company`, which comes with the call, so they read no table; the
 * calendar preferences and currencies are looked up in the records. The shapes differ from action
 * to action: some give the bare object, some a list of one, one a single value.
 */
import { actionsOf } from '../../api/actions.ts';
import type { Call } from '../../api/call.ts';
import { calendarPrefs, currency, users } from './tables.ts';

export const usersActions = actionsOf(users, {
  getBidsDatePreference: company,
  getOtherDatePreference: company,
  getNumberFormatting_invoice: company,
  getUserCompanyInfo: company,
  getBidNumFormat: (call) => [company(call)],
  getUnitType: (call) => company(call)['unitType'],
  // Renames the company's columns to the names this reply uses; the date format is the invoice
  // one, sent as `inspectionsDatePref`.
  getUserInfoForReview: (call) => {
    const { companyname, address, city, state, zip, logo, dateFormat_invoice } = company(call);
    return {
      companyName: companyname,
      companyAddress: address,
      companyCity: city,
      companyState: state,
      companyZip: zip,
      companyLogo: logo,
      inspectionsDatePref: dateFormat_invoice,
    };
  },
});

function company({ user }: Call) {
  return user.company;
}

export const calendarPrefsActions = actionsOf(calendarPrefs, {
  getUserPrefs: ({ records, user }) => records.first(calendarPrefs, { userAccess_id: user.accessId }),
  getCountryByUserAccessId: ({ user }) => [{ name: user.company['country'] }],
});

export const currencyActions = actionsOf(currency, {
  getCurrencyForUser: ({ records }) => records.find(currency),
});
