/** A record keeps its e-mail addresses as one text with commas. */
export function splitAddresses(text: string | null | undefined): string[] {
  return (text ?? '')
    .split(',')
    .map((address) => address.trim())
    .filter(Boolean);
}

export function joinAddresses(addresses: readonly string[]): string {
  return addresses.join(',');
}

/** Between these a long address may wrap, so that it doesn't in the middle of a word. */
export function addressParts(address: string): string[] {
  return address.match(/[^@.]*[@.]|[^@.]+$/g) ?? [];
}

/**
 * The addresses of a text that is being typed, and its end, which isn't complete. After a blank, words without an "@" may
 * still become a name.
 */
export function readTyped(text: string): { complete: string[]; typing: string } {
  const pieces = withoutNames(text).split(/[,;]/);
  const words = pieces.pop()!.split(/\s+/);
  const end = words.findLastIndex((word, at) => word.includes('@') && at < words.length - 1) + 1;
  const complete = [...pieces.flatMap((piece) => piece.split(/\s+/)), ...words.slice(0, end)];
  return { complete: complete.filter(Boolean), typing: words.slice(end).join(' ').trimStart() };
}

/** `Ana Wong <ana@x.com>` or `Wong, Ana <ana@x.com>`, as mail programs copy it, becomes the address alone. */
function withoutNames(text: string): string {
  const parts = text.split(/<([^<>@]*@[^<>]*)>/);
  const rest = parts.pop()!;
  return parts.map((part, at) => (at % 2 ? `${part} ` : withoutLastName(part))).join('') + rest;
}

/** Only a semicolon surely ends what is before a name, but a word with an "@" is an address of its own. */
function withoutLastName(text: string): string {
  const unquoted = text.replace(/"[^"]*"/g, ' ');
  const start = unquoted.lastIndexOf(';') + 1;
  const addresses = unquoted
    .slice(start)
    .split(/[\s,]+/)
    .filter((word) => word.includes('@'));
  return [unquoted.slice(0, start), ...addresses, ''].join(' ');
}
