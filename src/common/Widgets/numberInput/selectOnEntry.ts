import { Directive, ElementRef, inject } from '@angular/core';

/** Typing replaces what a field held when it was entered. Another tap into it places the cursor. */
@Directive({
  selector: 'input[svSelectOnEntry]',
  host: {
    '(mousedown)': 'onPress($event)',
    '(focus)': 'onFocus()',
    '(mouseup)': 'onRelease()',
    '(input)': 'onInput()',
  },
})
export class SelectOnEntry {
  private readonly field = inject<ElementRef<HTMLInputElement>>(ElementRef).nativeElement;
  private isEntering = false;

  /** Android leaves a selection as it is when it is tapped. */
  protected onPress({ button }: MouseEvent): void {
    this.isEntering = false;
    if (button === 0) this.field.setSelectionRange(0, 0);
  }

  protected onFocus(): void {
    this.isEntering = true;
    this.select();
  }

  /** Safari places the cursor after this event. To prevent that may keep Android's keyboard closed. */
  protected onRelease(): void {
    setTimeout(() => this.isEntering && this.select());
  }

  protected onInput(): void {
    this.isEntering = false;
  }

  private select(): void {
    this.field.setSelectionRange(0, this.field.value.length);
  }
}
