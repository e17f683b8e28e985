import { DateTime, IANAZone } from 'luxon';

/** The demo company's days are told from the day on which its data was made, so that "next week" is ahead. */
export const daysFromNow = (days: number) => new Date(Date.now() + days * 24 * 3600_000).toISOString();

/** The company's. `npm start` gives it the machine's, so that today's jobs are today's for whoever tries the app. */
export const zone = knownZone(process.env['DEMO_ZONE']) ?? 'America/Los_Angeles';

/** A machine without a time zone calls it "Etc/Unknown", which no date can be told in. */
function knownZone(name: string | undefined): string | undefined {
  return name && IANAZone.isValidZone(name) ? name : undefined;
}

/** The work day of a moment. It starts at four in the morning. */
export const companyWorkday = (moment: Date) =>
  DateTime.fromJSDate(moment, { zone }).minus({ hours: 4 }).toISODate()!;

/** That many days from the company's current work day, as "YYYY-MM-DD": a cleaner has work today at 2 a.m. too. */
export const companyDay = (days: number) =>
  DateTime.fromISO(companyWorkday(new Date())).plus({ days }).toISODate()!;

/** The same from its calendar day, for what the office sends. */
export const calendarDay = (days: number) => DateTime.now().setZone(zone).plus({ days }).toISODate()!;

/** The moment at which the company's clock shows this hour of that day; 18.5 is half past six in the evening. */
export const companyTime = (days: number, hour: number) =>
  DateTime.fromISO(companyDay(days), { zone }).plus({ hours: hour }).toJSDate().toISOString();
