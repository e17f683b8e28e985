export interface OpenTag {
  tagName: string;
  /** The rest of the start tag, split at single spaces; joined again it is as it was written. */
  properties: string[];
}

/** Elements without an end tag. */
const isVoid = /^<\/?(area|base|br|col|embed|hr|img|input|link|meta|param|source|track|wbr)\b/i;

/**
 * Knows which elements are open where a page ends, so that they can be closed there and opened again on the next
 * page. It reads text and builds no document: a browser would rewrite the tags.
 */
export class TagManager {
  /** Open at the end of what has been placed, the outermost first. */
  private unclosed: OpenTag[] = [];
  /** Opened and left open by the chunk that is being tried. */
  private tempUnclosed: OpenTag[] = [];
  /** How many of `unclosed` that chunk closes. */
  private found = 0;

  init(): void {
    this.unclosed = [];
    this.reset();
  }

  addTag(tagName: string, properties: string[]): void {
    this.tempUnclosed.push({ tagName, properties });
  }

  /** Notes what a chunk opens and closes. Tags aren't compared by name: an end tag closes the innermost element. */
  record(chunk: string): void {
    const opened: string[] = [];
    for (const tag of tagsOf(chunk)) {
      if (!tag.startsWith('</')) opened.push(tag);
      else if (!opened.pop()) this.found++;
    }
    for (const tag of opened) {
      const { tagName, properties } = getTagInfo(tag);
      this.addTag(tagName, properties);
    }
  }

  /** The chunk was placed. */
  mergeTags(): void {
    this.unclosed = this.afterChunk();
    this.reset();
  }

  /** The chunk was refused. */
  reset(): void {
    this.tempUnclosed = [];
    this.found = 0;
  }

  existingOpeningTagString(): string {
    return startTags(this.unclosed);
  }

  existingClosingTagString(): string {
    return endTags(this.unclosed);
  }

  completeOpeningTagString(): string {
    return startTags([...this.unclosed, ...this.tempUnclosed]);
  }

  /** What closes the page once the chunk is on it. */
  completeClosingTagString(): string {
    return endTags(this.afterChunk());
  }

  getLastOpenTag(reverseIdx = 0): string {
    return this.unclosed.at(-1 - reverseIdx)?.tagName ?? '';
  }

  private afterChunk(): OpenTag[] {
    return [...this.unclosed.slice(0, Math.max(0, this.unclosed.length - this.found)), ...this.tempUnclosed];
  }
}

export function getTagInfo(startTag: string): OpenTag {
  const [tagName, ...properties] = startTag.slice(1, -1).trim().split(' ');
  return { tagName, properties };
}

/** The tags that open or close an element; comments may hold tags too. */
function* tagsOf(text: string): Generator<string> {
  for (const [tag] of text.matchAll(/<!--[^]*?-->|<[^>]*>/g)) {
    if (!tag.startsWith('<!') && !tag.endsWith('/>') && !isVoid.test(tag)) yield tag;
  }
}

const startTags = (tags: OpenTag[]) =>
  tags.map(({ tagName, properties }) => `<${tagName} ${properties.join(' ')}>`).join('');

const endTags = (tags: OpenTag[]) =>
  tags
    .map(({ tagName }) => `</${tagName}>`)
    .reverse()
    .join('');
