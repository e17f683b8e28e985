import { DateTime } from 'luxon';

/** The demo company's days are told from the day on which its data was made, so that "next week" is ahead. */
export const daysFromNow = (days: number) => new Date(Date.now() + days * 24 * 3600_000).toISOString();

const zone = 'America/Los_Angeles';

/** That many days from today by the company's own calendar, as "YYYY-MM-DD". */
export const companyDay = (days: number) => DateTime.now().setZone(zone).plus({ days }).toISODate()!;

/** The moment at which the company's clock shows this hour of that day; 18.5 is half past six in the evening. */
export const companyTime = (days: number, hour: number) =>
  DateTime.fromISO(companyDay(days), { zone }).plus({ hours: hour }).toJSDate().toISOString();

/** The work day of a moment. It starts at four in the morning. */
export const companyWorkday = (moment: Date) =>
  DateTime.fromJSDate(moment, { zone }).minus({ hours: 4 }).toISODate()!;
