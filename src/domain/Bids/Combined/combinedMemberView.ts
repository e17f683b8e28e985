/*
 * Translates between a member's row, which holds its switches as "0" or "1", and the booleans that
 * the combined proposal screen works with. One table pairs each switch with its field and drives
 * both directions, so a switch added there is read and written without further code. Sample
 * templates and highlights don't fit the table and are handled apart, as are the task view and the
 * keys that identify the member. The two directions are not exact inverses: reading leaves out the
 * sample ids, which have to be set on the view before it is written back.
 */
import { isOne, toOneZero } from '../Proposals/flags';
import { highlightTexts, readHighlights, type ServiceHighlights } from '../Proposals/highlights';
import { sampleId } from '../Proposals/printOptions';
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

/** One member as the combined proposal screen holds it. */
export interface CombinedMemberView
  extends
    Pick<CombinedBid_Report, 'id' | 'reportId' | 'combinedBidId' | 'module' | 'position'>,
    Partial<Record<keyof typeof switches | 'includeTicket' | 'includeInspection', boolean>>,
    Partial<ServiceHighlights> {
  taskView?: { value: string } | null;
  /** A template just chosen, which replaces the stored id. */
  sampleTicket?: { id: Numeric } | null;
  sampleTicketId?: Numeric | null;
  sampleInspection?: { id: Numeric } | null;
  sampleInspectionId?: Numeric | null;
}

/** The values of the member's row. */
export function prepareCombinedBidData(view: CombinedMemberView): CombinedBid_Report {
  const { id, reportId, combinedBidId, module, position } = view;
  // A switch that is off drops the id, whatever is stored. `??` passes over a template that is
  // null or unset, so `sampleTicket` 6 beats `sampleTicketId` 4, and 4 is used when no template
  // was chosen.
  const ticketId = view.includeTicket ? sampleId(view.sampleTicket?.id ?? view.sampleTicketId) : null;
  const inspectionId = view.includeInspection
    ? sampleId(view.sampleInspection?.id ?? view.sampleInspectionId)
    : null;
  // The include flags are derived from the ids and not from the switches, so a row can't claim a
  // sample that it doesn't name.
  const row: CombinedBid_Report = {
    id,
    reportId,
    combinedBidId,
    module,
    position,
    ticketId,
    inspectionId,
    taskView: view.taskView?.value ?? 'B',
    includeTicket: toOneZero(ticketId),
    includeInspection: toOneZero(inspectionId),
  };
  // A switch that the view lacks is stored as "0" and not left out: `{ job: true }` gives
  // `jobspecs` "1" but `jobPromo` "0". Pass the whole view, or the rest is switched off.
  for (const [name, field] of Object.entries(switches))
    row[field] = toOneZero(view[name as keyof typeof switches]);
  return { ...row, ...highlightTexts(view) };
}

/** The other way round, without the templates of samples, which are chosen from a list. */
export function readCombinedBidData(row: CombinedBid_Report): CombinedMemberView {
  // Any task view but "A" is read as "B", which is also what writing falls back to.
  const { id, reportId, combinedBidId, module, position, taskView } = row;
  const flags = Object.entries(switches).map(([name, field]) => [name, isOne(row[field])]);
  return {
    id,
    reportId,
    combinedBidId,
    module,
    position: Number(position),
    ...(Object.fromEntries(flags) as Partial<Record<keyof typeof switches, boolean>>),
    includeTicket: isOne(row.includeTicket),
    includeInspection: isOne(row.includeInspection),
    taskView: { value: taskView === 'A' ? 'A' : 'B' },
    ...readHighlights(row),
  };
}
