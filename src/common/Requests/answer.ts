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

/**
 * Any 2xx of the API takes a change, whatever it holds: nothing, `true`, a list. But not a web page, or an answer that is
 * cut off.
 */
export function confirmsChange(text: string | null): boolean {
  if (!/^\s*[<{["]/.test(text ?? '')) return true;
  try {
    JSON.parse(text!);
    return true;
  } catch {
    return false;
  }
}
