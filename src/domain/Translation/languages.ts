import type { Language } from '@/wiring/sessionUser';

const languages: Record<Language, { name: string; detectedAs: readonly string[] }> = {
  en: { name: 'English', detectedAs: ['en'] },
  'fr-CA': { name: 'French', detectedAs: ['fr', 'fr-CA'] },
  'es-MX': { name: 'Spanish', detectedAs: ['es', 'es-MX'] },
};

/** The app's language for a detected one; nothing for one that the app doesn't speak. */
export function supportedLanguage(detected: string): Language | undefined {
  const codes = Object.keys(languages) as Language[];
  return codes.find((code) => languages[code].detectedAs.includes(detected));
}

export function languageName(code: string): string | undefined {
  return languages[code as Language]?.name;
}
