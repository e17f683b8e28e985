import type { Call } from '../../api/call.ts';
import { atGrantedPlace } from '../../rights/rules.ts';
import type { UserRecords } from '../../rights/userRecords.ts';
import type { Row, Value } from '../../store/table.ts';
import { sameId } from '../../store/values.ts';
import { customer, customerBuilding } from './tables.ts';

/**
 * The account's one list for all pickers: each customer by name, followed by its further buildings. Thousands
 * of rows travel at once, so empty columns are left out.
 */
export function customerList(records: UserRecords): Row[] {
  const buildings = new Map<Value, Row[]>();
  for (const building of records.find(customerBuilding, {}, { sort: 'buildingname', filledOnly: true })) {
    const { customerId } = building;
    buildings.set(customerId, [...(buildings.get(customerId) ?? []), building]);
  }
  return records.find(customer, {}, { sort: 'name', filledOnly: true }).flatMap((owner) => {
    const { id, name } = owner;
    const names = { buildingId: null, buildingName: name, realName: name, displayName: name };
    return [
      Object.assign(owner, names),
      ...(buildings.get(id) ?? []).map((building) => buildingRow(building, owner)),
    ];
  });
}

function buildingRow(building: Row, { id, name, isProspect, isCommercial, isActive }: Row): Row {
  const { id: buildingId, customerId: _, buildingname, ...own } = building;
  return {
    ...own,
    id,
    name,
    buildingId,
    buildingName: name,
    secondaryName: buildingname,
    realName: buildingname,
    displayName: `${buildingname}(${name})`,
    isProspect,
    isCommercial,
    isActive,
  };
}

/** The customer's own row and one for each further building, as far as the user may see them. */
export function buildingsForFilter({ records, user, body }: Call): Row[] {
  const { customerId } = body;
  const own = records
    .find(customer, { id: customerId })
    .filter(({ id }) => atGrantedPlace(user, { customerId: id }));
  const buildings = records.find(customerBuilding, { customerId }, { sort: 'buildingname' });
  return [
    ...own.map(({ id, name }) => ({ buildingName: name, customerId: id })),
    ...buildings.map(({ id, buildingname }) => ({ buildingName: buildingname, customerBuildingId: id })),
  ];
}

/** The rows that the user may see, of one kind or one customer when the body asks for it. */
export function grantedRows({ records, user, body }: Call): Row[] {
  return customerList(records).filter(
    (row) =>
      atGrantedPlace(user, { customerId: row['id'], customerBuildingId: row['buildingId'] }) &&
      (body['isProspect'] == null || sameId(row['isProspect'], body['isProspect'])) &&
      (body['customerId'] == null || sameId(row['id'], body['customerId'])),
  );
}
