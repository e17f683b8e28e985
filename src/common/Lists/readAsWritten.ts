import { clockIn, readMoment } from '@/common/Time/dateLibrary';
import { dateShowing, type WallClockDate } from '@/common/Time/wallClock';

/** Shows a date of the server as it is written, in no other time zone. Undefined when it is none. */
export function readAsWritten(value: string | WallClockDate | null | undefined): WallClockDate | undefined {
  const date = value instanceof Date ? value : dateShowing(clockIn(readMoment(value), 'UTC'));
  return Number.isNaN(date.getTime()) ? undefined : date;
}
