import { Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';

/** What a new customer starts with. */
export interface CustomerTaxPrefs {
  termId: string | null;
  servicesTaxable: string;
  serviceTaxId: string | null;
  serviceTaxType: string | null;
  productsTaxable: string;
  productTaxType: string | null;
  productTaxId: string | null;
}

@Injectable({ providedIn: 'root' })
export class InvoiceCustomerTaxPrefsService extends Resource<{ id: string }> {
  constructor() {
    super('Invoice/CustomerTaxPrefs', ['id']);
  }

  /** Nothing for an account that has never set them. */
  readonly getCustomerTaxPrefs_byUser = this.read<{ user_id: string }, CustomerTaxPrefs | null>(
    'getCustomerTaxPrefs_byUser',
  );
}
