import type { UserRecords } from '../../rights/userRecords.ts';
import type { Fields, Value } from '../../store/table.ts';
import { customer, customerBuilding } from './tables.ts';

/** The name of a customer's further building, or the customer's own for its main one. */
export function buildingName(records: UserRecords, { customerId, customerBuildingId }: Fields): Value {
  return Number(customerBuildingId)
    ? (records.get(customerBuilding, customerBuildingId)?.['buildingname'] ?? null)
    : (records.get(customer, customerId)?.['name'] ?? null);
}
