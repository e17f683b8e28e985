/*
 * Holds the actions on customers and on their further buildings, apart from the tables themselves.
 * Most are lookups by an id from the body, and the lists for pickers come from `customerList.ts`.
 * The functions below the action tables do the longer work: finding a customer of the same name,
 * passing a change of kind on to the bids, and describing the place of an inspection.
 */
import { actionsOf } from '../../api/actions.ts';
import type { Call } from '../../api/call.ts';
import type { Row } from '../../store/table.ts';
import { sameId } from '../../store/values.ts';
import { bidTables } from '../bids/tables.ts';
import { inspection } from '../inspections/tables.ts';
import { buildingsForFilter, customerList, grantedRows } from './customerList.ts';
import { isLinked } from './links.ts';
import { customer, customerBuilding } from './tables.ts';

export const customerActions = actionsOf(customer, {
  getCustomerName: ({ records, body }) => records.get(customer, body['id'])?.['name'],
  getCustomerBuildingsForUser: ({ records }) => customerList(records),
  getCustomerBuildingsForFilter: buildingsForFilter,
  getCustomerBuildingsByBuildingAccess: grantedRows,
  getCompanyInfo: ({ records, body }) => records.get(customer, body['customerId']),
  // `find` gives a list, empty for an unknown id, while the lookups with `get` give one row.
  getImageStatus: ({ records, body }) => records.find(customer, { id: body['customerId'] }),
  checkCustomerNameWithDetails: sameName,
  isCustomerLinked: ({ records, body }) => isLinked(records, { customerId: body['customerId'] }),
  updateLinkReferences,
});

/**
 * The row returned is the customer that already has the name; undefined means there is no clash.
 * The record's own id is left out of the search, so a change from "Acme" to "ACME" doesn't clash
 * with itself.
 */
function sameName({ records, body }: Call): Row | undefined {
  // A record may keep the name it has, or two that share one could never be saved again.
  if (records.get(customer, body['id'])?.['name'] === body['name']) return undefined;
  const name = String(body['name']).trim().toLowerCase();
  return records
    .find(customer)
    .find((row) => !sameId(row['id'], body['id']) && String(row['name']).trim().toLowerCase() === name);
}

/** The bids of a customer who became a prospect, or the other way round, follow. */
function updateLinkReferences({ records, body }: Call) {
  const record = records.get(customer, body['linkId']);
  if (!record) return;
  // The bids are found and saved through the records opened for a change of this customer, and not
  // through the caller's own `records`.
  const all = records.forChangeOf(customer, record['id']);
  // Taken from the record as stored, so the new `isProspect` must be saved first. With '1' the
  // bids get 'prospect', with anything else 'customer'.
  const linkType = record['isProspect'] === '1' ? 'prospect' : 'customer';
  for (const table of bidTables.filter(({ columns }) => columns.includes('linkType'))) {
    for (const { id } of all.find(table, { linkId: record['id'] })) all.save(table, id, { linkType });
  }
}

export const customerBuildingActions = actionsOf(customerBuilding, {
  getCustomerBuildingForReview: inspectedBuilding,
  getBuildingById: ({ records, body }) => records.get(customerBuilding, body['id']),
  getCustomerBuildingName: ({ records, body }) => {
    // An unknown id falls through both lookups without an error, and the answer is then empty. A
    // known building whose customer isn't found still gets its name, with `primaryBuilding` null.
    const building = records.get(customerBuilding, body['id']);
    const primaryBuilding = records.get(customer, building?.['customerId'])?.['name'] ?? null;
    return building && { buildingname: building['buildingname'], primaryBuilding };
  },
  getImageStatus: ({ records, body }) => records.find(customerBuilding, { id: body['buildingId'] }),
  isCustomerBuildingLinked: ({ records, body }) =>
    isLinked(records, { customerBuildingId: body['customerBuildingId'] }),
});

/** Where an inspection took place: at a further building, or at the customer's own. */
function inspectedBuilding({ records, body }: Call): Row | undefined {
  const inspected = records.get(inspection, body['inspectionId']);
  // The customer is needed in either case, for its name and score goal, so without it there is no
  // answer.
  const owner = inspected && records.get(customer, inspected['customerId']);
  if (!owner) return undefined;
  // The fallback hands over the very object in `owner`, which is how the comparison below can tell
  // the customer's own address from a further building. A copy of the row here would break that.
  const place = records.get(customerBuilding, inspected['customerBuildingId']) ?? owner;
  return {
    customerName: owner['name'],
    customerScoreGoal: owner['scoreGoal'],
    // Empty for the customer's own address, which goes by the customer's name.
    buildingName: place === owner ? null : place['buildingname'],
    buildingAddress: place['address'],
    buildingCity: place['city'],
    buildingState: place['state'],
    buildingZip: place['zip'],
  };
}
