import { computed, effect, type ElementRef, signal, type Signal } from '@angular/core';
import { lineAt, lineTops } from './lineTops';

/** Drawn above and below the view, so that a quick thumb sees no gap. */
const marginPx = 500;

/**
 * Tells a long list which of its lines to draw: those in view and a few around them. Lines may differ in height.
 * Create it where injection is possible. The template draws `first()` to `end()`, moved down by `top()`, in a box
 * of the height `total()`, and tracks them by `slot($index)`: a line that leaves lends its elements to the next.
 */
export class LineWindow {
  private readonly scrollTop = signal(0);
  private readonly viewHeight = signal(0);
  private readonly tops = computed(() => lineTops(this.heights()));
  /** Always as many, however high the lines in view are, so that slots never run out. */
  private readonly count = computed(() => {
    const lowest = this.heights().reduce((low, height) => Math.min(low, height), Infinity);
    return Math.ceil((this.viewHeight() + 2 * marginPx) / lowest) + 1;
  });

  readonly total = computed(() => this.tops()[this.heights().length]);
  readonly first = computed(() => lineAt(this.tops(), this.scrollTop() - marginPx));
  readonly end = computed(() => Math.min(this.first() + this.count(), this.heights().length));
  readonly top = computed(() => this.tops()[this.first()]);

  readonly firstInView = computed(() => lineAt(this.tops(), this.scrollTop()));
  readonly lastInView = computed(() => lineAt(this.tops(), this.scrollTop() + this.viewHeight() - 1));

  constructor(
    private readonly heights: Signal<readonly number[]>,
    private readonly scroller: Signal<ElementRef<HTMLElement> | undefined>,
  ) {
    effect((onCleanup) => {
      const element = this.scroller()?.nativeElement;
      if (element) onCleanup(this.follow(element));
    });
  }

  slot(indexDrawn: number): number {
    return (this.first() + indexDrawn) % this.count();
  }

  scrollTo(top: number): void {
    const element = this.scroller()?.nativeElement;
    if (!element) return;
    element.scrollTop = top;
    this.scrollTop.set(element.scrollTop);
  }

  /** Puts a line at the top of the view. */
  scrollToLine(index: number): void {
    this.scrollTo(this.tops()[index] ?? 0);
  }

  /** Scrolls no further than needed. */
  bringIntoView(index: number): void {
    const top = this.tops()[index];
    const bottom = this.tops()[index + 1];
    if (top < this.scrollTop()) this.scrollTo(top);
    else if (bottom > this.scrollTop() + this.viewHeight()) this.scrollTo(bottom - this.viewHeight());
  }

  get position(): number {
    return this.scrollTop();
  }

  private follow(element: HTMLElement): () => void {
    const onScroll = () => this.scrollTop.set(element.scrollTop);
    const onResize = () => this.viewHeight.set(element.clientHeight);
    const sizes = new ResizeObserver(onResize);
    sizes.observe(element);
    onResize();
    element.addEventListener('scroll', onScroll, { passive: true });
    return () => {
      sizes.disconnect();
      element.removeEventListener('scroll', onScroll);
    };
  }
}
