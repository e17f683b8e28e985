/** Replaces every occurrence, one placeholder after the other. A missing value leaves nothing. */
export function fillPlaceholders(text: string, values: Record<string, string | null | undefined>): string {
  // A function as the replacement, so that "$&" in a name stays text.
  return Object.entries(values).reduce(
    (filled, [placeholder, value]) => filled.replaceAll(placeholder, () => value ?? ''),
    text,
  );
}
