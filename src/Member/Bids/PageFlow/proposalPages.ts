import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  effect,
  ElementRef,
  ErrorHandler,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import { ModalService } from '@/common/Dialogs/modalService';
import { LoadingBars } from '@/common/Widgets/loading/loadingBars';
import { PinchZoom } from '@/common/Widgets/pinchZoom/pinchZoom';
import { DomPages } from './domPages';
import { MeasuringPage } from './measuringPage';
import { planFooters } from './pageFooters';
import { offsetsOf, type PageSource } from './pageSource';
import { takeStyles } from './takeStyles';
import { newPageRoot, type PageRoot } from './pageRoot';
import { pageWidth, shownStyles } from './pageStyles';
import { PageViewer } from './pageViewer';
import { fetchPictures } from './pictures';
import { runInSlices } from './runInSlices';

/** In milliseconds, after the first page. */
const paintEvery = 300;

/**
 * Shows a proposal as printed pages, which can be zoomed. It lays them out again for each new `source`, and shows the
 * first pages while it still works on the others.
 */
@Component({
  selector: 'sv-proposal-pages',
  templateUrl: './proposalPages.html',
  styleUrl: './proposalPages.scss',
  imports: [LoadingBars, PinchZoom],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProposalPages {
  /** None while it is being fetched. */
  readonly source = input.required<PageSource | undefined>();
  readonly loading = input(false);

  private readonly modals = inject(ModalService);
  private readonly errors = inject(ErrorHandler);

  protected readonly pageWidth = pageWidth;
  /** In per cent; undefined when all pages are there. */
  protected readonly progress = signal<number | undefined>(undefined);
  protected readonly pages = signal<number | undefined>(undefined);
  /** Made while the proposal is still being fetched. */
  private readonly measuring = new MeasuringPage().attach(
    inject<ElementRef<HTMLElement>>(ElementRef).nativeElement,
  );
  private readonly area = viewChild.required<ElementRef<HTMLElement>>('area');
  private root?: PageRoot;
  /** Held on to, as the browser draws a picture at once only while it is in use. */
  private images: readonly HTMLImageElement[] = [];
  /** A layout stops when a newer one has begun. */
  private runs = 0;

  constructor() {
    effect(() => {
      const source = this.source();
      if (source) void this.render(source);
    });
    inject(DestroyRef).onDestroy(() => this.runs++);
  }

  private async render(source: PageSource): Promise<void> {
    const run = ++this.runs;
    const isWanted = () => run === this.runs;
    this.progress.set(0);
    try {
      const measuring = await this.measuring;
      const { steps, styles } = takeStyles(source.steps);
      // Again when a picture has come too late, which a server without a cache can make happen each time.
      for (let round = 1; round <= 3; round++) {
        const { images, cameLate } = await fetchPictures(steps, source.logos, measuring.document);
        if (!isWanted()) return;
        this.images = images;
        this.root ??= newPageRoot(this.area().nativeElement, shownStyles);
        for (const root of [this.root, measuring]) root.useStyles(styles);

        await this.layOut({ ...source, steps }, this.root, measuring, isWanted);
        if (!isWanted()) return;
        this.progress.set(undefined);
        if (!(await cameLate) || !isWanted()) return;
      }
    } catch (error) {
      this.errors.handleError(error);
      // The pages until there stay.
      if (isWanted()) this.modals.openErrorModal('failed');
    } finally {
      if (isWanted()) this.progress.set(undefined);
    }
  }

  private async layOut(
    source: PageSource,
    { container }: PageRoot,
    measuring: MeasuringPage,
    isWanted: () => boolean,
  ): Promise<void> {
    const { steps, bids, companyName, showPageNumbers } = source;
    const surface = new DomPages(container, measuring);
    const viewer = new PageViewer(surface);
    const length = steps.reduce((sum, { text }) => sum + text.length, 1);
    let shownAt = -Infinity;
    const onPause = (done: number) => {
      if (!surface.pages.length || performance.now() < shownAt + paintEvery) return;
      shownAt = performance.now();
      surface.showReady();
      this.pages.set(surface.pages.length);
      this.progress.set((100 * done) / length);
    };
    await runInSlices(viewer.layOut(steps), onPause, isWanted);
    if (!isWanted()) return;

    surface.finish();
    const offsets = bids.map((bid, index) => offsetsOf(bid, viewer.bidStarts[index] ?? 0));
    surface.addFooters(companyName, planFooters(viewer.totalPages, offsets, showPageNumbers));
    this.pages.set(viewer.totalPages);
  }
}
