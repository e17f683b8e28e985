/*
 * Builds the reply for the preview of several bids printed as one document. combinedReply turns
 * each member into a record through memberRecord, which takes the texts from previewParts and puts
 * them under field names that depend on the member's trade. For Janitorial members,
 * janitorialPages adds the highlight and sample pages. Nothing is kept between calls.
 */
import type { HtmlOptions } from '../../proposals/html.ts';
import type { Proposal } from '../../proposals/proposal.ts';
import type { Fields } from '../../store/table.ts';
import { previewParts } from './previewParts.ts';

/** The preview of a combined bid: its members under the id of their bid, and these ids in print order. */
export function combinedReply(members: Proposal[], options: HtmlOptions): unknown[] {
  const records = new Map<string, Fields>();
  for (const member of members) {
    const { bid, trade } = member.subject;
    // With two members numbered 7, the first is stored under "7" and the second under "7-" and the
    // navName of its trade.
    const id = String(bid['id']);
    // Bids of two trades may have the same number.
    records.set(records.has(id) ? `${id}-${trade.navName}` : id, memberRecord(member, options));
  }
  // The first member speaks for the whole print with its company name and its setting for page
  // numbers. Without members the reply is '', 'Y', an empty object and an empty list. The ids go
  // out as a list too, because an object puts integer-like keys in ascending order: bids 510 and
  // 501 would come out as 501, 510.
  const [base] = members;
  return [
    base?.subject.company['companyname'] ?? '',
    base?.layout.record['cb_pagenumbers'] ?? 'Y',
    Object.fromEntries(records),
    [...records.keys()],
  ];
}

function memberRecord(member: Proposal, options: HtmlOptions): Fields {
  const { subject } = member;
  const parts = previewParts(member, options);
  const { includeProposal, includeWork, includeMeasurement, sections, customSectionsData } = parts;
  const record = {
    reportName: subject.name,
    module: subject.trade.navName,
    logoPath: '',
    includeProposal,
    includeCoverPage: includeProposal,
    includeCoverLetter: includeProposal,
    formatCL: false,
    sections,
    customSectionsData,
  };
  // One value goes out under three names: layoutMeasurements for Moving, buildingMeasurement for
  // Janitorial, and buildingMeasurements for the other trades.
  const measurement = parts.measurement;
  if (subject.trade.moduleName === 'Moving') {
    const layouts = { includeLayoutMeasurements: includeMeasurement, layoutMeasurements: measurement };
    return { ...record, includeWorkSpecs: includeWork, workSpecs: parts.work, ...layouts };
  }
  if (subject.trade.moduleName !== 'Janitorial') {
    const rooms = { includeBuildingMeasurements: includeMeasurement, buildingMeasurements: measurement };
    return { ...record, includeWorkSpecs: includeWork, workSpecs: parts.work, ...rooms };
  }
  const { includeTaskHours, includeAreaHours, includeBuildingHours } = parts;
  const { taskHours, areaHours, buildingHours } = parts;
  return {
    ...record,
    includeJobSpecs: includeWork,
    jobSpecs: parts.work,
    includeBuildingMeasurement: includeMeasurement,
    buildingMeasurement: measurement,
    includeTaskHours,
    taskHours,
    includeAreaHours,
    areaHours,
    includeBuildingHours,
    buildingHours,
    ...Object.fromEntries(janitorialPages(parts)),
  };
}

/**
 * The order matters: system pages get their names by position, and samples start one place later,
 * so that samples[0] becomes includeSampleTicket and ticketSampleTemplate.
 */
const systemNames = ['job', 'ticket', 'timesheet', 'inspection'];
const capital = (name: string) => name[0].toUpperCase() + name.slice(1);

function janitorialPages({ system, samples, service }: ReturnType<typeof previewParts>): [string, unknown][] {
  return [
    ...system.flatMap(({ isChosen, html }, at): [string, unknown][] => [
      [`include${capital(systemNames[at])}Highlight`, isChosen],
      [`${systemNames[at]}HighlightTemplate`, html],
    ]),
    ...samples.flatMap(({ isChosen, html }, at): [string, unknown][] => [
      [`includeSample${capital(systemNames[at + 1])}`, isChosen],
      [`${systemNames[at + 1]}SampleTemplate`, html],
    ]),
    ...service.flatMap(({ key, isChosen, order, html }): [string, unknown][] => [
      [`${key}Order`, order],
      [`include${capital(key)}Highlight`, isChosen],
      [`${key}HighlightTemplate`, html],
    ]),
  ];
}
