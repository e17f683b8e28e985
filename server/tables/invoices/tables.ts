/*
 * Declares invoices and the defaults that go with them. Managers see invoices and everyone sees
 * the two sets of defaults, while the rule for changes admits nobody in all three tables.
 */
import { everyone, managers, nobody } from '../../rights/rules.ts';
import { table } from '../../store/table.ts';

export const invoice = table('Invoice/Invoice', {
  columns: 'userId number customerId customerBuildingId status total',
  seenBy: managers,
  changedBy: nobody,
});

/** What new customers start with. */
export const customerTaxPrefs = table('Invoice/CustomerTaxPrefs', {
  columns: 'termId servicesTaxable serviceTaxId serviceTaxType productsTaxable productTaxType productTaxId',
  seenBy: everyone,
  changedBy: nobody,
});

export const invoicePrefs = table('Invoice/InvoicePrefs', {
  columns: 'attachPDF',
  seenBy: everyone,
  changedBy: nobody,
});
