import type { UserRecords } from '../../rights/userRecords.ts';
import type { Row, Value } from '../../store/table.ts';
import { inspection } from '../inspections/tables.ts';
import { ticketCategory } from './tables.ts';

/** The stored day with the clock of the start, which decides on which day it falls in a time zone. */
export function scheduledMoment({ scheduledDate, startTime }: Row): Value {
  if (!scheduledDate || !startTime) return scheduledDate ?? null;
  return String(scheduledDate).slice(0, 10) + String(startTime).slice(10);
}

/** A ticket with what its screen and its sheet show beside the stored fields. */
export function ticketAsRead(records: UserRecords, row: Row): Row {
  const minutes = Math.round(Number(row['hours']) * 60);
  return {
    ...row,
    scheduledDate: scheduledMoment(row),
    category: records.get(ticketCategory, row['categoryId'])?.['category'] ?? null,
    inspectionId: records.first(inspection, { ticketId: row['id'] })?.['id'] ?? null,
    timeHrs: String(Math.floor(minutes / 60)),
    timeMin: String(minutes % 60),
  };
}
