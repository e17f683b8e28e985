import { afterRenderEffect, effect, type ElementRef, type Signal } from '@angular/core';

/**
 * A row that is scrolled out of view is destroyed, and the focus with it: the page keys would then scroll no further.
 * So the focus moves to the first row in view. Call it in an injection context.
 */
export function keepFocus(
  scroller: Signal<ElementRef<HTMLElement> | undefined>,
  drawn: Signal<unknown>,
): void {
  let focused: Element | null = null;

  effect((onCleanup) => {
    const list = scroller()?.nativeElement;
    const listeners = new AbortController();
    const { signal } = listeners;
    list?.addEventListener('focusin', ({ target }) => (focused = target as Element), { signal });
    // A row that is destroyed loses the focus to nobody.
    list?.addEventListener('focusout', (event) => event.relatedTarget && (focused = null), { signal });
    onCleanup(() => listeners.abort());
  });

  afterRenderEffect(() => {
    drawn();
    const list = scroller()?.nativeElement;
    if (!list || !focused || focused.isConnected) return;
    focused = null;
    if (document.activeElement === document.body) nearestToView(list)?.focus({ preventScroll: true });
  });
}

function nearestToView(list: HTMLElement): HTMLElement | undefined {
  const { top } = list.getBoundingClientRect();
  const rows = [...list.querySelectorAll<HTMLElement>('.svListRowTap')];
  // During a long jump the view is ahead of the rows for a moment.
  return rows.find((row) => row.getBoundingClientRect().top >= top) ?? rows.at(-1);
}
