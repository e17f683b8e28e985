import { afterNextRender, Directive, ElementRef, inject, Injector } from '@angular/core';
import { type ControlValueAccessor, NgModel } from '@angular/forms';
import { SelectOnEntry } from './selectOnEntry';

export interface Typed {
  value: number | string;
  /** What the field shows for it. */
  text: string;
}

/** An input whose text and value differ. The rules of each kind are pure functions beside it. */
@Directive({
  hostDirectives: [SelectOnEntry],
  host: {
    '(input)': 'onInput()',
    '(blur)': 'onLeave()',
    '(keydown.space)': '$event.preventDefault()',
  },
})
export abstract class NumberField implements ControlValueAccessor {
  protected abstract show(value: unknown): string;
  /** While the user types. A mark is left as typed, since only the digits to come tell what it means. */
  protected abstract read(text: string): Typed;
  /** What the user leaves behind. */
  protected abstract finish(text: string): Typed;

  private readonly field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private value: unknown;
  private isEdited = false;
  private changed: (value: unknown) => void = () => undefined;
  private touched: () => void = () => undefined;

  writeValue(value: unknown): void {
    this.value = value;
    this.isEdited = false;
    const { field } = this;
    const isSelected = field.selectionStart === 0 && field.selectionEnd === field.value.length;
    field.value = this.show(value);
    // Leaving another field may change this one only after the tap into it.
    if (isSelected && document.activeElement === field) field.setSelectionRange(0, field.value.length);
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
    this.isEdited = true;
    const { value, text } = this.read(this.field.value);
    this.rewrite(text);
    this.change(value);
  }

  protected onLeave(): void {
    if (this.field.readOnly) return;
    // Tabbing through is no change, also where the field shows its value rounded.
    if (this.isEdited) {
      const { value, text } = this.finish(this.field.value);
      this.isEdited = false;
      this.field.value = text;
      if (value !== this.value) this.change(value);
    }
    this.touched();
    afterNextRender(() => this.showBoundValue(), { injector: this.injector });
  }

  /**
   * A screen's blur handler may restore the value it had: "$12.5" becomes "12.5" here and "$12.5" again there.
   * Angular sees no change in the binding then, so `ngModel` would not write it to the field.
   */
  private showBoundValue(): void {
    // Looked up late, because `ngModel` injects this directive.
    const ngModel = this.injector.get(NgModel, null, { self: true });
    if (!ngModel || Object.is(ngModel.model, ngModel.viewModel)) return;
    ngModel.viewModel = ngModel.model;
    ngModel.control.setValue(ngModel.model, { emitViewToModelChange: false });
  }

  private change(value: unknown): void {
    this.value = value;
    this.changed(value);
  }

  /** Keeps the caret where it is, counted from the end: thousands separators come and go before it. */
  private rewrite(text: string): void {
    const { field } = this;
    if (field.value === text) return;
    const behindCaret = field.value.length - (field.selectionEnd ?? field.value.length);
    field.value = text;
    const caret = Math.max(0, text.length - behindCaret);
    field.setSelectionRange(caret, caret);
  }
}
