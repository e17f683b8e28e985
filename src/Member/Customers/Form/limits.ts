import { joinAddresses, splitAddresses } from '@/common/Widgets/emailChips/addresses';
import type { FormLayout, FormRecord, TextKey } from './formLayout';

/** What an address takes up besides its own letters when another one follows it. */
const separatorLength = 2;

export function fitsInList(addresses: readonly string[], added: string, limit: number): boolean {
  return addresses.reduce((total, { length }) => total + length + separatorLength, added.length) <= limit;
}

/** Texts that came from the server or from an address suggestion may be longer than one could type. */
export function cutToLimits<T extends FormRecord>(record: T, limits: FormLayout['limits']): T {
  const cut: Partial<FormRecord> = {};
  for (const [key, limit] of Object.entries(limits) as [TextKey, number][]) {
    const text = record[key];
    if (text) cut[key] = key.endsWith('email') ? cutList(text, limit) : cutText(text, limit);
  }
  return { ...record, ...cut };
}

/** Ends before a character that the limit would halve, such as an emoji. */
function cutText(text: string, limit: number): string {
  return text.length > limit
    ? text.slice(0, new Intl.Segmenter().segment(text).containing(limit)?.index)
    : text;
}

/** Half an address is none, so the list ends before the first one that doesn't fit. */
function cutList(text: string, limit: number): string {
  const addresses = splitAddresses(text);
  let total = 0;
  const fitting = addresses.filter(({ length }, at) => {
    total += length + (at < addresses.length - 1 ? separatorLength : 0);
    return total <= limit;
  });
  return joinAddresses(fitting);
}
