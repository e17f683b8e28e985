import { table } from '../store/table.ts';

/** The accounts: a company and its preferences. */
export const users = table('Janitorial/Users', {
  columns: `
    companyname companyPhone address city state zip country email contactfirstname contactlastname title
    logo logoNum unitType trackGPS
    dateFormat_bid numFormatThou_bid numFormatDec_bid
    dateFormat_invoice numFormatThou_invoice numFormatDec_invoice`,
  readOnly: true,
  actions: {
    checkIsUser: ({ user }) => {
      const flag = user.isActive ? '1' : '0';
      return { isUser: flag, accountSwitch: flag };
    },
  },
});
