import { DestroyRef, inject, type Signal, signal } from '@angular/core';
import type { Box } from './placeList';

/** The part of the page that the person sees: it shrinks when the keyboard comes up. */
export function seenView(): Signal<Box> {
  const seen = window.visualViewport;
  const read = (): Box =>
    seen
      ? { left: seen.offsetLeft, top: seen.offsetTop, width: seen.width, height: seen.height }
      : { left: 0, top: 0, width: innerWidth, height: innerHeight };
  const view = signal(read());
  const update = () => view.set(read());
  seen?.addEventListener('resize', update);
  seen?.addEventListener('scroll', update);
  inject(DestroyRef).onDestroy(() => {
    seen?.removeEventListener('resize', update);
    seen?.removeEventListener('scroll', update);
  });
  return view;
}
