import { clockIn, formatDate, readMoment, type ZoneName } from '@/common/Time/dateLibrary';

/** When somebody signed, such as "7/4/2026 2:05 PM". */
export function signedAtText(time: string, zone: ZoneName): string {
  return formatDate(clockIn(readMoment(time), zone), 'M/D/YYYY h:mm A');
}
