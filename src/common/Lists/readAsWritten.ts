import { asShown, type WallClockDate } from '@/common/Time/wallClock';

const dateAndTime = /^(\d{4})[-/](\d\d)[-/](\d\d)(?:[T ](\d\d):(\d\d)(?::(\d\d))?)?/;

/** Parses a server date as wall-clock time, ignoring its time zone. Undefined when it is no date. */
export function readAsWritten(value: string | WallClockDate | null | undefined): WallClockDate | undefined {
  if (value instanceof Date) return Number.isNaN(value.getTime()) ? undefined : value;
  const parts = dateAndTime.exec(value ?? '')?.slice(1);
  if (!parts) return undefined;
  const [year, month, day, hour, minute, second] = parts.map((part) => Number(part ?? 0));
  const date = asShown(new Date(year, month - 1, day, hour, minute, second));
  // A day that doesn't exist, such as "0000-00-00", rolls over into another month.
  return date.getMonth() === month - 1 ? date : undefined;
}
