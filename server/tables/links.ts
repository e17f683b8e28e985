import type { Records } from '../store/records.ts';
import type { Fields, Value } from '../store/table.ts';
import { bidTables, customerColumn } from './bids.ts';
import { customer } from './customer.ts';
import { customerBuilding } from './customerBuilding.ts';
import { checklist, inspection, invoice, ticket } from './work.ts';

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
