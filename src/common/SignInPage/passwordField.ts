/*
 * Shows a labelled password input with a button that switches between hidden and readable text.
 * What is typed goes into the `value` model, which a parent can bind both ways. One signal,
 * `isShown`, decides both the type of the input and the word on the button.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  type ElementRef,
  input,
  model,
  output,
  signal,
  viewChild,
} from '@angular/core';

/** A password that its user may look at. Lives on a `SignInPage`, whose look it has. */
@Component({
  selector: 'sv-password-field',
  host: { class: 'svSignInField' },
  template: `
    <label>
      <span>{{ label() }}</span>
      <input
        #field
        name="password"
        autocapitalize="none"
        autocorrect="off"
        spellcheck="false"
        enterkeyhint="go"
        [type]="isShown() ? 'text' : 'password'"
        [placeholder]="label()"
        [autocomplete]="autocomplete()"
        [value]="value()"
        (input)="value.set(field.value)"
        (focus)="entered.emit()"
      />
    </label>
    <button type="button" [attr.aria-label]="action() + ' ' + label()" (click)="isShown.set(!isShown())">
      {{ action() }}
    </button>
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PasswordField {
  readonly label = input.required<string>();
  readonly autocomplete = input.required<'current-password' | 'new-password'>();
  readonly value = model('');
  readonly entered = output();

  protected readonly isShown = signal(false);
  /**
   * Names what a click will do, not the present state: while the text is hidden it says "Show".
   */
  protected readonly action = computed(() => (this.isShown() ? 'Hide' : 'Show'));
  private readonly field = viewChild.required<ElementRef<HTMLInputElement>>('field');

  /**
   * Works only once the view is rendered, since the required `field` query throws before that.
   */
  focus(): void {
    this.field().nativeElement.focus();
  }
}
