import { withTypedLines } from '@/common/Markup/typedMarkup';

type Notes = string | null | undefined;

/**
 * Notes are stored as markup, so a line break that somebody typed has to become one. Notes that weren't edited
 * stay as they are: theirs may lie inside a tag.
 */
export function notesToStore(notes: Notes, stored: Notes): string {
  const text = notes ?? '';
  return text === stored ? text : withTypedLines(text);
}
