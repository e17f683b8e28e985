/** Only a JSON object is an answer of the API; anything else came from somebody else. */
export function parseAnswer(text: string | null): Record<string, unknown> | undefined {
  if (!text?.trimStart().startsWith('{')) return undefined;
  try {
    return JSON.parse(text) as Record<string, unknown>;
  } catch {
    return undefined;
  }
}

/** A few pages of the web site answer with a list, which is read by position. */
export function parseList(text: string): unknown[] | undefined {
  if (!text.trimStart().startsWith('[')) return undefined;
  try {
    return JSON.parse(text) as unknown[];
  } catch {
    return undefined;
  }
}

/** Any 2xx takes a change, also one without a body; but not the page of a Wi-Fi, or an answer that is cut off. */
export function confirmsChange(text: string | null): boolean {
  return !/^\s*[<{]/.test(text ?? '') || !!parseAnswer(text);
}
