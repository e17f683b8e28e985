import { Directive, effect, ElementRef, inject, input } from '@angular/core';
import { cleanMarkup } from './cleanMarkup';
import { withTypedLines } from './typedMarkup';

/**
 * Shows markup that somebody else wrote, or the lines of a typed text: `<div [svMarkup]="ticket.description"></div>`.
 * Not `[innerHTML]`, whose sanitizer keeps classes and pictures and drops the harmless styles.
 */
@Directive({
  selector: '[svMarkup]',
  // A wide table or huge text stays inside the box.
  host: { style: 'overflow: auto' },
})
export class Markup {
  readonly svMarkup = input.required<string | null | undefined>();

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    effect(() => (element.innerHTML = cleanMarkup(withTypedLines(this.svMarkup()))));
  }
}
