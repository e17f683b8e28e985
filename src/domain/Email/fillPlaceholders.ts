/** Every occurrence, matched exactly. An empty value leaves the placeholder's place empty. */
export function fillPlaceholders(
  text: string | null | undefined,
  values: Record<string, string | null | undefined>,
): string {
  // A function as the replacement, so that "$&" in a name stays text.
  return Object.entries(values).reduce(
    (filled, [placeholder, value]) => filled.replaceAll(placeholder, () => value ?? ''),
    text ?? '',
  );
}
