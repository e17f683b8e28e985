/*
 * Defines the customer table together with the questions the app asks about it: names, building
 * lists, images, links and clashes of names. The building lists are built in `customerList.ts` and
 * only handed on here. One action writes beyond the table: after a change between customer and
 * prospect it brings the linked bids into line.
 */
import type { Call } from '../api/call.ts';
import { table, type Row } from '../store/table.ts';
import { sameId } from '../store/values.ts';
import { bidTables } from './bids.ts';
import { isLimited } from './buildingAccess.ts';
import { buildingsForFilter, customerList, grantedRows } from './customerList.ts';
import { isLinked } from './links.ts';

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
  // A user whose access is limited can't change customers at all, not even those within their
  // reach.
  isChangeable: (call) => !isLimited(call),
  actions: {
    getCustomerName: ({ records, body }) => records.get(customer, body['id'])?.['name'],
    getCustomerBuildingsForUser: ({ records }) => customerList(records),
    getCustomerBuildingsForFilter: (call) => buildingsForFilter(call),
    getCustomerBuildingsByBuildingAccess: (call) => grantedRows(call),
    getCompanyInfo: ({ records, body }) => records.get(customer, body['customerId']),
    // Answers with a list of at most the one customer, where `getCompanyInfo` gives the row
    // itself.
    getImageStatus: ({ records, body }) => records.find(customer, { id: body['customerId'] }),
    checkCustomerNameWithDetails: sameName,
    isCustomerLinked: ({ records, body }) => isLinked(records, { customerId: body['customerId'] }),
    updateLinkReferences,
  },
});

/**
 * Answers with the first other customer of the same name, or undefined when the name is free.
 */
function sameName({ records, body }: Call): Row | undefined {
  // A record may keep the name it has, or two that share one could never be saved again.
  if (records.get(customer, body['id'])?.['name'] === body['name']) return undefined;
  // Case and outer spaces don't count, so " Acme " clashes with "acme".
  const name = String(body['name']).trim().toLowerCase();
  return records
    .find(customer)
    .find((row) => !sameId(row['id'], body['id']) && String(row['name']).trim().toLowerCase() === name);
}

/** The bids of a customer who became a prospect, or the other way round, follow. */
function updateLinkReferences({ records, body }: Call) {
  // The kind is read from the stored record and not from the body, so the customer has to be saved
  // before this is called.
  const record = records.get(customer, body['linkId']);
  if (!record) return;
  const linkType = record['isProspect'] === '1' ? 'prospect' : 'customer';
  // Only bid tables with a `linkType` column have anything to update; the others are passed over.
  for (const table of bidTables.filter(({ columns }) => columns.includes('linkType'))) {
    for (const { id } of records.find(table, { linkId: record['id'] })) records.save(table, id, { linkType });
  }
}
