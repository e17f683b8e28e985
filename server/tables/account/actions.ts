import { actionsOf } from '../../api/actions.ts';
import type { Call } from '../../api/call.ts';
import { calendarPrefs, currency, users } from './tables.ts';

export const usersActions = actionsOf(users, {
  checkIsUser: ({ user }) => {
    const flag = user.isActive ? '1' : '0';
    return { isUser: flag, accountSwitch: flag };
  },
  getBidsDatePreference: company,
  getOtherDatePreference: company,
  getNumberFormatting_invoice: company,
  getUserCompanyInfo: company,
  getBidNumFormat: (call) => [company(call)],
  getUnitType: (call) => company(call)['unitType'],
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

function company({ site, user }: Call) {
  return site.own.get(users, user.account)!;
}

export const calendarPrefsActions = actionsOf(calendarPrefs, {
  getUserPrefs: ({ records, user }) => records.first(calendarPrefs, { userAccess_id: user.accessId }),
  getCountryByUserAccessId: ({ site, user }) => [{ name: site.own.get(users, user.account)?.['country'] }],
});

export const currencyActions = actionsOf(currency, {
  getCurrencyForUser: ({ records }) => records.find(currency),
});
