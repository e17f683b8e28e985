import { table } from '../../store/table.ts';
import { isLimited } from '../account/rights.ts';

/** Customers and prospects. A record is also the customer's own building. */
export const customer = table('Janitorial/Customer', {
  columns: `
    userid name isActive isProspect isCommercial address city state zip
    firstName lastName title email
    additional_firstName additional_lastName additional_title additional_email
    phone1 phone1Type phone2 phone2Type phone3 phone3Type website notes dateCreated
    pm_companyName pm_address pm_city pm_state pm_zip pm_firstName pm_lastName pm_title pm_email
    pm_additional_firstName pm_additional_lastName pm_additional_title pm_additional_email
    pm_phone1 pm_phone1Type pm_phone2 pm_phone2Type pm_phone3 pm_phone3Type
    termId productTaxId productsTaxable productsTaxType servicesTaxable serviceTaxId servicesTaxType
    scoreGoal autoTicketCreation attachPDF geofence geofenceAddress alarm hasPhoto photoNum`,
  created: 'dateCreated',
  isChangeable: (call) => !isLimited(call),
});

/** The further buildings of a customer. */
export const customerBuilding = table('Janitorial/CustomerBuilding', {
  columns: `
    customerId buildingname address city state zip firstName lastName title email
    additional_firstName additional_lastName additional_title additional_email
    phone1 phone1Type phone2 phone2Type phone3 phone3Type notes alarm hasPhoto photoNum`,
  isChangeable: (call) => !isLimited(call),
});
