import { escapeHtml } from '../pages/escapeHtml.ts';
import type { Block, Grid } from './blocks.ts';

// Pages are cut anywhere between two tags, and each start tag that is open then begins the next page again. So every
// look is in the tags themselves, and needs no style sheet.

export const pageStyle = 'font:16px/1.5 Helvetica,Arial,sans-serif;color:#14212b;overflow-wrap:break-word';
const looks = {
  title: ['h1', 'margin:0 0 12px;font-size:34px;line-height:1.2;color:#0a3d62'],
  heading: ['h2', 'margin:20px 0 8px;font-size:22px;line-height:1.3;color:#0a3d62'],
  subheading: ['h3', 'margin:16px 0 6px;font-size:17px;line-height:1.4'],
  text: ['p', 'margin:0 0 12px'],
  note: ['p', 'margin:0 0 12px;font-size:14px;color:#4a5a66'],
} as const;

/** Between chapters. A page never begins with one of these, so their markup is fixed. */
const spaces = {
  single: '<div class="single_linebreak">&nbsp;</div>',
  double: '<div class="double_linebreak">&nbsp;</div>',
  triple: '<div class="triple_linebreak">&nbsp;</div>',
  top: '<div class="top_linebreak">&nbsp;</div>',
};

export interface HtmlOptions {
  /** Where the pictures of highlight pages lie. */
  pictures: string;
}

/** Markup of its own, which can stand anywhere. Nothing for a chapter that is empty. */
export function toHtml(blocks: Block[], options: HtmlOptions): string {
  if (!blocks.length) return '';
  return `<div style="${pageStyle}">${groups(blocks)
    .map((group) => groupHtml(group, options))
    .join('')}</div>`;
}

/** A heading stays on one page with what follows it, unless that is a long table or list. */
function groups(blocks: Block[]): Block[][] {
  const all: Block[][] = [];
  for (const block of blocks) {
    const last = all.at(-1);
    if (last && isHeading(last.at(-1)!) && isShort(block)) last.push(block);
    else all.push([block]);
  }
  return all;
}

const isHeading = ({ kind }: Block) => kind === 'heading' || kind === 'subheading';

const isShort = (block: Block) =>
  block.kind === 'grid' ? block.rows.length <= 4 : block.kind !== 'list' || block.items.length <= 4;

function groupHtml(group: Block[], options: HtmlOptions): string {
  const html = group.map((block) => blockHtml(block, options)).join('');
  return group.length > 1 ? `<div class="together">${html}</div>` : html;
}

function blockHtml(block: Block, options: HtmlOptions): string {
  switch (block.kind) {
    case 'list':
      return `<ul style="margin:0 0 12px;padding-left:22px">${each(block.items, (item) => `<li>${escaped(item)}</li>`)}</ul>`;
    case 'facts':
      return `<table cellpadding="4" style="margin:0 0 12px;border-collapse:collapse">${each(
        block.rows,
        ([label, value]) =>
          `<tr valign="top"><td width="104" style="white-space:nowrap;color:#4a5a66">${escaped(label)}</td><td>${escaped(value)}</td></tr>`,
      )}</table>`;
    case 'grid':
      return gridHtml(block);
    case 'space':
      return spaces[block.size];
    case 'line':
      return `<table width="100%" cellpadding="4" style="margin:36px 0 0">${`<tr>${each(
        block.labels,
        (label) =>
          `<td style="border-top:1px solid #4a5a66;font-size:14px;color:#4a5a66">${escaped(label)}</td>`,
      )}</tr>`}</table>`;
    case 'picture':
      return `<img src="${escapeHtml(options.pictures + block.file)}" alt="${escapeHtml(block.text)}" style="display:block;width:100%" />`;
    default: {
      const [tag, style] = looks[block.kind];
      return `<${tag} style="${style}">${escaped(block.text)}</${tag}>`;
    }
  }
}

function gridHtml({ columns, rows, total }: Grid): string {
  const cells = (values: string[], tag = 'td') =>
    each(values, (value, at) => {
      const { width, isNumber } = columns[at];
      return `<${tag} width="${width}%" align="${isNumber ? 'right' : 'left'}">${escaped(value)}</${tag}>`;
    });
  const row = (content: string, style = 'border-bottom:1px solid #d3dbe1') =>
    `<tr valign="top" style="${style}">${content}</tr>`;
  return `<table width="100%" cellpadding="5" style="margin:0 0 16px;border-collapse:collapse;font-size:15px">${[
    row(
      cells(
        columns.map(({ name }) => name),
        'th',
      ),
      'background:#e6edf2',
    ),
    ...rows.map((values) => row(cells(values))),
    total ? row(cells(total, 'th'), 'border-top:2px solid #0a3d62') : '',
  ].join('')}</table>`;
}

const each = <T>(values: T[], write: (value: T, at: number) => string) => values.map(write).join('');

/** Users write their texts on several lines. */
const escaped = (value: string) => escapeHtml(value).replace(/\r?\n/g, '<br />');
