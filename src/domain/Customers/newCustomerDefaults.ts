/*
 * Completes a new customer with the signed-in user's inspection, invoice and tax preferences.
 * `setPreferences` returns a copy and saves nothing; it makes no check for prospects, so that
 * choice lies with the caller.
 */
import { inject, Injectable } from '@angular/core';
import { InvoiceCustomerTaxPrefsService } from '@/common/Account/Preferences/invoiceCustomerTaxPrefsService';
import { InvoicePrefsService } from '@/common/Account/Preferences/invoicePrefsService';
import { SignedInUser } from '@/common/Account/signedInUser';
import { InspectionUserService } from '@/domain/Inspections/inspectionUserService';
import type { Customer } from './customer';

const usualScoreGoal = 90;

/** What a new customer takes from the account's preferences. Prospects take nothing. */
@Injectable({ providedIn: 'root' })
export class NewCustomerDefaults {
  private readonly user = inject(SignedInUser);
  private readonly inspections = inject(InspectionUserService);
  private readonly invoices = inject(InvoicePrefsService);
  private readonly taxes = inject(InvoiceCustomerTaxPrefsService);

  async setPreferences(customer: Partial<Customer>): Promise<Partial<Customer>> {
    const { userId } = this.user;
    // None of the three needs another's answer, so they are read together; if one fails, the whole
    // call rejects. Of the inspection preferences only the first row counts, and it may be absent.
    const [[inspection], invoice, tax] = await Promise.all([
      this.inspections.InspectionUserPrefs({ userId }),
      this.invoices.getInvoicePrefs_byUser({ user_id: userId }),
      this.taxes.getCustomerTaxPrefs_byUser({ user_id: userId }),
    ]);
    // What follows `...customer` wins over it, even as undefined: without tax preferences a
    // `termId` given by the caller is cleared. Only `autoTicketCreation` falls back to the
    // caller's value.
    return {
      ...customer,
      scoreGoal: inspection ? inspection.scoreGoal : usualScoreGoal,
      autoTicketCreation: inspection ? inspection.useAutoTicketCreation : customer.autoTicketCreation,
      termId: tax?.termId,
      servicesTaxable: tax?.servicesTaxable,
      serviceTaxId: tax?.serviceTaxId,
      productsTaxable: tax?.productsTaxable,
      productTaxId: tax?.productTaxId,
      servicesTaxType: tax?.serviceTaxType,
      productsTaxType: tax?.productTaxType,
      attachPDF: invoice?.attachPDF,
    };
  }
}
