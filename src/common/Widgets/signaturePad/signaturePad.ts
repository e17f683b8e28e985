import {
  afterNextRender,
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  inject,
  output,
  viewChild,
} from '@angular/core';
import Pad from 'signature_pad';

/** Thinner would vanish when the picture is made smaller for a report. */
const penWidth = { minWidth: 0.8, maxWidth: 2.6 };

/** A field to sign in with the finger, as large as its box. */
@Component({
  selector: 'sv-signature-pad',
  template: '<canvas #canvas role="img" aria-label="Sign here with your finger"></canvas>',
  styleUrl: './signaturePad.scss',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SignaturePad {
  /** After each stroke, and after `clear`. */
  readonly changed = output<{ isEmpty: boolean }>();

  private readonly canvas = viewChild.required<ElementRef<HTMLCanvasElement>>('canvas');
  private pad?: Pad;

  constructor() {
    const screen = inject(DestroyRef);
    afterNextRender(() => {
      const canvas = this.canvas().nativeElement;
      this.pad = new Pad(canvas, penWidth);
      this.pad.addEventListener('endStroke', () => this.changed.emit({ isEmpty: false }));
      const resizing = new ResizeObserver(() => this.fit(canvas));
      resizing.observe(canvas);
      screen.onDestroy(() => {
        resizing.disconnect();
        this.pad?.off();
      });
    });
  }

  /** What was drawn, as the data URL of a PNG. */
  image(): string {
    return this.pad?.toDataURL('image/png') ?? '';
  }

  clear(): void {
    this.pad?.clear();
    this.changed.emit({ isEmpty: true });
  }

  /** A canvas is emptied when its size changes, as when the phone is turned. */
  private fit(canvas: HTMLCanvasElement): void {
    const ratio = Math.max(window.devicePixelRatio, 1);
    const [width, height] = [canvas.offsetWidth * ratio, canvas.offsetHeight * ratio];
    if (!width || (canvas.width === width && canvas.height === height)) return;
    const strokes = this.pad!.toData();
    // Where the pad has become narrower, as on a turned tablet, they would lose their end. The margin shows that it's there.
    const points = strokes.flatMap((stroke) => stroke.points);
    const scale = Math.min(1, (canvas.offsetWidth - 8) / Math.max(...points.map(({ x }) => x)));
    for (const point of points) Object.assign(point, { x: point.x * scale, y: point.y * scale });
    Object.assign(canvas, { width, height });
    canvas.getContext('2d')!.scale(ratio, ratio);
    this.pad!.clear();
    this.pad!.fromData(strokes);
  }
}
