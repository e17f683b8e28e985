/*
 * Measures the visual viewport as a box, less the inset at its top, and keeps that current through
 * two listeners.
 */
import { DestroyRef, inject, type Signal, signal } from '@angular/core';
import type { Box } from './placeList';

/** The visual viewport below the notch. It shrinks when the on-screen keyboard opens. */
export function visibleViewport(): Signal<Box> {
  const viewport = window.visualViewport;
  const notch = parseFloat(getComputedStyle(document.documentElement).getPropertyValue('--sv-safe-top')) || 0;
  const read = (): Box => ({
    left: viewport?.offsetLeft ?? 0,
    top: (viewport?.offsetTop ?? 0) + notch,
    width: viewport?.width ?? innerWidth,
    height: (viewport?.height ?? innerHeight) - notch,
  });
  const view = signal(read());
  const update = () => view.set(read());
  viewport?.addEventListener('resize', update);
  viewport?.addEventListener('scroll', update);
  // Needs an injection context, such as a component's field initializers. The viewport belongs to
  // the window, so without this its listeners would outlive the component.
  inject(DestroyRef).onDestroy(() => {
    viewport?.removeEventListener('resize', update);
    viewport?.removeEventListener('scroll', update);
  });
  return view;
}
