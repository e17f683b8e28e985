/*
 * Reads finished reports as text to check what the writer puts in the file, then checks layout
 * without writing a file. The first two tests pass a layout function to writePdf and search the
 * bytes, as Latin-1, for texts, picture streams and offsets. The others build ReportPages directly
 * with a made-up font and compare the drawings on its pages, so their positions can be worked out
 * by hand.
 */
import { expect, it, vi } from 'vitest';
import { drawPhotos } from './photoGrid';
import { inMillimetres, inPoints } from './pageUnits';
import { ReportPages, totalPages } from './reportPages';
import { RunningHeight } from './runningHeight';
import { writePdf } from './writePdf';

const plain = { size: 10 } as const;
const redDot =
  'data:image/png;base64,iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mP8z8BQDwAEhQGAhKmMIQAAAABJRU5ErkJggg==';

it('writes what was laid out, with the number of pages in each footer', async () => {
  const progress = vi.fn();
  const blob = await writePdf(
    inPoints,
    (font) => {
      // The constructor already draws the first footer, before `pages` has a value, so the
      // callback must use the `each` it is given.
      const pages = new ReportPages(inPoints, font, (each, page) =>
        each.text(`Page ${page} of ${totalPages}`, 522, 768, plain),
      );
      // The first line stands at 740 and moves the height to 752, past 751.2, so the second line
      // begins page 2 at 39.685. That gives the two footers.
      const at = new RunningHeight(pages, { limit: 751.2, restart: 39.685 }, 740);
      at.lines(['Don’t use bleach 🧽 on café floors', 'Café: 5 €'], 40, 12, plain);
      pages.picture(redDot, 40, 100, 10, 10);
      // The first has the wrong starting bytes and is turned away before the library sees it. The
      // second starts like a JPEG but holds no size, so placing it fails and is caught. Neither
      // may stop the report.
      for (const broken of ['not a picture', '\xff\xd8\xff and no more'])
        pages.picture(`data:image/jpeg;base64,${btoa(broken)}`, 40, 100, 10, 10);
      // It would be drawn at its own size.
      pages.picture(redDot, 40, 100, 0, 0);
      return pages;
    },
    { onProgress: progress },
  );
  // In the font's own code, where "’" is 92 and "€" is 80.
  const text = Buffer.from(await blob.arrayBuffer()).toString('latin1');

  expect(text.startsWith('%PDF')).toBe(true);
  expect(text).toContain('(Page 1 of 2)');
  expect(text).toContain('(Page 2 of 2)');
  expect(text).toContain('(Don\u0092t use bleach on café floors)');
  expect(text).toContain('(Café: 5 \u0080)');
  // " Do" at the end of a line paints a picture: the red dot is the one that is left.
  expect(text.match(/ Do$/gm)).toHaveLength(1);
  expect(progress.mock.calls).toEqual([[0.5], [1]]);
});

/** 30 × 20 pixels, behind a thumbnail of that many bytes. */
function jpegOf(thumbnail: number): string {
  const size = [0xff, 0xc0, 0, 17, 8, 0, 20, 0, 30, 3];
  // The length counts its own two bytes and is split into a high and a low one: 6000 gives 6002,
  // which is 23 × 256 + 114.
  const head = [0xff, 0xd8, 0xff, 0xe0, (thumbnail + 2) >> 8, (thumbnail + 2) & 0xff];
  return String.fromCharCode(...head, ...Array<number>(thumbnail).fill(65), ...size, 200, 0, 10);
}

it('stores each photo once and as it came, where the file says that it is', async () => {
  // With 10 bytes the size is within the first 4096 that are tried; with 6000 it lies behind them,
  // so the whole file has to be read.
  const photos = [10, 6000].map(jpegOf);
  const blob = await writePdf(inPoints, (font) => {
    const pages = new ReportPages(inPoints, font);
    for (const photo of [...photos, photos[0]])
      pages.picture(`data:image/jpeg;base64,${btoa(photo)}`, 0, 0, 30, 20);
    pages.picture(redDot, 0, 0, 1, 1);
    return pages;
  });
  const text = Buffer.from(await blob.arrayBuffer()).toString('latin1');
  // Two parts mean that the photo occurs once, although the first was placed twice. Its data URL
  // is built anew each time, but equal strings are the same key.
  for (const photo of photos) expect(text.split(`stream\n${photo}\nendstream`)).toHaveLength(2);
  expect(text.match(/\/Width 30\n\/Height 20/g)).toHaveLength(2);
  expect(text.match(/ Do$/gm)).toHaveLength(4);

  // The table at the end of a PDF gives the byte at which each object starts. These offsets were
  // counted with blanks in the photos' place, so they hold only if each photo is exactly as long
  // as its blanks.
  const start = Number(/startxref\n(\d+)/.exec(text)![1]);
  const offsets = text.slice(start).match(/^\d{10}(?= 00000 n)/gm)!;
  expect(offsets.length).toBeGreaterThan(5);
  offsets.forEach((offset, at) => expect(text.slice(Number(offset))).toMatch(new RegExp(`^${at + 1} 0 obj`)));
});

/** Layout alone, with a font whose characters are all half as wide as high. */
const font = {
  widthOf: (text: string, { size }: { size: number }) => (text.length * size) / 2,
  wrap: (text: string) => text.split(' '),
};

it('puts three photos in a row, never enlarged, and begins a page when a row has no room', () => {
  const pages = new ReportPages(inMillimetres, font);
  // A row needs 56 + 5 = 61. The first ends at 211, within 253.4; the second would end at 272, so
  // it starts at 14 on a new page.
  const at = new RunningHeight(pages, { limit: 253.4, restart: 14 }, 150);
  const photo = { data: redDot, width: 900, height: 600 };
  drawPhotos(at, [photo, { ...photo, data: null }, { data: redDot, width: 40, height: 30 }, photo], {
    left: 29,
    box: 56,
    gap: 5,
  });

  const placed = pages.pages.map((page) =>
    page.map(
      (drawing) => drawing.kind === 'picture' && [drawing.x, drawing.y, drawing.width, drawing.height],
    ),
  );
  // 900 pixels shrink to 56, and 600 to 37.33. The photo without data leaves the second column
  // empty, and the small one keeps its 40 and is centred by (56 − 40) / 2 = 8.
  expect(placed).toEqual([
    [
      [29, 150, 56, expect.closeTo(37.33, 2)],
      [29 + 2 * 61 + 8, 150, 40, 30],
    ],
    [[29, 14, 56, expect.closeTo(37.33, 2)]],
  ]);
  expect(at.y).toBe(14);
});

// At size 10 a character is 5 wide, so "short" takes 25 of 100 and starts at 125 when it ends on
// the right. The 24 characters of the centred text would take 120, so the size drops to 100 / 12.
// The last would need less than 7, so it stays at 7, where 28 characters fit, the ellipsis
// included.
it.each([
  ['short', 'left', 'short', 10, 50],
  ['short', 'right', 'short', 10, 125],
  ['two\nlines', 'left', 'two lines', 10, 50],
  ['a name of 25 characters…', 'center', 'a name of 25 characters…', 100 / 12, 50],
  ['a name of 40 characters, which is too long', 'left', 'a name of 40 characters, wh…', 7, 50],
] as const)('keeps "%s" within its box', (text, align, shown, size, x) => {
  const pages = new ReportPages(inPoints, font);
  pages.textWithin(text, [50, 100], 20, plain, align);
  expect(pages.pages[0]).toEqual([
    { kind: 'text', text: shown, x: expect.closeTo(x), y: 20, size: expect.closeTo(size) },
  ]);
});
