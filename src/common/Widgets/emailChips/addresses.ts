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

/** `Ana Wong <ana@x.com>`, as mail programs copy it. The name holds no "@", or it would be an address before it. */
const named = /(^|[\s,;])(?:"[^"]*"\s*|[^\s,;<>"@]+\s+)*<\s*([^\s<>]+@[^\s<>]+)\s*>/g;

/**
 * The addresses of a text that is being typed, and its end, which isn't complete. After a blank, words without an "@" may
 * still become a name.
 */
export function readTyped(text: string): { complete: string[]; typing: string } {
  const pieces = text.replace(named, '$1$2 ').split(/[,;]/);
  const words = pieces.pop()!.split(/\s+/);
  const end = words.findLastIndex((word, at) => word.includes('@') && at < words.length - 1) + 1;
  const complete = [...pieces.flatMap((piece) => piece.split(/\s+/)), ...words.slice(0, end)];
  return { complete: complete.filter(Boolean), typing: words.slice(end).join(' ').trimStart() };
}
