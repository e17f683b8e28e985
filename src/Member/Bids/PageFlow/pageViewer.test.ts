/*
 * Checks the page layout in two ways. Thousands of random but repeatable texts are laid out and
 * the pages are held against their input, so no expected result is written down; then a table of
 * small texts pins the exact markup of each page. Both go through `layOut`, which runs the
 * viewer's generator to its end and returns the surface with its pages.
 */
import { pour, type PageStep, type PourStep } from './pageStep';
import { PageViewer } from './pageViewer';
import { CountingSurface, readable } from './testing/countingSurface';

function layOut(steps: PageStep[], room?: number): CountingSurface {
  const surface = new CountingSurface(room);
  let pauses = 0;
  for (const _ of new PageViewer(surface).layOut(steps)) {
    // The viewer yields while it works, so a layout that makes no headway would loop here for
    // good; the cap turns that into a failed test.
    if (++pauses > 20_000) throw new Error('It never ends');
  }
  return surface;
}
const textsOf = (text: string, room: number, options: Partial<PourStep> = {}) =>
  layOut([pour(text, true, options)], room).pages.map((page) => page.text);

/** Repeatable random numbers; `pick(4)` gives 0 to 3. */
function dice(seed: number) {
  // The seed lives on between calls, so their order matters: one more draw anywhere shifts all
  // later ones, and the same SEED gives other texts.
  return (sides: number) => {
    seed = (Math.imul(seed, 1664525) + 1013904223) >>> 0;
    return Math.floor((seed / 2 ** 32) * sides);
  };
}

/** Markup as proposals have it: long words, tall rows, pictures, nested tables. */
function randomMarkup(pick: (sides: number) => number, depth = 0): string {
  // `most` itself is never reached: `times(5, ...)` makes 0 to 4 pieces, so empty lists and tables
  // occur too.
  const times = (most: number, make: () => string) => Array.from({ length: pick(most) }, make).join('');
  // About one word in twenty has up to 149 letters, which can exceed a whole page; the others have
  // 1 to 9.
  const word = () => 'abcdefghijklmnopqrstuvwxyz'.repeat(6).slice(0, pick(20) ? 1 + pick(9) : pick(150));
  const words = () => times(7, () => word() + [' ', ' ', '&nbsp;', '&amp;', '\n', ', '][pick(6)]);
  const inner = () => (depth < 2 ? randomMarkup(pick, depth + 1) : words());
  // Kept as functions, so that only the picked kind is built and recurses.
  const kinds = [
    words,
    () => `<p>${words()}</p>`,
    () => `<div class="wide card" style="color: red">${inner()}</div>`,
    () => `<div class="together">${inner()}</div>`,
    () =>
      `<table><tbody>${times(5, () => `<tr class="row">${times(3, () => `<td>${inner()}</td>`)}</tr>`)}</tbody></table>`,
    () => `<ul>${times(5, () => `<li>${inner()}</li>`)}</ul>`,
    () => `<img src="data:image/png;base64,${'A'.repeat(pick(300))}" alt="Our logo">`,
    () =>
      ['<br />', '<br>', '<hr>', '<!-- <b> a note -->', '<div class="single_linebreak">&nbsp;</div>'][
        pick(5)
      ],
  ];
  return times(5, () => kinds[pick(kinds.length)]());
}

/** The elements that a page leaves open, or closes without having opened them. */
function unbalanced(html: string): string[] {
  const open: string[] = [];
  // Comments go first, since the one in `randomMarkup` holds a tag that nothing closes.
  const tags = html.replace(/<!--[^]*?-->/g, '').matchAll(/<(\/?)(\w+)[^>]*>/g);
  for (const [, end, name] of tags) {
    if (['img', 'br', 'hr'].includes(name)) continue;
    // A closing tag that doesn't match the innermost element is kept with its slash and removes
    // nothing: p, b, /p leaves all three.
    if (!end) open.push(name);
    else if (open.at(-1) === name) open.pop();
    else open.push(`/${name}`);
  }
  return open;
}

it('lays out any text: it ends, loses and doubles nothing, and closes every element', () => {
  // The same texts each time, so that a failure belongs to the change that made it. SEED tries others.
  const first = Number(process.env['SEED'] ?? 164_000);
  for (let seed = first; seed < first + 3000; seed++) {
    const pick = dice(seed);
    // `limit` is left out, because it drops text on purpose and the comparison below would fail.
    const steps = Array.from({ length: 1 + pick(3) }, () =>
      pour(randomMarkup(pick), !!pick(2), {
        blanksBreaks: !!pick(2),
        ignoresBlankEnd: !!pick(2),
        halvesByWidth: !!pick(2),
      }),
    );
    const { pages } = layOut(steps, 20 + pick(300));
    // The joined text shows loss and doubling wherever the breaks fall. Tags are checked page by
    // page, since an element left open on one page must not count as closed by the next.
    const fault = {
      text: pages.map(({ text }) => readable(text)).join(''),
      open: pages.flatMap(({ text }) => unbalanced(text)),
    };
    const wanted = { text: steps.map(({ text }) => readable(text)).join(''), open: [] };
    expect(fault, `SEED=${seed}`).toEqual(wanted);
  }
});

// Each row gives a name, text, room, pages and options. In the table case the rows have 6 and 5
// characters, so with room for 7 they can't share a page.
it.each<[string, string, number, string[], Partial<PourStep>?]>([
  ['plain words', 'aaaa bbbb cccc dddd', 10, ['aaaa bbbb ', 'cccc ', 'dddd']],
  [
    'table rows, each whole',
    '<table><tr id="a b"><td>aaaaaa</td></tr><tr><td>bb bb</td></tr></table>',
    7,
    ['<table><tr id="a b"><td>aaaaaa</td></tr></table>', '<table ><tr><td>bb bb</td></tr></table>'],
  ],
  [
    'a block that stays together',
    '<p>aaa aaa</p><div class="together"><p>bb</p><p>bb</p></div><p>c</p>',
    8,
    ['<p>aaa aaa</p>', '<div class="together"><p>bb</p><p>bb</p></div><p>c</p>'],
  ],
  [
    'an empty line that would begin a page',
    '<p>aaaa</p><br /><p>bbbb</p>',
    6,
    ['<p>aaaa</p>', '      <p>bbbb</p>'],
    { blanksBreaks: true },
  ],
  [
    'a long text behind such an empty line',
    '<p>aaaa</p><div class="single_linebreak">&nbsp;</div>bbbbb bbbbb',
    8,
    ['<p>aaaa</p>', `${' '.repeat(42)}bbbbb `, 'bbbbb'],
    { blanksBreaks: true },
  ],
  [
    'a picture, once, and the style of what goes on',
    '<div class="a b"><img src="logo.png">aaaa aaaa</div>',
    24,
    ['<div class="a b"><img src="logo.png">aaaa </div>', '<div class="a b">aaaa</div>'],
  ],
  [
    'tags and words that stand on several lines',
    '<p\nclass="a">aaa\r\nbbb\nccc</p>\n',
    7,
    ['<p class="a">aaa bbb </p>', '<p class="a">ccc</p>'],
  ],
  [
    'text behind an attribute with an angle bracket',
    '<p title="a > b c">aaaa</p>bbbb',
    6,
    ['<p title="a &gt; b c">aaaa</p>', 'bbbb'],
  ],
  ['no more pages than allowed', 'aaaa bbbb cccc dddd ', 8, ['aaaa bbbb '], { limit: 1 }],
])('spreads %s', (_, text, room, pages, options) => {
  expect(textsOf(text, room, options)).toEqual(pages);
});
