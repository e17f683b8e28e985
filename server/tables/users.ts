/*
 * Answers questions about the caller's company, its formats and its standing. The account is taken
 * from the signed-in user, so no action here reads an account id from the request.
 */
import type { Call } from '../api/call.ts';
import { table } from '../store/table.ts';

/** The accounts: a company and its preferences. The site keeps them, so that one can be opened. */
export const users = table('Janitorial/Users', {
  columns: `
    companyname companyPhone address city state zip country email contactfirstname contactlastname title
    logo logoNum unitType trackGPS
    dateFormat_bid numFormatThou_bid numFormatDec_bid
    dateFormat_invoice numFormatThou_invoice numFormatDec_invoice`,
  readOnly: true,
  actions: {
    checkIsUser: ({ user }) => {
      // The reply carries texts, '1' or '0', and not booleans.
      const flag = user.isActive ? '1' : '0';
      return { isUser: flag, accountSwitch: flag };
    },
    getBidsDatePreference: company,
    getOtherDatePreference: company,
    getNumberFormatting_invoice: company,
    getUserCompanyInfo: company,
    // The same record as the other preferences give, but in a list of one.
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
  },
});

/**
 * Counts on a stored row for the signed-in user's account. The `!` only satisfies the type check
 * and supplies nothing when the row is absent.
 */
function company({ site, user }: Call) {
  return site.own.get(users, user.account)!;
}
