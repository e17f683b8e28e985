/*
 * Works out the days on which a recurring template is due, by testing each day of the range
 * against its frequency. Weeks, months and intervals are counted from the template's start date,
 * not from the start of the range, so the result doesn't depend on when it is asked for.
 */
import { DateTime } from 'luxon';
import type { Row } from '../../store/table.ts';
import { isOn } from '../../store/values.ts';

/** The days from `first` to `last` on which a template has a task. Days are "YYYY-MM-DD". */
export function recurringDays(template: Row, first: string, last: string): string[] {
  const start = dayAt(String(template['startDate']));
  const end = template['endDate']
    ? DateTime.min(dayAt(String(template['endDate'])), dayAt(last))
    : dayAt(last);
  const days: string[] = [];
  // When the end lies before the later of the two starts, the loop doesn't run and the list is
  // empty.
  for (let day = DateTime.max(start, dayAt(first)); day <= end; day = day.plus({ days: 1 })) {
    if (isDue(template, start, day)) days.push(day.toISODate()!);
  }
  return days;
}

/**
 * In UTC no day is cut or stretched by daylight saving, so differences come out as whole days.
 */
const dayAt = (text: string) => DateTime.fromISO(text, { zone: 'utc' }).startOf('day');

function isDue(template: Row, start: DateTime, day: DateTime): boolean {
  const interval = Number(template['frequencyDays']) || (template['frequency'] === 'Bi-Weekly' ? 2 : 1);
  const daysSinceStart = day.diff(start, 'days').days;
  // Sunday is 64, Saturday 1.
  const mask = Number(template['daysOfWeek']) || 64 >> (start.weekday % 7);
  const isChosenWeekday = Boolean(mask & (64 >> (day.weekday % 7)));
  switch (template['frequency']) {
    case 'Daily':
      return true;
    case 'Every...':
      return daysSinceStart % interval === 0;
    case 'Weekly':
    case 'Bi-Weekly':
      // Weeks run from Sunday. With a bi-weekly start on Wednesday 5 June 2030, Monday the 10th
      // gives (5 + 3) / 7, week 1, and is left out; Monday the 17th gives (12 + 3) / 7, week 2,
      // and is due.
      return isChosenWeekday && Math.floor((daysSinceStart + (start.weekday % 7)) / 7) % interval === 0;
    case 'Monthly': {
      if (((day.year - start.year) * 12 + day.month - start.month) % interval) return false;
      if (template['monthlyDayType'] === 'dayOfWeek') {
        // Compares the how-manieth weekday of the month: a start on the 10th gives 2, so the
        // second one is due.
        return isChosenWeekday && Math.ceil(day.day / 7) === Math.ceil(start.day / 7);
      }
      // A start on the 31st falls on the 30th in June.
      return day.day === Math.min(isOn(template['lastOfMonth']) ? 31 : start.day, day.daysInMonth!);
    }
    // Any other frequency gives a single task, on the start date.
    default:
      return daysSinceStart === 0;
  }
}
