import { escapeHtml } from '../pages/escapeHtml.ts';
import { pageStyle, toHtml, type HtmlOptions } from './html.ts';
import type { Sample } from './samples.ts';

// A sample fills one page. So that what doesn't fit can be left out, it is taken apart at these start tags and at the
// ends of rows, and its outer element ends with the text.

export function sampleHtml({ kind, head, sections }: Sample, options: HtmlOptions): string {
  const outer = kind === 'ticket' ? 'sampleTicketSection' : 'sampleInspectionSection';
  const content = sections.map(kind === 'ticket' ? ticketArea : inspectionArea).join('');
  return `<div class="${outer}" style="${pageStyle}">${toHtml(head, options)}${content}</div>`;
}

const rule = 'border-bottom:1px solid #d3dbe1';

const ticketArea = ({ name, lines }: Sample['sections'][number]) =>
  `<div class="taskListArea"><table width="100%" cellpadding="4" style="border-collapse:collapse;font-size:14px">${[
    `<tr style="background:#e6edf2"><th align="left">${escapeHtml(name)}</th><th align="right" width="60">Done</th></tr>`,
    ...lines.map(
      (line) => `<tr style="${rule}"><td>${escapeHtml(line)}</td><td align="right">&#9744;</td></tr>`,
    ),
  ].join('')}</table></div>`;

const inspectionArea = ({ name, lines }: Sample['sections'][number]) =>
  `<div class="sectionHeader"><h3 style="margin:14px 0 4px;font-size:16px">${escapeHtml(name)}</h3></div><ul style="margin:0;padding:0;list-style:none;font-size:14px">${lines
    .map(
      (line) =>
        `<li style="padding:4px;${rule}">${escapeHtml(line)} <span style="float:right;color:#4a5a66">&#9733;&#9733;&#9733;&#9734;</span></li>`,
    )
    .join('')}</ul>`;
