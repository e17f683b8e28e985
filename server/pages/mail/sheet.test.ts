import { expect, it } from 'vitest';
import { Sheet } from './sheet.ts';

it('repeats the head of a table on each page that it reaches', () => {
  const pdf = new Sheet('Work');
  const row = (text: string) => [{ text, width: 100 }];
  const rows = Array.from({ length: 80 }, (_, at) => row(`Line ${at}`));
  pdf.table(row('Task'), rows, row('Total'));
  expect(pdf.pageCount).toBe(3);
  expect(
    pdf
      .bytes()
      .toString('latin1')
      .match(/\(Task\)/g),
  ).toHaveLength(3);
});
