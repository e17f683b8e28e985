const emptyLine = (name: string) => `<div class="${name}_linebreak">&nbsp;</div>`;
const markers = ['<br />', ...['single', 'double', 'triple', 'top'].map(emptyLine)];

/** Puts blanks in place of the empty lines that a page would begin with; the text keeps its length. */
export function blankLeadingBreak(chunk: string): string {
  return markers.reduce(
    (text, marker) =>
      text.trimStart().startsWith(marker) ? text.replace(marker, ' '.repeat(marker.length)) : text,
    chunk,
  );
}
