import { computed, effect, type ElementRef, signal, type Signal } from '@angular/core';
import { lineAt, lineTops } from './lineTops';
import { isNarrow, textScale } from './textScale';

/** Drawn above and below the view, so that fast scrolling shows no gap. */
const marginPx = 500;

export interface DrawnLine<Line> {
  line: Line;
  index: number;
  height: number;
}

/**
 * Virtual scrolling for lines of known heights: picks those in view and a few around them. Create it in an injection
 * context. The template draws `drawn()`, moved down by `top()`, in a box of the height `total()`.
 */
export class LineWindow<Line> {
  private readonly scale = textScale();
  private readonly isNarrow = signal(isNarrow());
  private readonly heights = computed(() => {
    const isNarrow = this.isNarrow();
    return this.lines().map((line) => this.heightOf(line, isNarrow) * this.scale);
  });
  private readonly scrollTop = signal(0);
  private readonly viewHeight = signal(0);
  private readonly tops = computed(() => lineTops(this.heights()));
  private readonly first = computed(() => lineAt(this.tops(), this.scrollTop() - marginPx));
  /** As far as the margin reaches before the first line changes, so that both ends change at once. */
  private readonly last = computed(() => {
    const firstEnd = this.tops()[this.first() + 1] ?? 0;
    return lineAt(this.tops(), firstEnd + this.viewHeight() + 2 * marginPx);
  });

  readonly total = computed(() => this.tops()[this.heights().length]);
  readonly top = computed(() => this.tops()[this.first()]);
  readonly drawn = computed((): readonly DrawnLine<Line>[] => {
    const first = this.first();
    const lines = this.lines().slice(first, this.last() + 1);
    return lines.map((line, offset) => {
      const index = first + offset;
      return { line, index, height: this.heights()[index] };
    });
  });

  readonly firstInView = computed(() => lineAt(this.tops(), this.scrollTop()));
  readonly lastInView = computed(() => lineAt(this.tops(), this.scrollTop() + this.viewHeight() - 1));

  constructor(
    private readonly lines: Signal<readonly Line[]>,
    /** In px, at the default font size. */
    private readonly heightOf: (line: Line, isNarrow: boolean) => number,
    private readonly scroller: Signal<ElementRef<HTMLElement> | undefined>,
  ) {
    effect((onCleanup) => {
      const element = this.scroller()?.nativeElement;
      if (element) onCleanup(this.follow(element));
    });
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
    const onResize = () => {
      this.viewHeight.set(element.clientHeight);
      this.isNarrow.set(isNarrow());
    };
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
