import { booleanAttribute, Directive, ElementRef, inject, input } from '@angular/core';
import { type ControlValueAccessor, NG_VALUE_ACCESSOR } from '@angular/forms';
import { digitsOf, formatPhone, type Phone } from './phoneFilter';

/** Longest number that any country has. */
const mostDigits = 15;

/** A field whose value is digits only, however they were typed: `<input svPhoneInput [(ngModel)]="mobile" />` */
@Directive({
  selector: 'input[svPhoneInput]',
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: PhoneInput, multi: true }],
  host: { '[attr.maxlength]': 'mostDigits', '(input)': 'onInput()', '(blur)': 'onLeave()' },
})
export class PhoneInput implements ControlValueAccessor {
  /** Shows the number in its proper form when the user leaves the field, not only when it is set from outside. */
  readonly svRenderOnBlur = input(false, { transform: booleanAttribute });

  protected readonly mostDigits = mostDigits;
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
    this.value = digitsOf(this.field.value).slice(0, mostDigits);
    this.changed(this.value);
  }

  protected onLeave(): void {
    if (this.svRenderOnBlur()) this.writeValue(this.value);
    this.touched();
  }
}
