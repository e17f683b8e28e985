/*
 * Shows the photos it is given and reports what the user picks, a photo or the adding of one. It
 * changes no photo itself; the gallery around it does that.
 */
import { ChangeDetectionStrategy, Component, inject, input, output } from '@angular/core';
import { BrowserService } from '@/common/Utils/browserService';
import { Icon } from '@/common/Widgets/icon/icon';
import { PageState } from '@/common/Widgets/pageState/pageState';
import type { GalleryImage } from '@/domain/Images/galleryImage';

/** The thumbnails of every gallery, and the tile that adds one. */
@Component({
  selector: 'sv-image-grid',
  templateUrl: './imageGrid.html',
  styleUrl: './imageGrid.scss',
  host: { class: 'svPage', '[class.desktop]': '!mobile' },
  imports: [Icon, PageState],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ImageGrid {
  readonly images = input.required<readonly GalleryImage[]>();
  readonly loading = input(false);
  readonly imageCapture = input(false);
  readonly view = output<GalleryImage>();
  readonly add = output();

  protected readonly mobile = inject(BrowserService).isMobile();

  /**
   * Missing data outweighs the status: position 0 without data gives "Photo 1, not loaded", even
   * if it was uploaded. A status without words of its own, such as PENDING, leaves just "Photo 1".
   */
  protected labelOf({ status, data }: GalleryImage, position: number): string {
    const state = !data
      ? ', not loaded'
      : { UPLOADED: ', saved', FAILED: ', upload failed' }[status as string];
    return `Photo ${position + 1}${state ?? ''}`;
  }
}
