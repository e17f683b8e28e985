import { afterRenderEffect, DestroyRef, Directive, ElementRef, inject, input } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NgControl } from '@angular/forms';

/** A text area that grows with its text, typed or loaded, and never shrinks. */
@Directive({ selector: 'textarea[svGrowTextArea]', host: { '(input)': 'grow()' } })
export class GrowTextArea {
  /** For one that starts hidden, where nothing can be measured: it grows when this turns true. */
  readonly svReady = input(false);

  private readonly area = inject<ElementRef<HTMLTextAreaElement>>(ElementRef).nativeElement;

  constructor() {
    afterRenderEffect(() => {
      this.svReady();
      this.grow();
    });
    const control = inject(NgControl, { optional: true, self: true });
    control?.valueChanges?.pipe(takeUntilDestroyed()).subscribe(() => this.grow());

    // Shown only now, or on a phone that was turned. Growing waits for the next frame: within the callback, the browser
    // would report a loop.
    const sizes = new ResizeObserver(() => requestAnimationFrame(() => this.grow()));
    sizes.observe(this.area);
    inject(DestroyRef).onDestroy(() => sizes.disconnect());
  }

  protected grow(): void {
    const { scrollHeight, clientHeight, offsetHeight } = this.area;
    const border = offsetHeight - clientHeight;
    if (scrollHeight > clientHeight) this.area.style.height = `${scrollHeight + border}px`;
  }
}
