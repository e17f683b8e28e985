/*
 * Draws a native select for one field of the shared account form. It reads the value and the error
 * mark from the form and clears the mark on focus, but leaves writing the value to its parent,
 * since a new country has to clear the time zone as well.
 */
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import type { AccountField } from '../signUpAccount';
import { AccountForm } from './accountForm';
import type { Choice } from './countryChoices';

/** A choice of the form. Its label is the empty entry. */
@Component({
  selector: 'sv-account-select',
  template: `
    @let value = form.values()[field()];
    <select
      #select
      [name]="field()"
      [class.empty]="!value"
      [attr.aria-label]="label()"
      [attr.aria-invalid]="form.isError(field())"
      (focus)="form.unmark(field())"
      (change)="chosen.emit(select.value)"
    >
      <option value="" [selected]="!value">{{ label() }}</option>
      @for (choice of choices(); track choice.id) {
        <option [value]="choice.id" [selected]="choice.id === value">{{ choice.name }}</option>
      }
    </select>
  `,
  styleUrl: './accountSelect.scss',
  host: { class: 'svSignInField' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AccountSelect {
  readonly field = input.required<AccountField>();
  readonly label = input.required<string>();
  /**
   * May arrive after the value: the entry whose id equals it is then selected.
   */
  readonly choices = input.required<Choice[]>();
  /**
   * Gives an empty text when the label entry is picked.
   */
  readonly chosen = output<string>();

  protected readonly form = inject(AccountForm);
}
