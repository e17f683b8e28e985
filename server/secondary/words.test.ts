/*
 * Fills a temporary site with the demo data, collects the texts that have a language column beside
 * them, and checks that `translatePhrase` finds each. It calls that function and not `translate`,
 * which gives a result even for unknown text.
 */
import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { expect, it } from 'vitest';
import { fillWithDemo } from '../demo/index.ts';
import { brightside } from '../demo/account/people.ts';
import { Site } from '../site.ts';
import { apiTables } from '../tables/index.ts';
import { translatePhrase } from './words.ts';

it('knows every text of the demo data that the app translates', async () => {
  const site = new Site({ dataDir: mkdtempSync(join(tmpdir(), 'sparvik-')), print: () => {}, manyRows: 1 });
  await fillWithDemo(site);
  const records = site.records(brightside);
  // Such a text has its language in a column beside it.
  const texts = apiTables.flatMap((table) =>
    Object.keys(table.empty)
      .filter((column) => `${column}Lang` in table.empty)
      .flatMap((column) =>
        records.find(table).map((row) => ({ text: row[column], language: row[`${column}Lang`] })),
      ),
  );
  site.database.close();
  rmSync(site.dataDir, { recursive: true });

  // Spanish is looked up towards English, and whatever else towards Spanish; empty texts are
  // skipped.
  const unknown = texts.filter(({ text, language }) => {
    const isSpanish = String(language).startsWith('es');
    return text && !translatePhrase(String(text), isSpanish ? 'es' : 'en', isSpanish ? 'en' : 'es');
  });
  // Without this, finding no texts at all would let the next check pass.
  expect(texts.length).toBeGreaterThan(500);
  expect([...new Set(unknown.map(({ text }) => text))]).toEqual([]);
});
