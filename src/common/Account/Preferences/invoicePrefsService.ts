/*
 * Offers two reads on the invoice preferences. The reply with the notes is typed as unknown, so a
 * caller has to narrow it before use.
 */
import { Injectable } from '@angular/core';
import { Resource } from '@/common/Requests/resource';

@Injectable({ providedIn: 'root' })
export class InvoicePrefsService extends Resource<{ id: string }> {
  constructor() {
    super('Invoice/InvoicePrefs', ['id']);
  }

  /** Nothing for an account that has never set them. */
  readonly getInvoicePrefs_byUser = this.read<{ user_id: string }, { attachPDF: string } | null>(
    'getInvoicePrefs_byUser',
  );
  readonly getNotes = this.read<object, unknown>('getNotes');
}
