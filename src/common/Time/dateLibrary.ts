import { DateTime, IANAZone, Settings, SystemZone } from 'luxon';
import type { WallClock, WallClockDate } from './wallClock';

// The only file that knows the date library.

// Named here, or the library asks the browser for the device's, which takes long the first time.
Settings.defaultLocale = 'en-US';

/** Without a known time zone, such as before the user's preferences are there, the device's own is the best guess. */
export type ZoneName = string | null | undefined;

const aDay = 24 * 60 * 60 * 1000;

/** What a clock in the zone shows at that moment. */
export function clockIn(moment: Date, zone: ZoneName): WallClock {
  const time = moment.getTime();
  const shown = new Date(time + offsets(zone).offsetAt(time));
  return {
    year: shown.getUTCFullYear(),
    month: shown.getUTCMonth() + 1,
    day: shown.getUTCDate(),
    hour: shown.getUTCHours(),
    minute: shown.getUTCMinutes(),
    second: shown.getUTCSeconds(),
    millisecond: shown.getUTCMilliseconds(),
  };
}

/**
 * The moment at which a clock in the zone shows this. Around a daylight saving change, a repeated time gives the
 * first moment, and a skipped time moves forward by the gap.
 */
export function momentOf(clock: WallClock, zone: ZoneName): Date {
  const { year, month, day: date, hour, minute, second, millisecond } = clock;
  const inUtc = Date.UTC(year, month - 1, date, hour, minute, second, millisecond);
  const { offsetAt } = offsets(zone);
  const [before, after] = [inUtc - aDay, inUtc + aDay].map((nearby) => inUtc - offsetAt(nearby));
  const isReal = (candidate: number) => candidate + offsetAt(candidate) === inUtc;
  return new Date(!isReal(before) && isReal(after) ? after : before);
}

/** "2026/12/28 17:00:00" or ISO: with slashes or dashes, a "T" or a blank, with a zone or without, or a day alone. */
const serverDate = /^(\d{4})([-/])(\d\d)\2(\d\d)(?:[T ](\d\d:\d\d(?::\d\d(?:\.\d+)?)?)(Z|[+-]\d\d:\d\d)?)?$/;

/**
 * Reads any date of the server, which is in UTC unless it says otherwise. One that can't be read, such as
 * "0000-00-00", gives an invalid date, for which `formatDate` writes nothing.
 */
export function readMoment(text: string | null | undefined): Date {
  const [, year, , month, day, time = '00:00', zone = 'Z'] = serverDate.exec(text?.trim() ?? '') ?? [];
  return new Date(`${year}-${month}-${day}T${time}${zone}`);
}

/** To compare dates by, since texts in two forms don't sort. What has no date comes before all others. */
export const timeOf = (text: string | null | undefined): number => readMoment(text).getTime() || 0;

/**
 * A date as its own fields show it, in a pattern such as "ddd, D MMM, YYYY" or "MM/DD/YYYY hh:mm A". With its time give
 * the clock itself, since the device's own zone may skip that hour.
 */
export function formatDate(date: WallClockDate | WallClock, pattern: string): string {
  if (Number.isNaN(date instanceof Date ? date.getTime() : date.year)) return '';
  const shown =
    date instanceof Date ? DateTime.fromJSDate(date) : DateTime.fromObject({ ...date }, { zone: 'utc' });
  return shown.toFormat(libraryPattern(pattern));
}

/** A moment of the server as a clock in the zone shows it, or one in UTC without a zone. */
export function formatMoment(moment: string | null | undefined, pattern: string, zone?: ZoneName): string {
  return formatDate(clockIn(readMoment(moment), zone || 'UTC'), pattern);
}

/** The letters of the users' date patterns, and the library's. */
const letters: Record<string, string> = {
  YYYY: 'yyyy',
  MMMM: 'MMMM',
  MMM: 'MMM',
  MM: 'MM',
  M: 'M',
  DD: 'dd',
  D: 'd',
  dddd: 'EEEE',
  ddd: 'EEE',
  HH: 'HH',
  H: 'H',
  hh: 'hh',
  h: 'h',
  mm: 'mm',
  ss: 'ss',
  A: 'a',
};

/** Any other letters are quoted as literal text. */
function libraryPattern(pattern: string): string {
  return pattern.replace(/([A-Za-z])\1*/g, (run) => letters[run] ?? `'${run}'`);
}

/** By zone and day, unless it changes on that day. Browsers take long to tell it, and long lists ask for each row. */
const offsetsOfDays = new Map<string, number | undefined>();

/** In milliseconds. */
function offsets(name: ZoneName) {
  const zone = zoneNamed(name);
  const read = (moment: number) => zone.offset(moment) * 60_000;
  // The device's own is quick to tell, and another one once its owner has travelled.
  if (!(zone instanceof IANAZone)) return { offsetAt: read };
  const offsetAt = (moment: number): number => {
    const day = Math.floor(moment / aDay);
    const key = `${zone.name} ${day}`;
    if (!offsetsOfDays.has(key)) {
      const offset = read(day * aDay);
      offsetsOfDays.set(key, offset === read((day + 1) * aDay) ? offset : undefined);
    }
    return offsetsOfDays.get(key) ?? read(moment);
  };
  return { offsetAt };
}

function zoneNamed(name: ZoneName) {
  const zone = IANAZone.create(name ?? '');
  return zone.isValid ? zone : SystemZone.instance;
}
