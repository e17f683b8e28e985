import type { Numeric } from '../Records/wire';
import type { CombinedBid_Report } from './combinedBid';

/** Each switch of the combined proposal screen, with the field that stores it. */
const switches = {
  proposal: 'proposal',
  layoutmeasurement: 'layoutmeasurement',
  job: 'jobspecs',
  area: 'areahours',
  buildinghours: 'buildinghours',
  buildingmeasurement: 'buildingmeasurement',
  taskhours: 'taskhours',
  workspecs: 'workspecs',
  load: 'jobPromo',
  track: 'timesheetPromo',
  direct: 'ticketPromo',
  inspect: 'inspectionPromo',
  sampleTimesheet: 'includeTimesheet',
  service: 'showService',
  system: 'showSystem',
} as const satisfies Record<string, keyof CombinedBid_Report>;

const highlights = [
  'screening',
  'supervision',
  'badge',
  'uniform',
  'supplies',
  'sameday',
  'testing',
  'disinfect',
] as const;

export interface Highlight {
  checked: boolean;
  order: number;
}

/** One member as the combined proposal screen holds it. */
export interface CombinedMemberView
  extends
    Pick<CombinedBid_Report, 'id' | 'reportId' | 'combinedBidId' | 'module' | 'position'>,
    Partial<Record<keyof typeof switches | 'includeTicket' | 'includeInspection', boolean>>,
    Partial<Record<(typeof highlights)[number], Highlight>> {
  taskView?: { value: string } | null;
  /** A template just chosen, which replaces the stored id. */
  sampleTicket?: { id?: Numeric } | null;
  sampleTicketId?: Numeric | null;
  sampleInspection?: { id?: Numeric } | null;
  sampleInspectionId?: Numeric | null;
}

const flag = (value: unknown) => (value ? '1' : '0');

const sampleId = (id: Numeric | null | undefined) => (Number(id) > 0 ? String(id) : null);

/** The values of the member's row. */
export function prepareCombinedBidData(view: CombinedMemberView): CombinedBid_Report {
  const { id, reportId, combinedBidId, module, position } = view;
  const ticketId = view.includeTicket ? sampleId(view.sampleTicket?.id ?? view.sampleTicketId) : null;
  const inspectionId = view.includeInspection
    ? sampleId(view.sampleInspection?.id ?? view.sampleInspectionId)
    : null;
  const row: CombinedBid_Report = {
    ...{ id, reportId, combinedBidId, module, position, ticketId, inspectionId },
    taskView: view.taskView?.value ?? 'B',
    includeTicket: flag(ticketId),
    includeInspection: flag(inspectionId),
  };
  for (const [name, field] of Object.entries(switches))
    row[field] = flag(view[name as keyof typeof switches]);
  for (const name of highlights) row[`${name}Data`] = JSON.stringify(view[name]);
  return row;
}
