import { Directive, ElementRef, inject } from '@angular/core';
import type { ControlValueAccessor } from '@angular/forms';

export interface Typed {
  value: number | string;
  /** What the field shows for it. */
  text: string;
}

/** An input whose text and value differ. The rules of each kind are pure functions beside it. */
@Directive({
  host: {
    '(input)': 'onInput()',
    '(blur)': 'onLeave()',
    '(keydown.space)': '$event.preventDefault()',
  },
})
export abstract class NumberField implements ControlValueAccessor {
  protected abstract show(value: unknown): string;
  protected abstract read(text: string): Typed;
  /** What the user leaves behind, before it is read once more. */
  protected abstract tidy(text: string): string;

  private readonly field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  private value: unknown;
  private changed: (value: unknown) => void = () => undefined;
  private touched: () => void = () => undefined;

  writeValue(value: unknown): void {
    this.value = value;
    this.field.value = this.show(value);
  }

  registerOnChange(changed: (value: unknown) => void): void {
    this.changed = changed;
  }

  registerOnTouched(touched: () => void): void {
    this.touched = touched;
  }

  setDisabledState(isDisabled: boolean): void {
    this.field.disabled = isDisabled;
  }

  protected onInput(): void {
    const { value, text } = this.read(this.field.value);
    this.rewrite(text);
    this.change(value);
  }

  protected onLeave(): void {
    if (this.field.readOnly) return;
    const before = this.field.value;
    const { value, text } = this.read(this.tidy(before));
    // Whoever only passes through has changed nothing, unless the field showed its value rounded.
    if (text !== before || Math.abs(Number(value) - Number(this.value)) > 0) {
      this.field.value = text;
      this.change(value);
    }
    this.touched();
  }

  private change(value: unknown): void {
    this.value = value;
    this.changed(value);
  }

  /** Keeps the caret where it is, counted from the end: grouping marks come and go before it. */
  private rewrite(text: string): void {
    const { field } = this;
    if (field.value === text) return;
    const behindCaret = field.value.length - (field.selectionEnd ?? field.value.length);
    field.value = text;
    const caret = Math.max(0, text.length - behindCaret);
    field.setSelectionRange(caret, caret);
  }
}
