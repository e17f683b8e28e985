/** Only a JSON object is an answer of the API; anything else came from somebody else. */
export function parseAnswer(text: string | null): Record<string, unknown> | undefined {
  if (!text?.trimStart().startsWith('{')) return undefined;
  try {
    return JSON.parse(text) as Record<string, unknown>;
  } catch {
    return undefined;
  }
}
