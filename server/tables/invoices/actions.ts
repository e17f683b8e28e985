/*
 * Answers the two look-ups of invoice defaults with the first record in the caller's records,
 * without any condition on it.
 */
import { actionsOf } from '../../api/actions.ts';
import { customerTaxPrefs, invoicePrefs } from './tables.ts';

export const customerTaxPrefsActions = actionsOf(customerTaxPrefs, {
  getCustomerTaxPrefs_byUser: ({ records }) => records.first(customerTaxPrefs),
});

export const invoicePrefsActions = actionsOf(invoicePrefs, {
  getInvoicePrefs_byUser: ({ records }) => records.first(invoicePrefs),
});
