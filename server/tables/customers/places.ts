import type { UserRecords } from '../../rights/userRecords.ts';
import type { Fields, Row, Table, Value } from '../../store/table.ts';
import { customer, customerBuilding } from './tables.ts';

/** The name of a customer's further building, or the customer's own for its main one. */
export function buildingName(records: UserRecords, { customerId, customerBuildingId }: Fields): Value {
  return Number(customerBuildingId)
    ? (records.get(customerBuilding, customerBuildingId)?.['buildingname'] ?? null)
    : (records.get(customer, customerId)?.['name'] ?? null);
}

/**
 * Inspections or checklists as rows of their list, each with the date that it is listed under and its
 * building's name. Each list has its own word for that name.
 */
export function listRows(records: UserRecords, work: Table, buildingColumn: string): Row[] {
  return records.find(work).map((row) => ({
    ...row,
    [buildingColumn]: buildingName(records, row),
    displayDate: row['statusDate'] ?? row['scheduledDate'] ?? null,
  }));
}
