import type { Call } from '../../api/call.ts';
import type { Records } from '../../store/records.ts';
import type { Fields, Row, Table, Value } from '../../store/table.ts';
import { visiblePlaces } from '../account/rights.ts';
import { bidTables, customerColumn } from '../bids/tables.ts';
import { checklist } from '../checklists/tables.ts';
import { inspection } from '../inspections/tables.ts';
import { invoice } from '../invoices/tables.ts';
import { ticket } from '../tickets/tables.ts';
import { customer, customerBuilding } from './tables.ts';

type Place = { customerId: unknown } | { customerBuildingId: unknown };

/** Whether anything refers to a customer or to one of its buildings, which then can't be deleted. */
export function isLinked(records: Records, place: Place): boolean {
  const work = [ticket, inspection, invoice, checklist];
  return (
    work.some((table) => records.count(table, place) > 0) ||
    bidTables.some((table) => {
      const where: Fields = 'customerId' in place ? { [customerColumn(table)]: place.customerId } : place;
      return records.count(table, where) > 0;
    })
  );
}

/** The name of a customer's further building, or the customer's own for its main one. */
export function buildingName(records: Records, { customerId, customerBuildingId }: Fields): Value {
  return Number(customerBuildingId)
    ? (records.get(customerBuilding, customerBuildingId)?.['buildingname'] ?? null)
    : (records.get(customer, customerId)?.['name'] ?? null);
}

/** The rows at places that the user sees, each with its building's name and the date it is listed under. */
export function listed(call: Call, work: Table, toRow: (row: Row, building: Value) => Row): Row[] {
  const isVisible = visiblePlaces(call);
  return call.records
    .find(work)
    .filter((row) => isVisible(row['customerId'], row['customerBuildingId']))
    .map((row) => {
      const displayDate = row['statusDate'] ?? row['scheduledDate'] ?? null;
      return { ...toRow(row, buildingName(call.records, row)), displayDate };
    });
}
