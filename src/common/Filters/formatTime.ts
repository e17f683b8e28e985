import { Pipe, type PipeTransform } from '@angular/core';

/** The clock time of a date as its own fields show it: "3:05p", "12:00a". */
export function formatTime(time: Date | string | null | undefined): string {
  const date = new Date(time ?? '');
  if (Number.isNaN(date.getTime())) return '';
  const hours = date.getHours();
  const minutes = String(date.getMinutes()).padStart(2, '0');
  return `${hours % 12 || 12}:${minutes}${hours < 12 ? 'a' : 'p'}`;
}

@Pipe({ name: 'svFormatTime' })
export class FormatTime implements PipeTransform {
  readonly transform = formatTime;
}
