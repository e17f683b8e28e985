/*
 * Brings an inspection, or the user's list of them, up to date with a write without reading it
 * again. Each function takes what was read and a `Change`, finds out which inspection the write
 * was for, and returns new objects, or the same ones where the write doesn't concern them.
 * `withFields` also keeps the budget's hours and minutes in step with its decimal value.
 */
import type { Change } from '@/common/Requests/changes';
import type { ZoneName } from '@/common/Time/dateLibrary';
import { sameText } from '@/common/Utils/sameText';
import { displayDateOf } from '@/domain/Tickets/displayDateOf';
import type { Inspection, InspectionListRow, ShownInspection } from './inspection';

/** An inspection as read, after a write to the table of inspections. */
export function inspectionWithChange(
  inspection: ShownInspection | null,
  { kind, target, fields }: Change,
): ShownInspection | null {
  if (!inspection) return inspection;
  const { inspectionId, ticketId } = fields as { inspectionId?: string; ticketId?: string };
  // This write is matched by its ticket, so it has to be handled before the comparison of
  // inspection ids below.
  if (target === 'removeTicketId')
    return sameText(inspection.ticketId, ticketId) ? { ...inspection, ticketId: null } : inspection;
  // A save has the inspection's id as its target. An action has its own name there, and the id
  // among its fields.
  if (!sameText(inspection.id, kind === 'save' ? target : inspectionId)) return inspection;
  if (target === 'deleteInspection') return null;
  if (target === 'updateTicketId') return { ...inspection, ticketId };
  return kind === 'save' ? withFields(inspection, fields) : inspection;
}

/** The screens read the budget in hours and minutes, and save it from there. */
export function withFields(inspection: ShownInspection, fields: Partial<Inspection>): ShownInspection {
  const changed = { ...inspection, ...fields };
  // Undefined means that the budget wasn't written, so hours and minutes stay. Null means that it
  // was cleared, and clears both.
  if (fields.budgetHours === undefined) return changed;
  if (fields.budgetHours === null) return { ...changed, timeHrs: null, timeMin: null };
  // Rounded as a whole before the split, so the minutes stay below 60: 2.75 gives 165 and so '2'
  // and '45'; 0.33 gives 19.8, rounded to 20, and so '0' and '20'.
  const minutes = Math.round(Number(fields.budgetHours) * 60);
  return { ...changed, timeHrs: String(Math.floor(minutes / 60)), timeMin: String(minutes % 60) };
}

/** The user's list of inspections, after a write to their table. A row also holds names that don't travel. */
export function inspectionListWithChange(
  rows: InspectionListRow[],
  { kind, target, fields }: Change,
  zone?: ZoneName,
): InspectionListRow[] {
  const isDeletion = target === 'deleteInspection';
  // Only the deletion by action has its id among the fields; for the others it is the target.
  const inspectionId = isDeletion ? (fields as { inspectionId?: string }).inspectionId : target;
  const at = rows.findIndex(({ id }) => sameText(id, inspectionId));
  if (at < 0) return rows;
  // `toSpliced` and `with` copy the array, so the list that was read stays unchanged.
  if (isDeletion || kind === 'delete') return rows.toSpliced(at, 1);
  return kind === 'save' ? rows.with(at, withSaved(rows[at], fields, zone)) : rows;
}

function withSaved(row: InspectionListRow, fields: Partial<Inspection>, zone: ZoneName): InspectionListRow {
  // The row calls `status` what the write calls `inspectionStatus`. Without one in the write, the
  // row keeps its own.
  const changed = { ...row, ...fields, status: fields.inspectionStatus ?? row.status };
  // Asks whether the field was written, not whether it has a value, since a date that was cleared
  // also moves the row's display date.
  const isMoved = ['inspectionStatus', 'statusDate', 'scheduledDate'].some((field) => field in fields);
  return isMoved ? { ...changed, displayDate: displayDateOf(changed, zone) } : changed;
}
