/*
 * Lays the pieces from `previewParts` out as the flat list that the app reads. Six common entries
 * come first, followed by one of three tails: Moving, Janitorial or the other trades. Since a
 * place is the only thing that identifies an entry, a missing value is sent as an empty text and
 * never dropped.
 */
import type { HtmlOptions } from '../../proposals/html.ts';
import type { Proposal } from '../../proposals/proposal.ts';
import type { TradeName } from '../../tables/bids/trades.ts';
import { previewParts } from './previewParts.ts';

/** The preview of one bid. The app reads the list by position, of which each kind of trade has its own. */
export function previewReply(proposal: Proposal, options: HtmlOptions): unknown[] {
  const { trade, company } = proposal.subject;
  const parts = previewParts(proposal, options);
  const { includeProposal, includeWork, includeMeasurement } = parts;
  const head = [
    { users__companyname: company['companyname'] },
    printRecord(trade.moduleName, proposal.layout.record['cb_pagenumbers']),
    // The proposal has no logo.
    '',
    includeProposal,
    includeWork,
    includeMeasurement,
  ];
  const attached = proposal.layout.attached;
  // The cover flags repeat the choice of the proposal, once for each of two places.
  const covers = [includeProposal, includeProposal];
  if (trade.moduleName === 'Moving') {
    const { sections, work, measurement, customSectionsData } = parts;
    return [...head, sections, work, measurement, attached, customSectionsData, ...covers];
  }
  // The view letter takes index 9, which moves `attached` to 10; for Moving, which has no such
  // letter, `attached` is at 9.
  if (trade.moduleName !== 'Janitorial') {
    const view = proposal.choices.isByArea ? 'A' : 'B';
    const { sections, work, measurement, customSectionsData } = parts;
    return [...head, sections, work, measurement, view, attached, customSectionsData, ...covers];
  }
  // Relies on the order in which `previewParts` builds both lists; reordering them there would
  // swap contents here without a type error.
  const [job, ticket, timesheet, inspection] = parts.system;
  const [sampleTicket, sampleTimesheet, sampleInspection] = parts.samples;
  const { ticketId, inspectionId } = proposal.choices;
  // The system entries begin at index 19 and the service pairs at 35, so the service at position 2
  // has its flag at 39 and its HTML at 40.
  return [
    ...head,
    parts.includeTaskHours,
    parts.includeAreaHours,
    parts.includeBuildingHours,
    parts.sections,
    parts.work,
    parts.measurement,
    parts.taskHours,
    parts.areaHours,
    parts.buildingHours,
    attached,
    parts.customSectionsData,
    ...covers,
    job.isChosen,
    job.html,
    ticket.isChosen,
    sampleTicket.isChosen,
    ticketId ?? '',
    ticket.html,
    sampleTicket.html,
    timesheet.isChosen,
    sampleTimesheet.isChosen,
    timesheet.html,
    sampleTimesheet.html,
    inspection.isChosen,
    sampleInspection.isChosen,
    inspectionId ?? '',
    inspection.html,
    sampleInspection.html,
    ...parts.service.flatMap(({ isChosen, html }) => [isChosen, html]),
  ];
}

/** Each trade's columns come with the name of their table. The letter isn't made for letterhead. */
function printRecord(trade: TradeName, numbers: unknown) {
  // Page numbers are sent under the prefixed and the bare name, but the letter under one only.
  // Disinfect thus gets `DisinfectBidProposal__formatcoverletter`, while Janitorial gets the bare
  // `formatcoverletter`.
  const prefix = trade === 'Disinfect' ? 'DisinfectBidProposal__' : 'Report_Proposal__';
  const letter = trade === 'Janitorial' ? 'formatcoverletter' : `${prefix}formatcoverletter`;
  return { [`${prefix}cb_pagenumbers`]: numbers, cb_pagenumbers: numbers, [letter]: 'N' };
}
