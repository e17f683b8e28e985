import { Pipe, type PipeTransform } from '@angular/core';
import { clockTimeOf, type ClockTime, type WallClockDate } from '@/common/Time/wallClock';

/**
 * "3:05p", "12:00a". Convert a server timestamp with `clockIn` first, so that it shows in the user's time zone and not
 * in the device's.
 */
export function formatTime(time: ClockTime | WallClockDate | null | undefined): string {
  if (!time) return '';
  const { hour, minute } = clockTimeOf(time);
  if (Number.isNaN(hour)) return '';
  return `${hour % 12 || 12}:${String(minute).padStart(2, '0')}${hour < 12 ? 'a' : 'p'}`;
}

@Pipe({ name: 'svFormatTime' })
export class FormatTime implements PipeTransform {
  readonly transform = formatTime;
}
