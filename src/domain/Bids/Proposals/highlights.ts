import { highlightFields } from '../Records/bid';
import { isOne } from './flags';

/** A page of a janitorial proposal that advertises a service. It travels as JSON text. */
export interface ServiceHighlight {
  /** The page is printed. */
  checked: boolean;
  /** Its place among the eight. */
  order: number;
  /** Its other version is printed. */
  isAlt?: 0 | 1;
}

/** The service highlights in the order of their pages, which is also the `order` of each. */
export const serviceHighlights = [
  { key: 'screening', label: 'Background Checks', file: 'Background_Checks' },
  { key: 'supplies', label: 'Supplies & Equipment', file: 'Supplies_Equipment' },
  { key: 'uniform', label: 'Uniform Shirts', file: 'Uniform_Shirts' },
  { key: 'badge', label: 'ID Badges', file: 'ID_Badges' },
  { key: 'supervision', label: 'Front-Line Supervision', file: 'Front-Line_Supervision' },
  { key: 'sameday', label: 'Same Day Response', file: 'Same-Day_Response' },
  { key: 'testing', label: 'ATP Testing', file: 'ATP_Testing' },
  { key: 'disinfect', label: 'COVID-19 Disinfecting', file: 'COVID-19_Disinfecting' },
] as const;

export type ServiceHighlightKey = (typeof serviceHighlights)[number]['key'];
export type ServiceHighlights = Record<ServiceHighlightKey, ServiceHighlight>;

/**
 * The pages about the company's own system, in their printed order: four highlights, of which the user may have
 * versions of their own, and three samples. `field` is the name in the server's records, `usage` that in the log of
 * what was sent. `file` is the picture on the web site; those of the four highlights are made up.
 */
export const systemPages = [
  {
    key: 'load',
    field: 'jobPromo',
    usage: 'jobHighlight',
    label: 'Our Work Plan',
    file: 'Work_Plan',
    own: { preference: 'useJobCustom', promoType: 'Job' },
  },
  {
    key: 'direct',
    field: 'ticketPromo',
    usage: 'ticketHighlight',
    label: 'Service Requests',
    file: 'Service_Requests',
    own: { preference: 'useTicketCustom', promoType: 'Ticket' },
  },
  { key: 'includeTicket', field: 'includeTicket', usage: 'ticketSample', label: 'Ticket', file: 'ticket' },
  {
    key: 'track',
    field: 'timesheetPromo',
    usage: 'timesheetHighlight',
    label: 'Time Tracking',
    file: 'Time_Tracking',
    own: { preference: 'useTimesheetCustom', promoType: 'Schedule' },
  },
  {
    key: 'sampleTimesheet',
    field: 'includeTimesheet',
    usage: 'timesheetSample',
    label: 'Timesheet',
    file: 'timesheet',
  },
  {
    key: 'inspect',
    field: 'inspectionPromo',
    usage: 'inspectHighlight',
    label: 'Quality Inspections',
    file: 'Quality_Inspections',
    own: { preference: 'useInspectionCustom', promoType: 'Inspection' },
  },
  {
    key: 'includeInspection',
    field: 'includeInspection',
    usage: 'inspectSample',
    label: 'Inspection',
    file: 'inspection',
  },
] as const;

export type SystemPageKey = (typeof systemPages)[number]['key'];

/** Below the site's root. The alternate versions exist for service highlights only. */
export const highlightImage = (file: string, version: '' | '_Alternative' = '') =>
  `/modules/janitorial/proposalReports/highlight/${file}${version}_2125x2770.png`;

/** The highlights of a stored record. One that the record lacks is not printed. */
export function readHighlights(record: Partial<Record<string, unknown>>): ServiceHighlights {
  const pairs = serviceHighlights.map(({ key }, order) => [key, readHighlight(record[`${key}Data`], order)]);
  return Object.fromEntries(pairs) as ServiceHighlights;
}

/** The same as the record's members. */
export function highlightTexts(highlights: Partial<ServiceHighlights>) {
  const pairs = highlightFields.map((field) => [
    field,
    JSON.stringify(highlights[field.slice(0, -4) as ServiceHighlightKey]),
  ]);
  return Object.fromEntries(pairs) as Partial<Record<(typeof highlightFields)[number], string>>;
}

function readHighlight(text: unknown, order: number): ServiceHighlight {
  const stored = parse(text);
  return {
    ...stored,
    checked: stored.checked === true || isOne(stored.checked),
    order: Number(stored.order ?? order),
    isAlt: isOne(stored.isAlt) ? 1 : 0,
  };
}

function parse(text: unknown): Partial<Record<keyof ServiceHighlight, unknown>> {
  try {
    return (JSON.parse(String(text)) as object | null) ?? {};
  } catch {
    return {};
  }
}
