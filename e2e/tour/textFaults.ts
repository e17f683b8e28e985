import type { Page } from '@playwright/test';

/**
 * What large text does to a page that leaves it too little room: it breaks words, cuts names down to a few letters
 * and pushes texts into one another. Looks at the whole page, scrolled out of view or not.
 */
export function textFaults(page: Page): Promise<string[]> {
  return page.evaluate(() => {
    interface Piece {
      text: string;
      block: Element;
      layer: Element;
      box: DOMRect;
    }

    const ancestor = (start: Element, matches: (style: CSSStyleDeclaration) => boolean) => {
      let element = start;
      while (element.parentElement && !matches(getComputedStyle(element))) element = element.parentElement;
      return element;
    };
    const lines = (node: Node, start: number, end: number) => {
      const range = document.createRange();
      range.setStart(node, start);
      range.setEnd(node, end);
      return [...range.getClientRects()].filter(({ width }) => width > 1);
    };
    /** What of a text can be seen, if what holds it is scrolled to it. */
    const clipped = (box: DOMRect, element: Element) => {
      let { left, right, top, bottom } = box;
      for (let at: Element | null = element; at; at = at.parentElement) {
        if (getComputedStyle(at).overflowX === 'visible') continue;
        const edge = at.getBoundingClientRect();
        [left, right] = [Math.max(left, edge.left), Math.min(right, edge.right)];
        [top, bottom] = [Math.max(top, edge.top), Math.min(bottom, edge.bottom)];
      }
      return new DOMRect(left, top, right - left, bottom - top);
    };

    const faults: string[] = [];
    const pieces: Piece[] = [];
    const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT);
    while (texts.nextNode()) {
      const node = texts.currentNode as Text;
      const element = node.parentElement!;
      const visible = element.checkVisibility({ visibilityProperty: true, opacityProperty: true });
      if (!visible || !node.data.trim() || element.closest('svg, option, [inert]')) continue;

      // Addresses of mails and pages, names of files and time zones may be longer than a line.
      // One that offers places to wrap is in several texts.
      const address = element.closest(':has(> wbr)')?.textContent;
      for (const { 0: word, index } of node.data.matchAll(/\S+/g)) {
        if (/@|\p{L}[._]\p{L}/u.test(address ?? word)) continue;
        for (const part of word.matchAll(/[\p{L}\p{N}]+/gu)) {
          const start = index + part.index;
          const tops = lines(node, start, start + part[0].length).map(({ top }) => top);
          if (Math.max(...tops) - Math.min(...tops) > 4) faults.push(`broken: ${word}`);
        }
      }

      // A link that is a box of its own within a sentence touches the words beside it.
      const block = ancestor(element, ({ display }) => !/^inline(-block)?$/.test(display));
      const layer = ancestor(element, ({ position }) => /fixed|sticky/.test(position));
      for (const line of lines(node, 0, node.length)) {
        const box = clipped(line, element);
        if (box.width > 1 && box.height > 4) pieces.push({ text: node.data.trim(), block, layer, box });
      }
    }

    pieces.forEach((one, index) => {
      for (const other of pieces.slice(index + 1)) {
        if (one.block === other.block || one.layer !== other.layer) continue;
        const width = Math.min(one.box.right, other.box.right) - Math.max(one.box.left, other.box.left);
        const height = Math.min(one.box.bottom, other.box.bottom) - Math.max(one.box.top, other.box.top);
        // The letters take up only the middle of a line.
        if (width > -1 && height > 0.3 * Math.min(one.box.height, other.box.height)) {
          faults.push(`run into each other: ${one.text} + ${other.text}`);
        }
      }
    });

    for (const element of document.querySelectorAll<HTMLElement>('body *')) {
      const { scrollWidth, clientWidth } = element;
      const isField = element.matches('input:not([type=checkbox], [type=radio])');
      const { textOverflow, fontSize } = getComputedStyle(element);
      if ((!isField && textOverflow !== 'ellipsis') || scrollWidth <= clientWidth + 1 || !clientWidth)
        continue;
      if (clientWidth < 5 * parseFloat(fontSize)) {
        faults.push(
          `cut off: ${element.matches('input') ? (element as HTMLInputElement).value : element.textContent.trim()}`,
        );
      }
    }
    return [...new Set(faults)];
  });
}
