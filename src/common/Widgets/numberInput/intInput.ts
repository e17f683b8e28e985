import { booleanAttribute, Directive, forwardRef, input } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { shownInt, typedInt } from './intRules';
import { isZeroOrNone } from './isZeroOrNone';
import { NumberField, type Typed } from './numberField';

/** Whole numbers only: `<input svIntInput hideZero [(ngModel)]="count" />` */
@Directive({
  selector: 'input[svIntInput]',
  host: { inputmode: 'numeric', autocomplete: 'off' },
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => IntInput), multi: true }],
})
export class IntInput extends NumberField {
  readonly showComma = input(false, { transform: booleanAttribute });
  readonly hideZero = input(false, { transform: booleanAttribute });

  protected show(value: unknown): string {
    return shownInt(value, this.options());
  }

  protected read(text: string): Typed {
    const value = typedInt(text, this.options());
    // A hidden zero stays until the user leaves, or "05" couldn't be typed.
    return { value, text: value === '' ? text : shownInt(value, { ...this.options(), hideZero: false }) };
  }

  protected tidy(text: string): string {
    return this.hideZero() && isZeroOrNone(text) ? '' : text;
  }

  private options() {
    return { showComma: this.showComma(), hideZero: this.hideZero() };
  }
}
