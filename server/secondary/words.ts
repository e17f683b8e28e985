import { spanishPhrases } from './phrases.ts';

export type Language = 'en' | 'es' | 'fr';

/** What people on a cleaning job write most, in a few words of each language. */
const table: Record<Language, string>[] = [
  { en: 'clean', es: 'limpio', fr: 'propre' },
  { en: 'dirty', es: 'sucio', fr: 'sale' },
  { en: 'floor', es: 'piso', fr: 'plancher' },
  { en: 'window', es: 'ventana', fr: 'fenêtre' },
  { en: 'bathroom', es: 'baño', fr: 'toilettes' },
  { en: 'kitchen', es: 'cocina', fr: 'cuisine' },
  { en: 'office', es: 'oficina', fr: 'bureau' },
  { en: 'trash', es: 'basura', fr: 'poubelle' },
  { en: 'please', es: 'por favor', fr: "s'il vous plaît" },
  { en: 'the', es: 'el', fr: 'le' },
  { en: 'is', es: 'está', fr: 'est' },
  { en: 'and', es: 'y', fr: 'et' },
  { en: 'today', es: 'hoy', fr: "aujourd'hui" },
  { en: 'tomorrow', es: 'mañana', fr: 'demain' },
  { en: 'broken', es: 'roto', fr: 'cassé' },
];

const wordPattern = /[\p{L}']+/gu;
const wordsOf = (text: string) => text.toLowerCase().match(wordPattern) ?? [];

const vocabulary: Record<Language, Set<string>> = {
  en: new Set(wordsOf([...table.map(({ en }) => en), ...Object.keys(spanishPhrases)].join(' '))),
  es: new Set(wordsOf([...table.map(({ es }) => es), ...Object.values(spanishPhrases)].join(' '))),
  fr: new Set(wordsOf(table.map(({ fr }) => fr).join(' '))),
};

/** Languages by how many words of the text they know; English when nobody knows any. */
export function detect(text: string): { LanguageCode: Language; Score: number }[] {
  const words = wordsOf(text);
  const known = (language: Language) => words.filter((word) => vocabulary[language].has(word)).length;
  return (['en', 'es', 'fr'] as const)
    .map((LanguageCode) => ({ LanguageCode, Score: words.length ? known(LanguageCode) / words.length : 0 }))
    .sort((a, b) => b.Score - a.Score);
}

const pairs = Object.entries(spanishPhrases);
const phrases: Record<string, Map<string, string>> = {
  'en-es': new Map(pairs),
  'es-en': new Map(pairs.map(([english, spanish]) => [spanish, english])),
};

/** A whole phrase, which may have numbers behind it, as in "Entrance 2" and "Floor 7 3". */
export function translatePhrase(text: string, from: Language, to: Language): string | undefined {
  const [, phrase, numbers] = /^(.*?)((?: \d+)*)$/s.exec(text)!;
  const translated = phrases[`${from}-${to}`]?.get(phrase);
  return translated && translated + numbers;
}

/**
 * Knows the phrases of the demo data. Elsewhere it puts known words into the other language, and marks a text
 * without any, so that one sees it was translated.
 */
export function translate(text: string, from: Language, to: Language): string {
  const phrase = translatePhrase(text, from, to);
  if (phrase) return phrase;
  let found = false;
  const translated = text.replace(wordPattern, (word) => {
    const row = table.find((entry) => entry[from] === word.toLowerCase());
    if (!row) return word;
    found = true;
    return /^\p{Lu}/u.test(word) ? row[to][0].toUpperCase() + row[to].slice(1) : row[to];
  });
  return found ? translated : `[${to}] ${text}`;
}
