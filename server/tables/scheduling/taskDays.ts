import { DateTime } from 'luxon';
import type { Call } from '../../api/call.ts';
import type { Fields, Row, Value } from '../../store/table.ts';
import { calendarPrefs } from '../account/tables.ts';
import { scheduledMoment } from '../tickets/readTicket.ts';

export function zoneOf({ records, user }: Pick<Call, 'records' | 'user'>): string {
  return String(records.first(calendarPrefs, { userAccess_id: user.accessId })?.['phpTimeZone'] ?? 'UTC');
}

export const todayIn = (zone: string) => DateTime.now().setZone(zone).toISODate()!;

/** "YYYY-MM-DD" for people in the zone; empty for an unscheduled task. */
export function scheduledDay(task: Row, zone: string): string {
  const moment = scheduledMoment(task);
  if (!moment) return '';
  return DateTime.fromISO(String(moment), { zone: task['startTime'] ? zone : 'utc' }).toISODate()!;
}

/** The stored schedule of a task on that day with the template's clock times, whatever the day's offset. */
export function scheduleOn(day: string, { startTime, endTime }: Row, zone: string): Fields {
  if (!startTime || !endTime) return { scheduledDate: day, startTime: null, endTime: null };
  const onDay = (time: Value) => {
    const { hour, minute } = DateTime.fromISO(String(time), { zone });
    return DateTime.fromISO(day, { zone }).set({ hour, minute });
  };
  const [start, end] = [onDay(startTime), onDay(endTime)];
  return {
    scheduledDate: start.toUTC().toISODate(),
    startTime: start.toUTC().toISO(),
    endTime: (end > start ? end : end.plus({ days: 1 })).toUTC().toISO(),
  };
}
