import { Injectable } from '@angular/core';

/** The sum of the chosen days' values, from Sunday's 64 to Saturday's 1. */
type Mask = number | string | null | undefined;
type LanguageCode = string | null | undefined;

const days = ['Sun', 'Mon', 'Tue', 'Wed', 'Thu', 'Fri', 'Sat'] as const;
export type DayMap = Partial<Record<(typeof days)[number], string>>;

const everyDay = 127;
const englishLetters = 'SMTWRFS';
const spanishLetters = 'DLMXJVS';
/** French readers get the Spanish letters too. */
const readSpanishLetters: LanguageCode[] = ['es', 'es-MX', 'fr', 'fr-CA'];

/** The days on which janitorial work is done, as letters. */
@Injectable({ providedIn: 'root' })
export class FrequencyTextService {
  mapNumberToDays(mask: Mask, language?: LanguageCode): DayMap {
    const letters = readSpanishLetters.includes(language) ? spanishLetters : englishLetters;
    const bits = bitsOf(mask);
    return Object.fromEntries(days.flatMap((day, at) => (bits & (64 >> at) ? [[day, letters[at]]] : [])));
  }

  formJanitorialDaysText(mask: Mask): string {
    return Object.values(this.mapNumberToDays(mask)).join(' ');
  }

  /** Those of a task's days that are also days of its ticket. */
  formJanitorialDaysTextForTask(taskMask: Mask, ticketMask: Mask, language: LanguageCode): string {
    return Object.values(this.mapNumberToDays(bitsOf(taskMask) & bitsOf(ticketMask), language)).join(' ');
  }
}

/** A mask that is too large means every day; a negative or unreadable one, none. */
function bitsOf(mask: Mask): number {
  return Math.min(Math.max(Number(mask) || 0, 0), everyDay);
}
