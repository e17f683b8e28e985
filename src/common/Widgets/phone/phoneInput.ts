import { booleanAttribute, Directive, ElementRef, inject, input } from '@angular/core';
import { type ControlValueAccessor, NG_VALUE_ACCESSOR } from '@angular/forms';
import { digitsOf, formatPhone, type Phone } from './phoneFilter';

/** Longest number that any country has. */
const mostDigits = 15;

/** A field whose value is digits only, however they were typed: `<input svPhoneInput [(ngModel)]="mobile" />` */
@Directive({
  selector: 'input[svPhoneInput]',
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: PhoneInput, multi: true }],
  host: { '(input)': 'onInput()', '(blur)': 'onLeave()' },
})
export class PhoneInput implements ControlValueAccessor {
  /** Shows the number in its proper form when the user leaves the field, not only when it is set from outside. */
  readonly svRenderOnBlur = input(false, { transform: booleanAttribute });

  private readonly field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  private value: Phone;
  private changed: (digits: string) => void = () => undefined;
  private touched: () => void = () => undefined;

  writeValue(value: Phone): void {
    this.value = value;
    this.field.value = formatPhone(value);
  }

  registerOnChange(changed: (digits: string) => void): void {
    this.changed = changed;
  }

  registerOnTouched(touched: () => void): void {
    this.touched = touched;
  }

  setDisabledState(isDisabled: boolean): void {
    this.field.disabled = isDisabled;
  }

  protected onInput(): void {
    const digits = digitsOf(this.field.value);
    this.value = digits.slice(0, mostDigits);
    // In place of `maxlength`, which counts blanks and brackets too and would cut the end off a pasted number.
    if (digits !== this.value) this.field.value = this.value;
    this.changed(this.value);
  }

  protected onLeave(): void {
    if (this.svRenderOnBlur()) this.writeValue(this.value);
    this.touched();
  }
}
