import { formatDate } from '@/common/Time/dateLibrary';
import { asShown, type WallClockDate } from '@/common/Time/wallClock';

/** Strict: the text must be exactly what the pattern gives for some day, such as "02/29/2024" for "MM/DD/YYYY". */
export function readDate(text: string, pattern: string): WallClockDate | null {
  const part = (letters: string) => {
    const start = pattern.indexOf(letters);
    return Number(text.slice(start, start + letters.length));
  };
  const date = asShown(new Date(part('YYYY'), part('MM') - 1, part('DD')));
  return !Number.isNaN(date.getTime()) && formatDate(date, pattern) === text ? date : null;
}
