import { Refusal } from '../refusal.ts';
import type { Table, Value } from './table.ts';

/** The form in which a value is kept, so that 12, "12" and 12.0 are one value. */
export function toStored(table: Table, column: string, value: unknown): string | null {
  if (value === null || value === undefined) return null;
  if (typeof value === 'boolean') return value ? '1' : '0';
  if (typeof value === 'object') throw new Refusal(400, `${column} must be a plain value`);
  const text = String(value);
  if (!text || !table.dates.includes(column)) return text;
  const moment = toUtcIso(text);
  return table.days.includes(column) ? `${moment.slice(0, 10)}T00:00:00.000Z` : moment;
}

const sentDate = /^(\d{4}([-/])\d\d\2\d\d)(?:[T ](\d\d:\d\d:\d\d(?:\.\d{3})?)Z?)?$/;

/** Reads the "2024/03/05 14:07:00" of the app, ISO texts and days, all of them UTC, and Unix seconds. */
export function toUtcIso(text: string): string {
  if (/^\d{9,11}$/.test(text)) return new Date(Number(text) * 1000).toISOString();
  const [, day, , time = '00:00:00'] = sentDate.exec(text) ?? [];
  const date = new Date(`${day?.replaceAll('/', '-')}T${time}Z`);
  if (Number.isNaN(date.getTime())) throw new Refusal(400, `"${text}" is not a date`);
  return date.toISOString();
}

export const isOn = (value: unknown) => String(value) === '1';

export const sameId = (a: Value | undefined, b: unknown) => a != null && b != null && String(a) === String(b);
