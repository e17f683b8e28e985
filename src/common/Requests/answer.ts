import { parseJson } from '@/common/Utils/parseJson';

/** Only a JSON object is an answer of the API; anything else came from somebody else. */
export function parseAnswer(text: string | null): Record<string, unknown> | undefined {
  if (!text?.trimStart().startsWith('{')) return undefined;
  try {
    return parseJson(text) as Record<string, unknown>;
  } catch {
    return undefined;
  }
}

/** What a change has answered: its record, or nothing but the id of that. */
export function savedData(text: string | null): unknown {
  const data = parseAnswer(text)?.['data'];
  return typeof data === 'number' ? String(data) : data;
}

/** A few pages of the web site answer with a list, which is read by position. */
export function parseList(text: string): unknown[] | undefined {
  if (!text.trimStart().startsWith('[')) return undefined;
  try {
    return parseJson(text) as unknown[];
  } catch {
    return undefined;
  }
}

/** Any 2xx takes a change, also one without a body; but not the page of a Wi-Fi, or an answer that is cut off. */
export function confirmsChange(text: string | null): boolean {
  return !/^\s*[<{]/.test(text ?? '') || !!parseAnswer(text);
}
