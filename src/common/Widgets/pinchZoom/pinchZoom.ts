import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  inject,
  input,
  output,
  signal,
  viewChild,
} from '@angular/core';
import type { PanzoomObject } from '@panzoom/panzoom';
import { onChange } from '@/common/Utils/onChange';
import { SwipeTracker } from './swipeTracker';
import { ZoomView, type Point } from './zoomView';

const maxZoom = 5;
const doubleTapZoom = 2.5;
/** Panzoom adds its `step` to the scale each time the fingers spread by this many pixels. */
const pixelsPerStep = 80;

/**
 * Zooms its content up to five times: by two fingers, a double tap, Ctrl and the wheel, or the keys + and -. It
 * takes the room left in a flex column.
 *
 *     <sv-pinch-zoom label="Photo" (next)="show(1)" (previous)="show(-1)"><img … /></sv-pinch-zoom>
 *     <sv-pinch-zoom label="Proposal" [pageWidth]="840">…</sv-pinch-zoom>
 *
 * Panzoom only reads the zoom gestures. Panning is the browser's own scrolling, so that a long document has momentum.
 */
@Component({
  selector: 'sv-pinch-zoom',
  template: '<div #sizer class="sizer"><div #content class="content"><ng-content /></div></div>',
  styleUrl: './pinchZoom.scss',
  host: {
    role: 'region',
    tabindex: '0',
    '[attr.aria-label]': 'label()',
    '[class.pages]': '!!pageWidth()',
    '[class.zoomed]': 'isZoomed()',
    '(touchstart)': 'startPinch($event)',
    '(touchmove)': 'followPinch($event)',
    '(pointerdown)': 'swipe.start($event)',
    '(pointerup)': 'turn(swipe.end($event))',
    '(dblclick)': 'toggleZoom($event)',
    '(wheel)': 'zoomByWheel($event)',
    '(keydown)': 'onKey($event)',
    '(dragstart)': '$event.preventDefault()',
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PinchZoom {
  readonly label = input.required<string>();
  /** Content is laid out this wide, and shrunk to fit a narrower screen. Without it, it gets the widget's own size. */
  readonly pageWidth = input<number>();
  /** A swipe to the left or the right arrow key, while not zoomed in. */
  readonly next = output();
  readonly previous = output();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly destroyRef = inject(DestroyRef);
  private readonly sizer = viewChild.required<ElementRef<HTMLElement>>('sizer');
  private readonly content = viewChild.required<ElementRef<HTMLElement>>('content');

  protected readonly isZoomed = signal(false);
  protected readonly swipe = new SwipeTracker();
  private view?: ZoomView;
  private panzoom?: PanzoomObject;
  /** The point that stays where it is during a zoom; the middle when there is none. */
  private anchor?: Point;

  constructor() {
    afterNextRender(() => void this.start());
    onChange(this.pageWidth, () => this.reset());
  }

  /** Back to the fitted size and the top left corner. It happens by itself when the phone is turned. */
  reset(): void {
    this.panzoom?.zoom(1);
    this.view?.reset();
  }

  private async start(): Promise<void> {
    const content = this.content().nativeElement;
    const view = (this.view = new ZoomView(this.host, this.sizer().nativeElement, content, this.pageWidth));
    let width = this.host.offsetWidth;
    const sizes = new ResizeObserver(() => {
      if (width === this.host.offsetWidth) view.layOut();
      else this.reset();
      width = this.host.offsetWidth;
    });
    view.layOut();
    for (const element of [this.host, content]) sizes.observe(element);
    this.destroyRef.onDestroy(() => {
      sizes.disconnect();
      this.panzoom?.destroy();
    });

    const { default: panzoom } = await import('@panzoom/panzoom');
    if (this.destroyRef.destroyed) return;
    this.panzoom = panzoom(content, {
      minScale: 1,
      maxScale: maxZoom,
      disablePan: true,
      origin: '0 0',
      // Its defaults would switch off scrolling, and taps on controls in the content.
      cursor: '',
      overflow: '',
      touchAction: '',
      handleStartEvent: () => undefined,
      setTransform: (_, { scale }) => {
        view.zoomTo(scale, this.anchor);
        this.isZoomed.set(scale > 1);
      },
    });
  }

  /** Chooses the step so that the content grows in proportion to the fingers' distance. */
  protected startPinch({ touches }: TouchEvent): void {
    if (touches.length !== 2 || !this.panzoom) return;
    const distance = Math.hypot(
      touches[0].clientX - touches[1].clientX,
      touches[0].clientY - touches[1].clientY,
    );
    this.panzoom.setOptions({ step: (this.panzoom.getScale() * pixelsPerStep) / Math.max(distance, 1) });
  }

  protected followPinch(event: TouchEvent): void {
    if (event.touches.length < 2) return;
    // A browser that scrolls with two fingers would cancel the pointers that Panzoom follows.
    if (event.cancelable) event.preventDefault();
    const [one, other] = [event.touches[0], event.touches[1]];
    this.anchor = { clientX: (one.clientX + other.clientX) / 2, clientY: (one.clientY + other.clientY) / 2 };
  }

  protected toggleZoom(event: MouseEvent): void {
    if (!isOnControl(event)) this.zoom((now) => (now > 1 ? 1 : doubleTapZoom), event);
  }

  /** A pinch on a touchpad arrives as Ctrl and the wheel too. */
  protected zoomByWheel(event: WheelEvent): void {
    if (!event.ctrlKey) return;
    event.preventDefault();
    this.zoom((now) => now * Math.exp(-event.deltaY / 200), event);
  }

  protected onKey(event: KeyboardEvent): void {
    if (isOnControl(event) || event.ctrlKey || event.metaKey || event.altKey) return;
    if (event.key === '+' || event.key === '=') this.zoom((now) => now * 1.5);
    if (event.key === '-') this.zoom((now) => now / 1.5);
    if (event.key === 'ArrowRight') this.turn('next');
    if (event.key === 'ArrowLeft') this.turn('previous');
  }

  protected turn(direction: 'next' | 'previous' | undefined): void {
    if (direction && !this.isZoomed()) this[direction].emit();
  }

  private zoom(change: (now: number) => number, anchor?: Point): void {
    this.anchor = anchor;
    this.panzoom?.zoom(change(this.panzoom.getScale()));
  }
}

function isOnControl({ target }: Event): boolean {
  return !!(target as Element).closest('a, button, input, label, select, textarea');
}
