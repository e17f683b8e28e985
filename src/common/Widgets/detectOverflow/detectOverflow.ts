import { afterNextRender, Directive, ElementRef, inject, signal } from '@angular/core';

/** Tells whether a text is cut off: `<p svDetectOverflow #cut="svDetectOverflow" [title]="cut.overflows() ? text : ''">` */
@Directive({ selector: '[svDetectOverflow]', exportAs: 'svDetectOverflow' })
export class DetectOverflow {
  readonly overflows = signal(false);

  constructor() {
    const element = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    afterNextRender(() => {
      const isTaller = element.scrollHeight > element.clientHeight;
      this.overflows.set(isTaller || element.scrollWidth > element.clientWidth);
    });
  }
}
