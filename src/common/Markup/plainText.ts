import { cleanMarkup } from './cleanMarkup';
import { withTypedLines } from './typedMarkup';

const blocks = '(?:p|div|li|ul|ol|h[1-6]|tr|table|blockquote|pre|hr)';
/** The edges of blocks that follow each other; a line break before the end of a block shows nothing. */
const blockEdges = new RegExp(`(?:<br>)?(?:</?${blocks}\\b[^>]*>\\s*)+`, 'gi');

/** The words of a note or a description, for a file that knows no markup. */
export function plainText(markup: string | null | undefined): string {
  const source = cleanMarkup(withTypedLines(markup)).replace(/\s*[\r\n]\s*/g, ' ');
  const lines = source.replace(blockEdges, '\n').replace(/<br>\s*/g, '\n');
  const { body } = new DOMParser().parseFromString(lines, 'text/html');
  return (body.textContent ?? '').replaceAll('\u00a0', ' ').trim();
}
