/*
 * Shows a list of pictures as a slideshow that starts again after the last one. A slide that asks
 * for a header or footer is first redrawn on a canvas with the company's name, while the others
 * use their source as it is. Each slide becomes a function that returns its current source, and
 * `sources` gathers them for the viewer.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import { UIRouterGlobals } from '@uirouter/angular';
import { SignedInUser } from '@/common/Account/signedInUser';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { PageBackground } from '@/common/Navigation/pageBackground';
import { canvasConvertToBase64 } from '@/domain/Images/decodeImage';
import type { SlideshowImage } from '@/domain/Images/imageScreens';
import { ImageViewer } from './viewer/imageViewer';

/** A slideshow of any pictures, which may carry the company's name. */
@Component({
  selector: 'sv-image-view-from-src',
  template: `<sv-image-viewer [sources]="sources()" [index]="params.index" [wraps]="true" label="Slide" />`,
  styles: ':host { position: relative; }',
  imports: [ImageViewer],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ImageViewFromSrcController {
  /**
   * Has to stand above `slides`, because `prepare` reads it while the fields are being set.
   */
  private readonly companyName = inject(SignedInUser).record.companyname;
  protected readonly params = { ...inject(UIRouterGlobals).params } as unknown as {
    imageList: SlideshowImage[];
    index: number;
  };
  private readonly slides = this.params.imageList.map((slide) => this.prepare(slide));
  /**
   * Calling the functions inside `computed` tracks the signals behind them, so the list is renewed
   * as each drawing finishes.
   */
  protected readonly sources = computed(() => this.slides.map((useSrc) => useSrc()));

  constructor() {
    inject(PageBackground).svBackgroundClass.set('svBlackBackground');
    inject(MemberFrame).fill({ navigationDisplay: { displayBack: true } });
  }

  /** Each slide is ready by itself, and one that can't be drawn leaves the others alone. */
  private prepare(slide: SlideshowImage): () => string | null {
    if (!slide.showHeader && !slide.showFooter) return () => slide.src;
    // Null tells the viewer that the slide isn't ready yet, and the empty text set after a failure
    // that it couldn't be loaded.
    const useSrc = signal<string | null>(null);
    drawImage(slide, this.companyName).then(useSrc.set, () => useSrc.set(''));
    return useSrc;
  }
}

/** Positions are in pixels of the picture. */
function drawImage({ src, showHeader, showFooter }: SlideshowImage, companyName: string): Promise<string> {
  return canvasConvertToBase64(src, (context, { width, height }) => {
    if (showHeader) {
      context.font = '90px Arial,Helvetica,sans-serif';
      context.textAlign = 'center';
      // Centred across the picture, with the baseline 115 pixels from the top: at a width of 1000
      // the middle of the name is at 500.
      context.fillText(companyName, width / 2, 115);
    }
    if (showFooter) {
      // One grey for both the line and the name below it. It is set after the header is drawn,
      // which therefore doesn't take this colour.
      context.strokeStyle = context.fillStyle = '#777777';
      // Measured from the bottom edge: at a height of 1000 the line runs at 880 and the name's
      // baseline is at 925, both starting 50 pixels in.
      context.moveTo(50, height - 120);
      context.lineTo(width - 50, height - 120);
      context.stroke();
      context.font = 'italic 30px Arial,Helvetica,sans-serif';
      context.textAlign = 'left';
      context.fillText(companyName, 50, height - 75);
    }
  });
}
