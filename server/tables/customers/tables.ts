import { tradeFlags } from '../../rights/accessFlags.ts';
import {
  allOf,
  anyOf,
  atGrantedPlace,
  notLimitedToBuildings,
  officeStaff,
  withRight,
} from '../../rights/rules.ts';
import { table } from '../../store/table.ts';
import { sameId } from '../../store/values.ts';

/** Bids and new tickets lead to the customer forms too. */
const customerEditors = allOf(
  officeStaff,
  notLimitedToBuildings,
  withRight(
    'access_customers',
    'access_prospects',
    'access_tickets_full',
    'access_tickets_mobile',
    ...tradeFlags,
  ),
);

/** A ticket shows its contacts to cleaners with that right, and mails them for those with full rights. */
const contactReaders = anyOf(officeStaff, withRight('access_contactInfo', 'access_tickets_full'));

const contacts = {
  columns: `
    firstName lastName title email additional_firstName additional_lastName additional_title additional_email
    phone1 phone1Type phone2 phone2Type phone3 phone3Type`,
  seenBy: contactReaders,
};

const propertyManager = {
  columns: `
    pm_companyName pm_address pm_city pm_state pm_zip pm_firstName pm_lastName pm_title pm_email
    pm_additional_firstName pm_additional_lastName pm_additional_title pm_additional_email
    pm_phone1 pm_phone1Type pm_phone2 pm_phone2Type pm_phone3 pm_phone3Type`,
  seenBy: contactReaders,
};

const alarm = {
  columns: 'alarm',
  seenBy: withRight('access_alarms_full', 'access_alarms_read_only'),
  changedBy: withRight('access_alarms_full'),
};

/** Customers and prospects. A record is also the customer's own building. */
export const customer = table('Janitorial/Customer', {
  columns: `
    userid name isActive isProspect isCommercial address city state zip website notes
    termId productTaxId productsTaxable productsTaxType servicesTaxable serviceTaxId servicesTaxType
    scoreGoal autoTicketCreation attachPDF geofence geofenceAddress hasPhoto photoNum`,
  guarded: [contacts, propertyManager, alarm],
  created: 'dateCreated',
  // The grant of a further building opens its customer too, under whose name it is listed.
  seenBy: ({ grants }, { id }) => !grants.length || grants.some((grant) => sameId(grant['customerId'], id)),
  changedBy: customerEditors,
});

/** The further buildings of a customer. */
export const customerBuilding = table('Janitorial/CustomerBuilding', {
  columns: 'customerId buildingname address city state zip notes geofence hasPhoto photoNum',
  guarded: [contacts, alarm],
  // Only a new one has to ask whether its customer is still there: for each row of a long list it takes too long.
  seenBy: (user, { id, customerId }, records) =>
    atGrantedPlace(user, { customerId, customerBuildingId: id }) &&
    (id !== null || Boolean(records.get(customer, customerId))),
  changedBy: customerEditors,
});
