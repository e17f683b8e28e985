import type { Language } from '@/wiring/sessionUser';

export interface LanguageOption {
  displayName: string;
  value: Language;
}

const french: LanguageOption = { displayName: 'French', value: 'fr-CA' };

export const languageOptions: readonly LanguageOption[] = [
  { displayName: 'English', value: 'en' },
  { displayName: 'Spanish', value: 'es-MX' },
  french,
];

/** Whatever the server holds that is neither English nor Spanish counts as French. */
export function optionFor(stored: string | undefined): LanguageOption {
  return languageOptions.find(({ value }) => value === stored) ?? french;
}
