/*
 * Translates the fixed labels for how often something is done. The table becomes a map once, when
 * the module loads, keyed by the English label without its blanks, slashes, dots and hyphens. A
 * lookup reduces its label in the same way and then picks the language. Only English labels are
 * keys, so one that is already in Spanish or French comes back unchanged.
 */
import type { Language } from '@/wiring/sessionUser';

/** How often something is cleaned: English, Spanish, French. */
const labels: readonly [string, string, string][] = [
  ['1 day/wk.', '1 día/sem.', '1 jour/sem.'],
  ['2 days/wk.', '2 días/sem.', '2 jours/sem.'],
  ['3 days/wk.', '3 días/sem.', '3 jours/sem.'],
  ['4 days/wk.', '4 días/sem.', '4 jours/sem.'],
  ['5 days/wk.', '5 días/sem.', '5 jours/sem.'],
  ['6 days/wk.', '6 días/sem.', '6 jours/sem.'],
  ['7 days/wk.', '7 días/sem.', '7 jours/sem.'],
  ['8 times/wk.', '8 veces/sem.', '8 fois/sem.'],
  ['9 times/wk.', '9 veces/sem.', '9 fois/sem.'],
  ['10 times/wk.', '10 veces/sem.', '10 fois/sem.'],
  ['12 times/wk.', '12 veces/sem.', '12 fois/sem.'],
  ['14 times/wk.', '14 veces/sem.', '14 fois/sem.'],
  ['15 times/wk.', '15 veces/sem.', '15 fois/sem.'],
  ['18 times/wk.', '18 veces/sem.', '18 fois/sem.'],
  ['21 times/wk.', '21 veces/sem.', '21 fois/sem.'],
  ['Annual', 'Anual', 'Annuel'],
  ['As needed', 'Según sea necesario', 'Selon les besoins'],
  ['Do not use', 'No utilice', 'Ne pas utiliser'],
  ['Every other mo.', 'Cada otra mes', 'Toutes les autres mois'],
  ['Every other wk.', 'Cada otra sem.', 'Toutes les autres sem.'],
  ['Monthly', 'Mensual', 'Mensuel'],
  ['Qtrly.', 'Trimestral', 'Trimestriel'],
  ['Semi-annual', 'Semi-anual', 'Semestriel'],
  ['Twice per mo.', 'Dos veces por mes', 'Deux fois par mois'],
];

/** Stored labels differ in their blanks and punctuation. */
const keyOf = (label: string) => label.replace(/[/.\-\s]/g, '');

/**
 * A language added to `Language` needs a column here too: the cast keeps the compiler from asking
 * for it.
 */
const byKey = new Map(
  labels.map(([en, es, fr]) => [keyOf(en), { en, 'es-MX': es, 'fr-CA': fr } as Record<Language, string>]),
);

/** A label that isn't in the table stays as it is. */
export function frequencyLabel(label: string, language: Language): string {
  // '1 day / wk' and '1 day/wk.' both become '1daywk'. Case still counts, so 'monthly' finds
  // nothing.
  return byKey.get(keyOf(label))?.[language] ?? label;
}
