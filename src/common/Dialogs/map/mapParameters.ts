import type { DateOrder } from '@/common/Account/Preferences/dateOrder';
import { clockIn, formatDate, readMoment } from '@/common/Time/dateLibrary';
import { weekdayPattern } from '@/common/Time/dayPatterns';

type Text = string | null;

/** A customer or one of its buildings, which keep their names under different fields. */
export interface MapBuilding {
  buildingName?: Text;
  customerName?: Text;
  name?: Text;
  buildingname?: Text;
  address?: Text;
  city?: Text;
  state?: Text;
  zip?: Text;
}

/** A check-in or check-out. Its date, time and work day are ISO texts that show the user's clock. */
export interface MapTimesheet {
  checkIn: boolean;
  datePref: DateOrder;
  date: string;
  time: string;
  workday?: Text;
  employeeName: string;
  primaryBuilding?: Text;
  /** "General", "Travel" or the task's number. */
  taskNumber: string;
  taskName?: Text;
  /** Without a position it was made by phone. */
  lat?: string | number | null;
  long?: string | number | null;
  accuracy?: string | number | null;
  altCheckInPhone?: Text;
  altCheckInNotes?: Text;
  altBuildingName?: Text;
  altCustomerName?: Text;
}

export type MapParameters = { building: MapBuilding } | { timesheet: MapTimesheet };

/** Name, street and town. */
export function linesOfBuilding(building: MapBuilding): string[] {
  const { buildingName, customerName, name, buildingname, address, city, state, zip } = building;
  return [
    buildingName || customerName || name || buildingname || '',
    address ?? '',
    [city, state, zip].filter(Boolean).join(' '),
  ];
}

export const directionOf = ({ checkIn }: MapTimesheet) => (checkIn ? 'Check In' : 'Check Out');

export function linesOfTimesheet(timesheet: MapTimesheet): string[] {
  const { datePref, date, time, workday, employeeName, primaryBuilding, taskNumber, taskName } = timesheet;
  const show = (moment: string, pattern: string) => formatDate(clockIn(readMoment(moment), 'UTC'), pattern);
  const day = weekdayPattern(datePref);
  return [
    employeeName,
    primaryBuilding ?? '',
    taskNumber,
    taskName ?? '',
    show(date, day),
    `${directionOf(timesheet)}: ${show(time, 'h:mm A')}`,
    workday ? `Workday: ${show(workday, day)}` : '',
  ].filter(Boolean);
}

/** Where somebody without a position says to be. A task has its own building. */
export function phoneCheckInPlace(timesheet: MapTimesheet): string {
  const { taskNumber, altBuildingName, altCustomerName } = timesheet;
  if (taskNumber !== 'General' && taskNumber !== 'Travel') return '';
  return altBuildingName ? `${altBuildingName} (${altCustomerName})` : (altCustomerName ?? '');
}
