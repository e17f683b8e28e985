import { afterRenderEffect, ElementRef, inject, type Signal } from '@angular/core';

/** For keyboards and screen readers: goes to the current entry when the menu opens, and back when it closes. */
export function focusWhileOpen(isOpen: Signal<boolean>): void {
  const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  let before: Element | null = null;
  afterRenderEffect(() => {
    if (isOpen()) {
      before = document.activeElement;
      const entry = host.querySelector<HTMLElement>('[aria-current]') ?? host.querySelector('button');
      entry?.focus();
    } else if (before instanceof HTMLElement) {
      before.focus({ preventScroll: true });
      before = null;
    }
  });
}
