import { booleanAttribute, Directive, forwardRef, input } from '@angular/core';
import { NG_VALUE_ACCESSOR } from '@angular/forms';
import { shownInt, typedInt } from './intRules';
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

  /** The text as last grouped. Its marks come and go by themselves; one that the user adds may be decimal. */
  private grouped = '';

  protected show(value: unknown): string {
    const text = shownInt(value, this.options());
    this.grouped = this.showComma() ? text : '';
    return text;
  }

  protected read(text: string): Typed {
    const hasOwnMark = marksIn(text) > marksIn(this.grouped);
    const value = typedInt(hasOwnMark ? text : text.replace(/\D/g, ''), this.options());
    // A hidden zero stays until the user leaves, or "05" couldn't be typed.
    if (hasOwnMark || value === '') return { value, text };
    return { value, text: this.show(value) };
  }

  protected finish(text: string): Typed {
    const { value } = this.read(text);
    return { value, text: this.show(value) };
  }

  private options() {
    return { showComma: this.showComma(), hideZero: this.hideZero() };
  }
}

const marksIn = (text: string) => text.split(/[.,]/).length - 1;
