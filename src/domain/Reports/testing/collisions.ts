/*
 * Finds layout mistakes in a laid out report without rendering it. Texts and pictures become
 * rectangles, which are checked against the page's edges and against each other, page by page.
 * Lines and frames are left out, since texts may lie inside them. An empty result means that
 * nothing collides.
 */
import type { Drawing } from '@/common/Pdf/drawing';
import { mmToPtRatio } from '@/common/Pdf/pageUnits';
import { totalPages, type ReportPages } from '@/common/Pdf/reportPages';

type Text = Extract<Drawing, { kind: 'text' }>;

/** Texts of a report in millimetres that run into each other, into a picture, or off the page. */
export function collisions(report: ReportPages): string[] {
  return report.pages.flatMap((page) => {
    const boxes = page.flatMap((drawing) => {
      if (drawing.kind === 'text') return [{ name: drawing.text, ...boxOf(drawing) }];
      if (drawing.kind !== 'picture') return [];
      const { x, y, width, height } = drawing;
      return [{ name: 'picture', left: x, right: x + width, top: y, bottom: y + height }];
    });
    const { width, height } = report.units;
    const outside = boxes.filter(
      ({ left, right, top, bottom }) => left < 9 || right > width - 8 || top < 9 || bottom > height - 7,
    );
    // Looking at later boxes alone reports a pair once and keeps a box from meeting itself. Edges
    // that merely touch don't count.
    const touching = boxes.flatMap((one, index) =>
      boxes
        .slice(index + 1)
        .filter(
          (other) =>
            one.left < other.right &&
            other.left < one.right &&
            one.top < other.bottom &&
            other.top < one.bottom,
        )
        .map((other) => `${one.name} | ${other.name}`),
    );
    return [...outside.map(({ name }) => name), ...touching];
  });

  /** From the top of a capital to the foot of a "g". */
  function boxOf({ text, x, y, size, weight }: Text) {
    const height = size * mmToPtRatio;
    // The placeholder for the page count is measured as three digits, as its own length says
    // nothing about the printed width.
    const right = x + report.widthOf(text.replace(totalPages, '100'), { size, weight });
    return { left: x, right, top: y - 0.72 * height, bottom: y + 0.2 * height };
  }
}
