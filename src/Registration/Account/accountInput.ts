import {
  booleanAttribute,
  ChangeDetectionStrategy,
  Component,
  Directive,
  ElementRef,
  inject,
  input,
} from '@angular/core';
import type { AccountField } from '../signUpAccount';
import { AccountForm } from './accountForm';

/** The box around an input, with its label inside. */
@Component({
  selector: 'sv-account-field',
  template: `
    <!-- The control is in the content. -->
    <!-- eslint-disable-next-line @angular-eslint/template/label-has-associated-control -->
    <label>
      <span>{{ label() }}</span>
      <ng-content />
    </label>
  `,
  host: { class: 'svSignInField' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AccountFieldBox {
  readonly label = input.required<string>();
}

/** Ties an input to one field of the form: its value, and its error state, which focus clears. */
@Directive({
  selector: 'input[svAccountInput]',
  host: {
    // A blank placeholder, so that CSS can tell an empty input by `:placeholder-shown`.
    placeholder: ' ',
    '[name]': 'field()',
    '[value]': 'form.values()[field()]',
    '[attr.aria-invalid]': 'form.isError(field())',
    '(focus)': 'form.unmark(field())',
    '(input)': 'read($event)',
    '(compositionend)': 'read($event)',
  },
})
export class AccountInput {
  readonly field = input.required<AccountField>({ alias: 'svAccountInput' });
  /** The first letter becomes a capital. */
  readonly capital = input(false, { transform: booleanAttribute });

  protected readonly form = inject(AccountForm);
  private readonly element = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;

  protected read(event: Event): void {
    // Changing the text during IME composition breaks the on-screen keyboard's current word.
    if (this.capital() && !(event as InputEvent).isComposing) capitalise(this.element);
    this.form.change({ [this.field()]: this.element.value });
  }
}

function capitalise(element: HTMLInputElement): void {
  const { value, selectionStart, selectionEnd } = element;
  const text = value.charAt(0).toUpperCase() + value.slice(1);
  if (text === value) return;
  element.value = text;
  element.setSelectionRange(selectionStart, selectionEnd);
}
