/*
 * Defines the table of further buildings and the lookups on it, by building or by inspection. A
 * building holds its own address but takes its customer from `customerId`, so the answer for an
 * inspection is put together from three tables: the inspection leads to the customer, and to the
 * building if there is one.
 */
import type { Call } from '../api/call.ts';
import { table, type Row } from '../store/table.ts';
import { isLimited } from './buildingAccess.ts';
import { customer } from './customer.ts';
import { buildingName, isLinked } from './links.ts';
import { inspection } from './work.ts';

/** The further buildings of a customer. */
export const customerBuilding = table('Janitorial/CustomerBuilding', {
  columns: `
    customerId buildingname address city state zip firstName lastName title email
    additional_firstName additional_lastName additional_title additional_email
    phone1 phone1Type phone2 phone2Type phone3 phone3Type notes alarm hasPhoto photoNum`,
  // The same rule as for customers: limited access means no changes here.
  isChangeable: (call) => !isLimited(call),
  actions: {
    getCustomerBuildingForReview: inspectedBuilding,
    getBuildingById: ({ records, body }) => records.get(customerBuilding, body['id']),
    getCustomerBuildingName: ({ records, body }) =>
      records.get(customerBuilding, body['id'])?.['buildingname'],
    getImageStatus: ({ records, body }) => records.find(customerBuilding, { id: body['buildingId'] }),
    isCustomerBuildingLinked: ({ records, body }) =>
      isLinked(records, { customerBuildingId: body['customerBuildingId'] }),
  },
});

/** Where an inspection took place: at a further building, or at the customer's own. */
function inspectedBuilding({ records, body }: Call): Row | undefined {
  // Without the inspection or its customer the answer is undefined.
  const inspected = records.get(inspection, body['inspectionId']);
  const owner = inspected && records.get(customer, inspected['customerId']);
  if (!owner) return undefined;
  // Customers and buildings name their address columns alike, so the customer's record can stand
  // in when no further building is found.
  const place = records.get(customerBuilding, inspected['customerBuildingId']) ?? owner;
  return {
    customerName: owner['name'],
    customerScoreGoal: owner['scoreGoal'],
    buildingName: buildingName(records, inspected),
    buildingAddress: place['address'],
    buildingCity: place['city'],
    buildingState: place['state'],
    buildingZip: place['zip'],
  };
}
