const tag = /<[a-z](?:"[^"]*"|'[^']*'|[^"'>])*>/gi;

/**
 * A text in the form that the search for page breaks reads: on one line, with words and attributes still apart, and
 * without a ">" inside a tag.
 */
export function toPageText(rawData: string): string {
  return rawData
    .replace(/[\r\n]+$/, '')
    .replace(/\r?\n/g, ' ')
    .replace(tag, (whole) => `${whole.slice(0, -1).replaceAll('>', '&gt;')}>`);
}
