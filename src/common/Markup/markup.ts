import { Directive, effect, ElementRef, inject, input } from '@angular/core';
import { cleanMarkup } from './cleanMarkup';

/**
 * Shows markup that somebody else wrote: `<div [svMarkup]="ticket.description"></div>`. Not `[innerHTML]`, whose
 * sanitizer keeps classes and pictures and drops the harmless styles.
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
    effect(() => (element.innerHTML = cleanMarkup(this.svMarkup())));
  }
}
