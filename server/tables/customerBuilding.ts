import { table } from '../store/table.ts';
import { isLinked } from './links.ts';

/** The further buildings of a customer. */
export const customerBuilding = table('Janitorial/CustomerBuilding', {
  columns: `
    customerId buildingname address city state zip firstName lastName title email
    additional_firstName additional_lastName additional_title additional_email
    phone1 phone1Type phone2 phone2Type phone3 phone3Type notes alarm hasPhoto photoNum`,
  actions: {
    getBuildingById: ({ records, body }) => records.get(customerBuilding, body['id']),
    getCustomerBuildingName: ({ records, body }) =>
      records.get(customerBuilding, body['id'])?.['buildingname'],
    getImageStatus: ({ records, body }) => records.find(customerBuilding, { id: body['buildingId'] }),
    isCustomerBuildingLinked: ({ records, body }) =>
      isLinked(records, { customerBuildingId: body['customerBuildingId'] }),
  },
});
