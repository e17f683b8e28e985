import { Refusal } from '../../refusal.ts';
import type { UserRecords } from '../../rights/userRecords.ts';
import type { Fields, Table } from '../../store/table.ts';
import { bidTables, customerColumn } from '../bids/tables.ts';
import { checklist } from '../checklists/tables.ts';
import { inspection } from '../inspections/tables.ts';
import { invoice } from '../invoices/tables.ts';
import { ticket } from '../tickets/tables.ts';
import { customer, customerBuilding } from './tables.ts';

type Place = { customerId: unknown } | { customerBuildingId: unknown };

/** Whether anything refers to a customer or to one of its buildings, which then can't be deleted. */
export function isLinked(records: UserRecords, place: Place): boolean {
  const work = [ticket, inspection, invoice, checklist];
  return (
    work.some((table) => records.countInAccount(table, place) > 0) ||
    bidTables.some((table) => {
      const where: Fields = 'customerId' in place ? { [customerColumn(table)]: place.customerId } : place;
      return records.countInAccount(table, where) > 0;
    })
  );
}

/** A phone may not know yet of the ticket that a colleague has just made there. */
export function refuseLinked(records: UserRecords, table: Table, id: string): void {
  const isPlace = table === customer || table === customerBuilding;
  if (isPlace && isLinked(records, table === customer ? { customerId: id } : { customerBuildingId: id }))
    throw new Refusal(409, 'Linked Bids, Tickets, Invoices, Timesheets & Inspections must be deleted first');
}
