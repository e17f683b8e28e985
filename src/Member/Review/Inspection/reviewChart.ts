/*
 * Renders a drawing into the host element, and again whenever the input changes. Each run of the
 * effect has its own abort signal, which takes down that run's chart and size observer before the
 * next run or on destruction.
 */
import {
  afterRenderEffect,
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  inject,
  input,
  output,
} from '@angular/core';
import type { ChartDrawing } from './chartDrawings';

/** Draws a chart once its component is there, and hands on a picture of it for reports. */
@Component({
  selector: 'sv-review-chart',
  template: '',
  styles: ':host { display: block; overflow: hidden; }',
  host: {
    role: 'img',
    '[attr.aria-label]': 'drawing().description',
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReviewChart {
  readonly drawing = input.required<ChartDrawing>();
  /** A PNG as a data URL. */
  readonly drawn = output<string>();

  private readonly place = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  constructor() {
    afterRenderEffect((onCleanup) => {
      const drawing = this.drawing();
      const stopped = new AbortController();
      onCleanup(() => stopped.abort());
      void this.draw(drawing, stopped.signal);
    });
  }

  private async draw(drawing: ChartDrawing, until: AbortSignal): Promise<void> {
    const { drawInto, toPng } = await import('./chartComponent');
    // The drawing may have changed while the code was loading. An abort listener added now would
    // not fire, and the chart would stay undisposed.
    if (until.aborted) return;
    const chart = drawInto(this.place, drawing);
    const sizes = new ResizeObserver(() => chart.resize());
    sizes.observe(this.place);
    until.addEventListener('abort', () => {
      sizes.disconnect();
      chart.dispose();
    });
    // The picture comes from a separate chart in print size, so the screen's width doesn't affect
    // it.
    this.drawn.emit(toPng(drawing));
  }
}
