/*
 * Turns a written proposal into the named pieces from which the preview replies are put together.
 * Blocks become HTML under one shared set of options, and choices become flags in the two
 * spellings that the replies use. Lists keep a fixed order, which `previewReply` relies on when it
 * takes `system` and `samples` apart by position.
 */
import type { Block } from '../../proposals/blocks.ts';
import { toHtml, type HtmlOptions } from '../../proposals/html.ts';
import type { Proposal } from '../../proposals/proposal.ts';
import { sampleHtml } from '../../proposals/sampleHtml.ts';
import type { WorkArea } from '../../proposals/work.ts';
import { serviceHighlights } from '../../tables/bids/proposals/settings.ts';

/**
 * For the choices, which are real booleans; texts and block lists go through `one`.
 */
export const yes = (value: boolean) => (value ? 'Y' : 'N');
/**
 * Goes by truthiness: undefined and '' give '0', but an empty array gives '1'.
 */
const one = (value: unknown) => (value ? '1' : '0');

/** The texts and flags that both previews are filled with, each under names of its own. */
export function previewParts(proposal: Proposal, options: HtmlOptions) {
  const { subject, choices, samples, system, service, hours } = proposal;
  // Parts that are undefined are rendered as an empty list, so callers needn't check for them.
  const html = (blocks: Block[] = []) => toHtml(blocks, options);
  return {
    includeProposal: yes(choices.proposal),
    includeWork: yes(choices.work),
    includeMeasurement: yes(choices.measurement),
    includeTaskHours: yes(choices.taskHours),
    includeAreaHours: yes(choices.areaHours),
    includeBuildingHours: yes(choices.buildingHours),
    // A chapter with a box is one that the user may move and start on a new page.
    sections: proposal.sections.map(({ id, name, isFixed, endsPage, blocks }) => ({
      cb: isFixed ? '' : `section_cb_${id}`,
      data: html(blocks),
      newPage: endsPage,
      details: { section_id: id, section_name: name, isMoveable: one(!isFixed) },
    })),
    work: proposal.work.map((area) => workEntry(subject.trade.moduleName, area, html)),
    measurement: html(proposal.measurement),
    taskHours: html(hours.tasks),
    areaHours: html(hours.areas),
    buildingHours: html(hours.building),
    customSectionsData: proposal.ownSections
      .map(({ blocks }) => `<div class="breakBefore"></div>${html(blocks)}`)
      .join(''),
    system: (['job', 'ticket', 'timesheet', 'inspection'] as const).map((key) => ({
      isChosen: one(system[key]),
      html: html(system[key]),
    })),
    samples: [
      samples.ticket && sampleHtml(samples.ticket, options),
      html(samples.timesheet),
      samples.inspection && sampleHtml(samples.inspection, options),
    ].map((text) => ({ isChosen: one(text), html: text ?? '' })),
    service: serviceHighlights.map((key) => ({
      key,
      isChosen: one(service[key]),
      order: choices.service[key].order,
      html: html(service[key]),
    })),
  };
}

/**
 * Shapes one area the way its trade expects it. Janitorial and Moving read only `parts[0]`, so
 * their areas need at least one part; other trades may have several.
 */
function workEntry(trade: string, area: WorkArea, html: (blocks: Block[]) => string) {
  const { id, name, hasPageBreak, parts } = area;
  if (trade === 'Janitorial') {
    const data = html(parts[0].blocks);
    return { cb: `jobspec_cb_${id}`, areadesc: name, jobSpec_pageBreak: hasPageBreak, data };
  }
  const entry = { cb: `workspec_cb_${id}`, name, pageBreak: hasPageBreak };
  if (trade === 'Moving') return { ...entry, description: name, data: html(parts[0].blocks) };
  // The three lists run in parallel: with parts 7 and 9, `worktype_cbs[1]` is 'worktype_cb_9', and
  // `data[1]` and `details[1]` belong to that same part.
  return {
    ...entry,
    data: parts.map((part) => html(part.blocks)),
    worktype_cbs: parts.map((part) => `worktype_cb_${part.id}`),
    details: parts.map((part) => ({
      worktype_area_id: part.id,
      worktype: part.name,
      worktype_pageBreak: part.hasPageBreak,
    })),
  };
}
