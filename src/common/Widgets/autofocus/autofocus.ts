import { afterNextRender, Directive, ElementRef, inject, input } from '@angular/core';

/** Puts the cursor into a field when it appears; with false, takes it away. */
@Directive({ selector: '[svAutofocus]' })
export class Autofocus {
  readonly svAutofocus = input<boolean | '' | undefined>('');

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterNextRender(() => (this.svAutofocus() === false ? element.blur() : element.focus()));
  }
}
