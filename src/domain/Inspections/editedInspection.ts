import type { Change } from '@/common/Requests/changes';
import { sameText } from '@/common/Utils/sameText';
import { displayDateOf } from '@/domain/Tickets/displayDate';
import type { Inspection, InspectionListRow, ShownInspection } from './inspection';

/** An inspection as read, after a write to the table of inspections. */
export function inspectionWithChange(
  inspection: ShownInspection | null,
  { kind, target, fields }: Change,
): ShownInspection | null {
  if (!inspection) return inspection;
  const { ticketId } = fields as { ticketId?: string };
  if (kind === 'save' && sameText(inspection.id, target)) return { ...inspection, ...withHours(fields) };
  if (target === 'updateTicketId' && sameText(inspection.id, fields['inspectionId'] as string))
    return { ...inspection, ticketId };
  if (target === 'removeTicketId' && sameText(inspection.ticketId, ticketId))
    return { ...inspection, ticketId: null };
  return inspection;
}

/** The screens read the budget in hours and minutes, and save it from there. */
function withHours(fields: Partial<Inspection>): Partial<ShownInspection> {
  if (fields.budgetHours === undefined) return fields;
  const minutes = Math.round(Number(fields.budgetHours) * 60);
  return { ...fields, timeHrs: String(Math.floor(minutes / 60)), timeMin: String(minutes % 60) };
}

/** The user's list of inspections, after a write to their table. A row also holds names that don't travel. */
export function inspectionListWithChange(
  rows: InspectionListRow[],
  { kind, target, fields }: Change,
): InspectionListRow[] {
  const at = rows.findIndex(({ id }) => sameText(id, target));
  if (at < 0) return rows;
  if (kind === 'delete') return rows.toSpliced(at, 1);
  return kind === 'save' ? rows.with(at, withSaved(rows[at], fields)) : rows;
}

function withSaved(row: InspectionListRow, fields: Partial<Inspection>): InspectionListRow {
  const changed = { ...row, ...fields, status: fields.inspectionStatus ?? row.status };
  const isMoved = ['inspectionStatus', 'statusDate', 'scheduledDate'].some((field) => field in fields);
  return isMoved ? { ...changed, displayDate: displayDateOf(changed) } : changed;
}
