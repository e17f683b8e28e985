import type { ShownChecklistArea, ChecklistTaskRow } from '@/domain/Checklists/checklist';
import type { AreaParts } from '@/domain/Checklists/checklistAreaReader';
import type { ImageRow } from '@/domain/Images/galleryImage';
import type { Language } from '@/wiring/sessionUser';

export interface NamedArea extends ShownChecklistArea {
  name: string | null;
  nameLang: string | null;
}

/** An area on screen, with its tasks and photos. */
export interface ShownArea {
  area: NamedArea;
  tasks: readonly ChecklistTaskRow[];
  /** Those of the server, then those that wait on the phone. */
  images: readonly ImageRow[];
}

export function toShownArea({ area, tasks, images }: AreaParts, waiting: readonly ImageRow[]): ShownArea {
  const { customName, customNameLang, originalName, originalNameLang } = area;
  const named = customName
    ? { name: customName, nameLang: customNameLang }
    : { name: originalName, nameLang: originalNameLang };
  return { area: { ...area, ...named }, tasks, images: [...images, ...waiting] };
}

/** Whatever isn't "0" counts as ticked. */
export const tickedIds = (tasks: readonly ChecklistTaskRow[]): ReadonlySet<string> =>
  new Set(tasks.filter(({ isDone }) => String(isDone) !== '0').map(({ id }) => id));

export const countTicked = (tasks: readonly { id: string }[], ticked: ReadonlySet<string>): number =>
  tasks.filter(({ id }) => ticked.has(id)).length;

const between: Record<Language, string> = { en: 'of', 'es-MX': 'de', 'fr-CA': 'sur' };

/** "3 of 12" in the language of the name beside it; without a word in one that the app doesn't speak. */
export function progressText(completed: number, total: number, language: string | null | undefined): string {
  const word = Object.hasOwn(between, language ?? '') ? between[language as Language] : '';
  return [completed, word, total].filter((part) => part !== '').join(' ');
}
