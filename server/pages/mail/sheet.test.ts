/*
 * Checks how Sheet breaks tables over pages and prints letters beyond the standard fonts, by
 * searching the PDF's bytes as latin1 text.
 */
import { expect, it } from 'vitest';
import { Sheet } from './sheet.ts';

const row = (text: string) => [{ text, width: 100 }];
const textOf = (pdf: Sheet) => pdf.bytes().toString('latin1');

it('repeats the head of a table on each page that it reaches', () => {
  const pdf = new Sheet('Work');
  const rows = Array.from({ length: 80 }, (_, at) => row(`Line ${at}`));
  pdf.table(row('Task'), rows, row('Total'));
  // A row of one line is 21 points high, so 31 fit below the head: 31, 31 and 18 rows, then the
  // total.
  expect(pdf.pageCount).toBe(3);
  expect(textOf(pdf).match(/\(Task\)/g)).toHaveLength(3);
});

it('divides a row that is longer than a page, and keeps a shorter one whole', () => {
  const pdf = new Sheet('Work');
  const lines = (count: number) => row(Array.from({ length: count }, (_, at) => `Step ${at}`).join('\n'));
  pdf.table(row('Task'), [lines(120), lines(40)]);
  // A page has room for some 50 lines.
  const pages = textOf(pdf)
    .split('/Type /Page\n')
    .slice(1)
    .map((page) => page.match(/\(Step \d+\)/g)?.length);
  // The last 20 lines leave room for 29, so the row of 40 moves to a fresh page.
  expect(pages).toEqual([50, 50, 20, 40]);
});

it('prints a name with all its letters', () => {
  const pdf = new Sheet('Work');
  pdf.paragraph('Dear Zoë Nguyễn,');
  // The character that a reader copies for the letter's drawing.
  expect(textOf(pdf)).toMatch(/^<\w{4}><1ec5>$/m);
});
