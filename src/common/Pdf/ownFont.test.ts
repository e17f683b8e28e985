/*
 * Writes real PDFs and reads their text back, to prove that letters beyond the standard font are
 * both printed and copied correctly, and that the extra font is embedded only when needed.
 */
import { expect, it } from 'vitest';
import { inPoints } from './pageUnits';
import { printable } from './printableText';
import { ReportPages } from './reportPages';
import { writePdf } from './writePdf';

/** What a reader copies from a PDF that has a font of its own, line by line. */
async function copiedText(blob: Blob): Promise<string[]> {
  const content = Buffer.from(await blob.arrayBuffer()).toString('latin1');
  // Lines of the form <glyph><code> tell which character a glyph stands for: <0024><0041> maps
  // glyph 0024 to 65, the letter A.
  const characters = new Map(
    [...content.matchAll(/^<(\w{4})><(\w{4})>$/gm)].map(([, glyph, code]) => [glyph, parseInt(code, 16)]),
  );
  // Each match is one drawn text, cut into glyphs of four digits. A glyph missing from the map
  // becomes character 0, which fails the comparison.
  return [...content.matchAll(/^(?:.* )?<(\w+)> Tj$/gm)].map(([, glyphs]) =>
    String.fromCharCode(...glyphs.match(/.{4}/g)!.map((glyph) => characters.get(glyph) ?? 0)),
  );
}

const reportOf = (texts: string[]) =>
  writePdf(inPoints, (font) => {
    const pages = new ReportPages(inPoints, font);
    const style = { size: 10 } as const;
    // Only the first wrapped line is drawn, so a text wider than 300 would come back cut short.
    texts.forEach((text, line) => pages.text(pages.wrap(text, 300, style)[0], 40, 40 + 12 * line, style));
    return pages;
  });

it('prints names with all their letters, which can be copied', async () => {
  const names = [
    'Zoë Nguyễn',
    'Paweł Gęśl, 5 €',
    'Jiří Dvořák',
    'Αλέξανδρος Παπαδόπουλος',
    'Юлія Щёголева',
    'Ştefan Țară',
  ];
  // The accents split off by NFD come back joined to their letters, the tab as a space, and the
  // emoji not at all. Chinese and Hebrew letters leave one box each.
  const report = await reportOf([...names, 'Nguyễn'.normalize('NFD'), '王 Wang\there 🧽', 'שלום ≤ 2']);
  expect(await copiedText(report)).toEqual([...names, 'Nguyễn', '□ Wang here', '□□□□ ≤ 2']);
  // The whole font takes 300 kB.
  expect(report.size).toBeLessThan(90_000);
});

it.each(['Use ⅓ cup of bleach', 'Rooms 5‑6', '12′6″ wide'])(
  'prints "%s" with all its signs',
  async (text) => {
    expect(await copiedText(await reportOf([text]))).toEqual([text]);
  },
);

it('leaves the font out of a report that does without it', async () => {
  // The accents, the curly apostrophe and the euro sign are in the standard font, and an emoji
  // alone doesn't call for another.
  const report = await reportOf(['Zoë’s café 🧽 5 €']);
  expect(await report.text()).not.toContain('FontFile');
});

it('prints what a font doesn’t have as something that reads alike', () => {
  expect(printable('Paweł Nguyễn 🧽, 1⅕ l, 5 ≤')).toBe('Pawel Nguyen, 1 1/5 l, 5 ');
});
