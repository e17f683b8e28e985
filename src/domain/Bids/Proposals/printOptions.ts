import type { Numeric } from '../Records/wire';
import { isOne, isYes, toOneZero, toYesNo } from './flags';
import {
  highlightTexts,
  readHighlights,
  serviceHighlights,
  systemPages,
  type ServiceHighlights,
  type SystemPageKey,
} from './highlights';

/** Each section of a janitorial proposal, with the field that stores whether it is printed. */
const sections = {
  proposal: 'ps_proposal',
  measurement: 'ps_measurement',
  job: 'ps_job',
  area: 'ps_area',
} as const;
type Section = keyof typeof sections;

/** What the server keeps of a janitorial proposal's choices, under the same names in both directions. */
export type ProposalPrintOptions = { reportid: string } & Partial<Record<string, string | null>>;

interface Sample {
  id: Numeric;
}

/** A janitorial proposal as its screen holds it. */
export interface ProposalData
  extends Partial<Record<Section | SystemPageKey, boolean>>, Partial<ServiceHighlights> {
  /** The bid's. */
  id: string;
  /** The templates that the sample pages are made from. A choice takes the place of the stored id. */
  sampleTicket?: Sample | null;
  sampleTicketId?: Numeric | null;
  sampleInspection?: Sample | null;
  sampleInspectionId?: Numeric | null;
  /** The groups of highlights that are open. */
  system?: boolean;
  service?: boolean;
}

/** The record to save. A template is remembered while its page is switched off. */
export function prepareBidData(data: ProposalData, dataCopy?: ProposalData): ProposalPrintOptions {
  const flags = Object.entries(sections).map(([key, field]) => [field, toYesNo(data[key as Section])]);
  const switches = systemPages.map(({ key, field }) => [field, toOneZero(data[key])]);
  return {
    reportid: data.id,
    ...Object.fromEntries([...flags, ...switches]),
    ticketId: sampleId(data.sampleTicket?.id ?? data.sampleTicketId),
    inspectionId: sampleId(data.sampleInspection?.id ?? data.sampleInspectionId),
    ...highlightTexts(checkBidData(data, dataCopy)),
    showService: toOneZero(data.service),
    showSystem: toOneZero(data.system),
  };
}

/** With a highlight missing, all eight come from the copy. */
export function checkBidData(data: ProposalData, dataCopy?: ProposalData): ProposalData {
  if (!dataCopy || serviceHighlights.every(({ key }) => data[key])) return data;
  return { ...data, ...Object.fromEntries(serviceHighlights.map(({ key }) => [key, dataCopy[key]])) };
}

/** The other way round, without the templates, which are chosen from a list. */
export function readPrintOptions(id: string, stored: Partial<Record<string, unknown>>): ProposalData {
  const flags = Object.entries(sections).map(([key, field]) => [key, isYes(stored[field])]);
  const switches = systemPages.map(({ key, field }) => [key, isOne(stored[field])]);
  return { id, ...Object.fromEntries([...flags, ...switches]), ...readHighlights(stored) };
}

/** The record as it is stored, with a value for every choice. */
export const storedOptions = (id: string, stored: Partial<Record<string, unknown>>): ProposalPrintOptions =>
  prepareBidData({
    ...readPrintOptions(id, stored),
    sampleTicketId: stored['ticketId'] as Numeric | null,
    sampleInspectionId: stored['inspectionId'] as Numeric | null,
    service: isOne(stored['showService']),
    system: isOne(stored['showSystem']),
  });

export const sampleId = (id: Numeric | null | undefined) => (Number(id) > 0 ? String(id) : null);
