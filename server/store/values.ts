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

/** Reads the server's own form and the "2024/03/05 14:07:00" of the app, both of them UTC, and Unix seconds. */
export function toUtcIso(text: string): string {
  if (/^\d{9,11}$/.test(text)) return new Date(Number(text) * 1000).toISOString();
  const [, day, time = '00:00:00'] =
    /^(\d{4}[-/]\d\d[-/]\d\d)(?:[T ](\d\d:\d\d.*?))?Z?$/.exec(text.trim()) ?? [];
  const date = new Date(`${day?.replaceAll('/', '-')}T${time}Z`);
  if (Number.isNaN(date.getTime())) throw new Refusal(400, `"${text}" is not a date`);
  return date.toISOString();
}

export const isOn = (value: unknown) => String(value) === '1';

export const sameId = (a: Value | undefined, b: unknown) => a != null && b != null && String(a) === String(b);
