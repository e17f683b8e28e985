import { table } from '../../store/table.ts';

export const invoice = table('Invoice/Invoice', {
  columns: 'userId number customerId customerBuildingId status total',
});

/** What new customers start with. */
export const customerTaxPrefs = table('Invoice/CustomerTaxPrefs', {
  columns: 'termId servicesTaxable serviceTaxId serviceTaxType productsTaxable productTaxType productTaxId',
  readOnly: true,
});

export const invoicePrefs = table('Invoice/InvoicePrefs', {
  columns: 'attachPDF',
  readOnly: true,
});
