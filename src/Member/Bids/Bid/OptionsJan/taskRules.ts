import { fitInDay, tooManyHours } from '@/domain/Bids/Areas/dayPorterRules';
import type { Density, RoomMeasurement } from '@/domain/Bids/Records/bidArea';
import type { Frequency, ItemTask } from '@/domain/Bids/Records/bidWork';
import type { Numeric } from '@/domain/Bids/Records/wire';

/** As typed: a field may be empty. */
export interface TaskTime {
  hours: Numeric | null;
  minutes: Numeric | null;
}

const amount = (value: Numeric | null) => Math.max(0, Number(value) || 0);

export const totalMinutes = ({ hours, minutes }: TaskTime) => amount(hours) * 60 + amount(minutes);

/** A message for each part that no day has, for `hasAll`. */
export const timeLimits = ({ hours, minutes }: TaskTime): Record<string, boolean> => ({
  [tooManyHours]: fitInDay(hours),
  'An hour has only 60 minutes': amount(minutes) <= 60,
});

export const timeOf = (total: Numeric | null): TaskTime => ({
  hours: Math.floor(amount(total) / 60),
  minutes: amount(total) % 60,
});

/** The frequency that the user chose for a task, or else its standard one. */
export function effectiveFrequency(task: ItemTask, frequencies: readonly Frequency[]): Frequency | undefined {
  const id = Number(task.userfrequencyid) || Number(task.frequencyid);
  return frequencies.find(({ frequencyid }) => Number(frequencyid) === id);
}

export interface Difficulty {
  key: string;
  value: Density;
}

export const difficulties: readonly Difficulty[] = [
  { key: 'Light', value: 'light' },
  { key: 'Average', value: 'average' },
  { key: 'Heavy', value: 'heavy' },
];

/** An area has a difficulty only when all of its rooms agree. */
export function difficultyOf(rooms: readonly RoomMeasurement[]): Difficulty | undefined {
  const density = rooms.at(0)?.density;
  if (!density || rooms.some((room) => room.density !== density)) return undefined;
  return difficulties.find(({ value }) => value.includes(density.toLowerCase()));
}

/** Ascending: numbers by value, texts without regard to case. */
export function sortedBy<Row>(rows: readonly Row[], field: keyof Row): Row[] {
  const keyOf = (row: Row) =>
    typeof row[field] === 'number' ? row[field] : String(row[field]).toLowerCase();
  return [...rows].sort((a, b) => Number(keyOf(a) > keyOf(b)) - Number(keyOf(a) < keyOf(b)));
}

/** The choices of a count drop-down. */
export const oneTo = (last: number) => Array.from({ length: last }, (_, at) => at + 1);
