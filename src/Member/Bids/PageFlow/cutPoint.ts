const breakCharacter = / |&nbsp;|>/g;

/**
 * Where `text` can be cut within its first `length` characters: never inside a tag, comment, entity, table row or list
 * item. A block of class "together" isn't divided either, so the cut may lie behind `length`. 0 means nowhere.
 */
export function findCut(text: string, length: number): number {
  const asked = text.slice(0, Math.trunc(length));
  let start = beforeUnfinished(asked, asked.lastIndexOf('<!--'), '-->');
  start = beforeUnfinished(start, start.lastIndexOf('<'), '>');
  start = beforeUnfinished(start, lastStartTag(start, /<tr[^<>]*>/gi), '</tr>');
  start = beforeUnfinished(start, lastStartTag(start, /<li[^<>]*>/gi), '</li>');
  return keepTogether(text, asked.length, afterLastBreak(start));
}

/** The shortest start of `text` that may stand alone: all of it when it can't be cut. */
export function findFirstCut(text: string): number {
  for (const { index, 0: character } of text.matchAll(breakCharacter)) {
    const cut = findCut(text, index + character.length);
    if (cut) return cut;
  }
  return text.length;
}

/** Whether anything of it can be seen: tags and blanks alone can't. */
export function isVisible(text: string): boolean {
  return /<(img|hr|input|svg|video|canvas)\b/i.test(text) || /\S/.test(text.replace(/<[^>]*>|&nbsp;/g, ''));
}

/** Takes away what begins at `from` and has no end. */
function beforeUnfinished(text: string, from: number, end: string): string {
  return from < 0 || text.slice(from).toLowerCase().includes(end) ? text : text.slice(0, from);
}

/** Also finds tags whose names only begin so. */
function lastStartTag(text: string, begin: RegExp): number {
  let last = -1;
  for (const { index } of text.matchAll(begin)) last = index;
  return last;
}

function afterLastBreak(text: string): number {
  const entity = text.lastIndexOf('&nbsp;');
  return Math.max(text.lastIndexOf(' ') + 1, text.lastIndexOf('>') + 1, entity < 0 ? 0 : entity + 6);
}

/** Moves a cut that would divide a block: behind it if more text follows, else before it. */
function keepTogether(text: string, length: number, cut: number): number {
  if (!text.includes('class="together"')) return cut;
  for (const { index, 0: tag } of text.slice(0, length).matchAll(/<div\b[^>]*class="together"[^>]*>/g)) {
    const end = endOfDiv(text, index + tag.length);
    if (end > length || end < 0) return end > 0 && end < text.length ? end : Math.min(cut, index);
  }
  return cut;
}

/** Behind the end tag of a div whose start tag ends at `from`; -1 when it has none. */
export function endOfDiv(text: string, from: number): number {
  const tags = /<(\/?)div[^>]*>/g;
  tags.lastIndex = from;
  let open = 1;
  for (let tag = tags.exec(text); tag; tag = tags.exec(text)) {
    open += tag[1] ? -1 : 1;
    if (!open) return tags.lastIndex;
  }
  return -1;
}
