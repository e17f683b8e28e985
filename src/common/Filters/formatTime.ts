import { Pipe, type PipeTransform } from '@angular/core';
import { asShown, clockTimeOf, type ClockTime } from '@/common/Time/wallClock';

/**
 * A clock time, or that of a date as its own fields show it: "3:05p", "12:00a". For a moment in the user's zone give
 * the clock time: a date can't show the hour that the device's zone skips.
 */
export function formatTime(time: ClockTime | Date | string | null | undefined): string {
  if (!time) return '';
  const { hour, minute } = clockTimeOf(
    typeof time === 'string' || time instanceof Date ? asShown(new Date(time)) : time,
  );
  if (Number.isNaN(hour)) return '';
  return `${hour % 12 || 12}:${String(minute).padStart(2, '0')}${hour < 12 ? 'a' : 'p'}`;
}

@Pipe({ name: 'svFormatTime' })
export class FormatTime implements PipeTransform {
  readonly transform = formatTime;
}
