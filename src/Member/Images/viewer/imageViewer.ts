import { ChangeDetectionStrategy, Component, computed, input, model, viewChild } from '@angular/core';
import { onChange } from '@/common/Utils/onChange';
import { Icon } from '@/common/Widgets/icon/icon';
import { PinchZoom } from '@/common/Widgets/pinchZoom/pinchZoom';

/** One picture at a time in all the room below the header, with zoom and swipe. */
@Component({
  selector: 'sv-image-viewer',
  templateUrl: './imageViewer.html',
  styleUrl: './imageViewer.scss',
  imports: [Icon, PinchZoom],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ImageViewer {
  /** Empty for a picture that couldn't be loaded, null for one that isn't ready. */
  readonly sources = input.required<readonly (string | null)[]>();
  readonly index = model(0);
  /** What the pictures show, for screen readers. */
  readonly label = input('Photo');
  /** Whether the first follows the last. */
  readonly wraps = input(false);

  private readonly zoom = viewChild.required(PinchZoom);
  protected readonly source = computed(() => this.sources().at(this.index()));
  protected readonly next = computed(() => this.neighbour(1));
  protected readonly previous = computed(() => this.neighbour(-1));

  constructor() {
    onChange(this.index, () => this.zoom().reset());
  }

  protected show(index: number | undefined): void {
    if (index !== undefined) this.index.set(index);
  }

  private neighbour(step: 1 | -1): number | undefined {
    const { length } = this.sources();
    const index = this.wraps() ? (this.index() + step + length) % length : this.index() + step;
    return index >= 0 && index < length ? index : undefined;
  }
}
