import { Pipe, type PipeTransform } from '@angular/core';

type Amount = number | string | null | undefined;

/** Hours worked as "1,234:40", or the default when hours or minutes are missing. */
export function timesheetHrsMin(defaultText: string, hours: Amount, minutes: Amount): string {
  const worked = parseFloat(String(hours));
  if (Number.isNaN(worked) || Number.isNaN(parseInt(String(minutes)))) return defaultText;
  return `${worked.toLocaleString('en-US')}:${`0${minutes}`.slice(-2)}`;
}

@Pipe({ name: 'svTimesheetHrsMin' })
export class TimesheetHrsMin implements PipeTransform {
  readonly transform = timesheetHrsMin;
}
