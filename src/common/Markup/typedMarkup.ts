const lineBreak = /\r\n|\r|\n/g;
/** What only an editor or a program writes. Nobody types the end of a tag, but somebody may type "<A>". */
const signOfMarkup = /<\/[a-z]|<(br|hr|p|li|div)\b|&(#x?[\da-f]+|[a-z]+);/i;
const lineMakingTag = /<(br|hr|p|div|li|tr|h[1-6]|pre|blockquote)\b/i;

const entities: Record<string, string> = { '&': '&amp;', '<': '&lt;', '>': '&gt;' };

/** Text from a plain field as markup, with the fewest entities: searches and e-mails see the stored text too. */
export function typedMarkup(text: string): string {
  return text.replace(/[&<>]/g, (character) => entities[character]).replace(lineBreak, '<br>');
}

/**
 * The same for a stored text of which it isn't known whether it was typed or is markup. In markup that makes its lines
 * itself, a line break only divides the source.
 */
export function withTypedLines(text: string | null | undefined): string {
  if (!text) return '';
  if (!signOfMarkup.test(text)) return typedMarkup(text);
  return lineMakingTag.test(text) ? text : text.replace(lineBreak, '<br>');
}
