/*
 * Draws one or more proposals into a single PDF, sheet by sheet and block by block. While drawing,
 * it notes which pages are covers or letters, since these carry no page number. The footers come
 * last, because "of" needs the final count of pages.
 */
import { Sheet } from '../pages/mail/sheet.ts';
import { highlightPicture } from '../pages/proposals/highlights/pictures.ts';
import type { Block } from './blocks.ts';
import type { Proposal } from './proposal.ts';
import { sheetsOf } from './sheets.ts';

const pictureRatio = 2125 / 2770;
const spaceHeights = { single: 12, double: 20, triple: 30, top: 12 };

/** The proposal for an e-mail. A combined one is that of its members, one after another. */
export function proposalPdf(proposals: Proposal[]): Buffer {
  // There must be at least one proposal. The first gives the document its name, the company in the
  // footer and the choice about page numbers.
  const { subject, layout } = proposals[0];
  const pdf = new Sheet(subject.name);
  const covers: number[] = [];
  for (const [at, proposal] of proposals.entries()) {
    // This relies on the fixed sections coming first in sheetsOf, with one sheet each.
    const coverCount = proposal.sections.filter(({ isFixed }) => isFixed).length;
    for (const [place, sheet] of sheetsOf(proposal).entries()) {
      // The document already has its first page, so the very first sheet mustn't start another.
      if (at + place > 0) pdf.newPage();
      if (place < coverCount) covers.push(pdf.pageCount);
      for (const block of sheet) write(pdf, block);
    }
  }
  // Numbers are shown unless the layout says "N", so a blank setting shows them.
  const hasNumbers = layout.record['cb_pagenumbers'] !== 'N';
  // The cover pages and the letters don't count.
  const numberOf = (page: number) => page - covers.filter((cover) => cover <= page).length;
  // With covers on pages 1 and 2 of 6, page 3 reads "Page 1 of 4".
  const total = numberOf(pdf.pageCount);
  pdf.footers((page) => [
    String(subject.company['companyname']),
    hasNumbers && !covers.includes(page) ? `Page ${numberOf(page)} of ${total}` : '',
  ]);
  return pdf.bytes();
}

function write(pdf: Sheet, block: Block) {
  switch (block.kind) {
    case 'title':
      return pdf.title(block.text);
    case 'heading':
    case 'subheading':
      return pdf.heading(block.text);
    case 'text':
      pdf.paragraph(block.text);
      return pdf.space(6);
    case 'note':
      return pdf.note(block.text);
    case 'list':
      return block.items.forEach((item) => pdf.bullet(item));
    case 'facts':
      block.rows.forEach(([label, value]) => pdf.fact(label, value));
      return pdf.space(6);
    case 'space':
      return pdf.space(spaceHeights[block.size]);
    case 'picture':
      // The picture must exist under this file name; the ! does no check of its own.
      return pdf.picture(highlightPicture(block.file)!, pictureRatio);
    case 'line':
      return pdf.signatures(block.labels);
    case 'grid': {
      const { columns, rows, total } = block;
      // Each text is paired with the column at its place, so a row needs its texts in the order of
      // the columns.
      const cells = (texts: string[]) => texts.map((text, at) => ({ ...columns[at], text }));
      const head = cells(columns.map(({ name }) => name));
      pdf.table(head, rows.map(cells), total && cells(total));
      return pdf.space(10);
    }
  }
}
