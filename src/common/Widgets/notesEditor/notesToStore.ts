/** Notes are stored as markup, so a line break that somebody typed has to become one. */
export function notesToStore(notes: string | null | undefined): string {
  return (notes ?? '').replace(/\r\n|\r|\n/g, '<br>');
}
