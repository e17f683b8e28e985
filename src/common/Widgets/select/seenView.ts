/*
 * Turns the browser's visual viewport into a signal of a box, refreshed on resize and scroll.
 */
import { DestroyRef, inject, type Signal, signal } from '@angular/core';
import type { Box } from './placeList';

/** The part of the page that the person sees: it shrinks when the keyboard comes up. */
export function seenView(): Signal<Box> {
  const seen = window.visualViewport;
  // An unset property parses to NaN, which becomes 0. With 40px and a viewport 800 high, the box
  // starts 40 lower and is 760 high, so its bottom edge stays put.
  const notch = parseFloat(getComputedStyle(document.documentElement).getPropertyValue('--sv-safe-top')) || 0;
  const read = (): Box => ({
    left: seen?.offsetLeft ?? 0,
    top: (seen?.offsetTop ?? 0) + notch,
    width: seen?.width ?? innerWidth,
    height: (seen?.height ?? innerHeight) - notch,
  });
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
