/*
 * Binds a text field to a decimal string in a form. `NumberField` handles the events and calls
 * `show` for a value from the form, `read` at each keystroke and `finish` when an edited field is
 * left. The rules themselves are functions in `decimalRules`, which get the inputs as one options
 * object.
 */
import { booleanAttribute, Directive, forwardRef, inject, input, numberAttribute } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { SignedInUser } from '@/common/Account/signedInUser';
import type { SessionUser } from '@/wiring/sessionUser';
import { type DecimalOptions, roundedDecimal, shownDecimal, withMark } from './decimalRules';
import { NumberField, type Typed } from './numberField';
import { type DecimalMark, typedNumber } from './typedNumber';

/**
 * Numbers with decimals. The value is a string with a decimal point, whichever separator the user types:
 * `<input svDecimalInput round [decimalPlace]="100" showZeros [(ngModel)]="price" />`
 */
@Directive({
  selector: 'input[svDecimalInput]',
  host: { inputmode: 'decimal', autocomplete: 'off' },
  providers: [{ provide: NG_VALUE_ACCESSOR, useExisting: forwardRef(() => DecimalInput), multi: true }],
})
export class DecimalInput extends NumberField {
  readonly round = input(false, { transform: booleanAttribute });
  /**
   * Without it, `round` gives whole numbers and `showZeros` doesn't pad a number.
   */
  readonly decimalPlace = input(undefined, { transform: numberAttribute });
  readonly showZeros = input(false, { transform: booleanAttribute });
  readonly zeroWhenZero = input(false, { transform: booleanAttribute });
  readonly hideZero = input(false, { transform: booleanAttribute });
  readonly preventBlanks = input(false, { transform: booleanAttribute });
  readonly currency = input<DecimalOptions['currency']>();

  /**
   * Read once, as the directive is created, so a field keeps its separator while it exists.
   */
  private readonly mark = decimalMark(inject(SignedInUser).find());

  protected show(value: unknown): string {
    return shownDecimal(value, this.options());
  }

  protected read(text: string): Typed {
    // The text goes back unchanged, so neither it nor the caret moves during typing.
    return { value: typedNumber(text, this.mark), text };
  }

  protected finish(text: string): Typed {
    // With `round`, `showZeros` and 100 places, a value read as "2.5" becomes "2.50"; a comma user
    // then sees "2,50", while the form gets the point.
    const value = roundedDecimal(this.read(text).value, this.options());
    return { value, text: withMark(value, this.mark) };
  }

  private options(): DecimalOptions {
    return {
      round: this.round(),
      decimalPlace: this.decimalPlace(),
      showZeros: this.showZeros(),
      zeroWhenZero: this.zeroWhenZero(),
      hideZero: this.hideZero(),
      preventBlanks: this.preventBlanks(),
      currency: this.currency(),
      mark: this.mark,
    };
  }
}

/** The one shown. Either can be typed, since some keypads have only one of them. */
function decimalMark(user: SessionUser | null): DecimalMark {
  // Without a user it is the point.
  return user?.numFormatDec_bid === ',' ? ',' : '.';
}
