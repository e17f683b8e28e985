import { clockIn, formatDate, readMoment, type ZoneName } from '@/common/Time/dateLibrary';
import { dateShowing } from '@/common/Time/wallClock';

/** When somebody signed, such as "7/4/2026 2:05 PM". */
export function signedAtText(time: string, zone: ZoneName): string {
  return formatDate(dateShowing(clockIn(readMoment(time), zone)), 'M/D/YYYY h:mm A');
}
