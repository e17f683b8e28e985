import { Injectable, signal } from '@angular/core';
import { type AccountField, emptyAccount, type SignUpAccount } from '../signUpAccount';

/** What is typed on the account page, and which of its fields are invalid. */
@Injectable()
export class AccountForm {
  private readonly typed = signal<SignUpAccount>(emptyAccount);
  private readonly marked = signal<readonly AccountField[]>([]);

  readonly values = this.typed.asReadonly();

  change(fields: Partial<SignUpAccount>): void {
    this.typed.update((values) => ({ ...values, ...fields }));
    // Also when address completion or autofill sets a field that never had the focus.
    this.unmark(...(Object.keys(fields) as AccountField[]));
  }

  isError(field: AccountField): boolean {
    return this.marked().includes(field);
  }

  mark(...fields: AccountField[]): void {
    this.marked.update((marked) => [...marked, ...fields]);
  }

  unmark(...fields: AccountField[]): void {
    this.marked.update((marked) => marked.filter((field) => !fields.includes(field)));
  }
}
