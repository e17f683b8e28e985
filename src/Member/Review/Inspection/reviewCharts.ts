/*
 * Runs the page of a performance review, whose data lives in a ReviewStore shared with the report
 * and the live review. The URL's parameters fix one of three modes, and open() gets the record
 * accordingly: through CurrentReview, from what was e-mailed, or by decoding a link. Data flows
 * from the store through computed values into chart drawings, and the pictures handed back go into
 * the store for reports. A user's e-mailed review reaches the store only after the token, account
 * and inspection checks, while a link needs no user.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  Injector,
  runInInjectionContext,
  signal,
} from '@angular/core';
import { MatButton } from '@angular/material/button';
import { UIRouterGlobals } from '@uirouter/angular';
import { LogoutService } from '@/common/Account/logoutService';
import { SignedInUser } from '@/common/Account/signedInUser';
import { PercentagePipe } from '@/common/Filters/percentagePipe';
import { MemberFrame } from '@/common/Frame/memberFrame';
import { HistoryService } from '@/common/Navigation/historyService';
import { LockPageService } from '@/common/Navigation/lockPageService';
import { toFailure } from '@/common/Requests/requestFailure';
import { BrowserService } from '@/common/Utils/browserService';
import { PageLoad } from '@/common/Widgets/pageState/pageLoad';
import { PageState } from '@/common/Widgets/pageState/pageState';
import { PinchZoom } from '@/common/Widgets/pinchZoom/pinchZoom';
import type { InspectionReviewCache, ReviewOptions } from '@/domain/Inspections/review/inspectionReview';
import { InspectionReviewService } from '@/domain/Inspections/review/inspectionReviewService';
import type { ChartImages, ReviewParams } from '@/domain/Inspections/review/reviewPageData';
import { drawItemDonutChart, drawPerformanceByArea, drawScoreHistory } from './chartDrawings';
import { CompanyLogo } from './companyLogo';
import { CompletedReport } from './completedReport';
import { calculateScaleForMobile, pageWidth } from './pageFit';
import { ReviewChart } from './reviewChart';
import { ReviewStore, type ReviewSection } from './reviewStore';

const notFound = 'Inspection not found';

/**
 * The performance review of a completed inspection: as it stands or as it was e-mailed for users, and for the
 * customer who opens the e-mail's link and has no account.
 */
@Component({
  selector: 'sv-review-charts',
  templateUrl: './reviewCharts.html',
  styleUrl: './reviewCharts.scss',
  imports: [CompanyLogo, MatButton, PageState, PercentagePipe, PinchZoom, ReviewChart],
  providers: [CompletedReport, ReviewStore],
  host: { '(window:resize)': 'refreshScale()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReviewViewController {
  /**
   * A copy, so that the page keeps the parameters it was opened with.
   */
  private readonly params = { ...inject(UIRouterGlobals).params } as ReviewParams & { id: string };
  private readonly store = inject(ReviewStore);
  private readonly reviews = inject(InspectionReviewService);
  private readonly injector = inject(Injector);
  private readonly user = inject(SignedInUser);
  private readonly logouts = inject(LogoutService);
  private readonly history = inject(HistoryService);
  private readonly destroyed = inject(DestroyRef);
  /**
   * fromView is asked first and wins when both flags are set. With neither, the page treats its
   * visitor as a customer with a link.
   */
  private readonly mode = this.params.fromView ? 'view' : this.params.fromHistory ? 'history' : 'link';

  protected readonly report = inject(CompletedReport);
  protected readonly openCompletedPDF = this.report.open;
  protected readonly page = this.store.page;
  protected readonly load = new PageLoad(() => this.open());
  protected readonly pageWidth = pageWidth;
  /**
   * A window 470 pixels wide gives 470 / 940 = 0.5, and one of 1200 stays at 1, since the page is
   * not enlarged.
   */
  protected readonly fit = signal(calculateScaleForMobile());

  // Apart from the drawings, so that each chart is drawn again only when its own data changes.
  private readonly performance = computed(() => this.page().reviewData?.performanceData);
  private readonly ratings = computed(() => this.page().reviewData?.donutRatingsData);
  private readonly ratingSlices = computed(() => this.page().ratingSlices);
  private readonly scores = computed(() => this.page().reviewData?.scoreHistoryData);
  private readonly labelOrder = computed(() => this.page().historyDatePref);

  /**
   * Stays undefined until the section's data is in the store, so there is no drawing before that.
   * The other two drawings work the same way.
   */
  protected readonly column = computed(() => {
    const shares = this.performance();
    return shares && drawPerformanceByArea(shares);
  });
  protected readonly donut = computed(() => {
    const ratings = this.ratings();
    return ratings && drawItemDonutChart(ratings, this.ratingSlices());
  });
  protected readonly line = computed(() => {
    const scores = this.scores();
    return scores && drawScoreHistory(scores, this.labelOrder());
  });

  constructor() {
    // Both branches call inject(), which is allowed here because a constructor runs in an
    // injection context. The effect in fillHeader() needs that context too.
    if (this.mode === 'link') inject(LockPageService).lockPage(this.destroyed);
    else if (inject(BrowserService).isMobile()) this.fillHeader(inject(MemberFrame));
  }

  protected refreshScale(): void {
    this.fit.set(calculateScaleForMobile());
  }

  /**
   * A section without a load of its own counts as filled, so the page doesn't wait for something
   * that nobody is reading.
   */
  protected stateOf(section: ReviewSection) {
    return this.store.sections()[section]?.state() ?? 'filled';
  }

  /**
   * Does nothing for a section that has no load.
   */
  protected retry(section: ReviewSection): void {
    void this.store.sections()[section]?.reload();
  }

  /** For the reports that are made of the page. */
  protected keep(image: ChartImages): void {
    // Charts finish at different times, so each picture is merged with those already kept. A newer
    // one under the same key replaces the older.
    this.store.change({ pngCharts: { ...this.page().pngCharts, ...image } });
  }

  private fillHeader(frame: MemberFrame): void {
    frame.fill({
      navigationDisplay: { displayBack: true },
      headerContent: { template: 'Performance Review' },
    });
    // Only the live review can be e-mailed from here, so history mode gets the title and back
    // button without the menu option.
    if (this.mode !== 'view') return;
    const click = () => this.emailReview();
    // Reading the load's state makes the effect run again when it changes, which enables the
    // option once the page is filled and disables it during a reload.
    effect(() => {
      const disabled = this.load.state() !== 'filled';
      frame.fill({ menuOption: { innerText: 'Email', click, disabled } });
    });
  }

  private async emailReview(): Promise<void> {
    const { inspectionData, userData } = this.page();
    if (!inspectionData || !userData) return;
    // The id names the inspection and is no option, so it is taken out. All other parameters go
    // along as the review's options.
    const { id: _, ...reviewOptions } = this.params;
    const { companyName } = userData;
    const { useStandard: useStandardEmail } = this.params;
    const { ReviewEmail } = await import('@/domain/Inspections/review/reviewEmail');
    await this.injector
      .get(ReviewEmail)
      .start(inspectionData, { reviewOptions, companyName, useStandardEmail });
  }

  /** Resolves once the page has something to show. */
  private async open(): Promise<true> {
    const { id, emailId } = this.params;
    if (this.mode === 'link') {
      // Of the URL only the id counts here. What is shown follows from the options in the decoded
      // record.
      const record = await this.orErrorScreen(this.reviews.decodeLinkData(id, 'performanceReview'));
      this.store.showSent(record, numbersIn(record.reviewOptions));
      return true;
    }
    // Without a user both values fall back, userid to an empty text and token to undefined, and
    // the next line ends the load.
    const { userid = '', token } = this.user.find() ?? {};
    if (!token) return this.logOut('Error: Token is undefined');
    if (this.mode === 'view') return this.loadCurrent();

    const record = await this.orErrorScreen(
      this.reviews.readCacheForViewFromEmail(id, emailId ?? '', userid, token),
    );
    // The record carries the id of the inspection that the e-mail was about. The two must be
    // equal: '2' with '3' logs the user out.
    const isOther = record.inspectionData.id !== record.emailCacheInspectionId;
    if (record.userData.userId !== userid || isOther) {
      return this.logOut('Error: history - Invalid data match');
    }
    // Must stay below the checks, as everything put into the store can be seen on the page.
    this.store.showSent(record, this.params);
    return true;
  }

  private async loadCurrent(): Promise<true> {
    try {
      const { CurrentReview } = await import('./currentReview');
      // The fields of CurrentReview call inject(), so it has to be created in an injection
      // context. This component's injector gives it the same ReviewStore that the page reads.
      const review = runInInjectionContext(this.injector, () => new CurrentReview());
      // The await matters: without it a rejected load would leave the function past the catch, and
      // nothing would be logged.
      return await review.load(this.params.id, this.params);
    } catch (error) {
      logFailure(error);
      throw error;
    }
  }

  /**
   * Wraps the reads of sent records. After logging and perhaps changing the screen it throws the
   * error again, so open() stops before it uses a record that isn't there.
   */
  private async orErrorScreen(reading: Promise<InspectionReviewCache>): Promise<InspectionReviewCache> {
    try {
      return await reading;
    } catch (error) {
      logFailure(error);
      // The URL stays the review's, so that loading the page again is another try. Whoever has left stays where they are.
      if (!this.destroyed.destroyed) {
        await this.history.go('error', { message: notFound }, { location: false });
      }
      throw error;
    }
  }

  /**
   * The returned promise doesn't settle, so the load neither fills the page nor shows a failure
   * while the logout takes its course. Its type never lets callers return it where true is
   * expected.
   */
  private logOut(reason: string): Promise<never> {
    this.logouts.logout(reason);
    return new Promise(() => undefined);
  }
}

/** Without the request's body, which holds the token. */
function logFailure(error: unknown): void {
  const { status, message } = toFailure(error);
  console.error(`Error: Error accessing cache (${status} ${message})`);
}

/**
 * Options may come as texts, and '0' is truthy where 0 is not. So '1' becomes 1 and '0' becomes 0,
 * and a record without options gives an empty object.
 */
function numbersIn(options: InspectionReviewCache['reviewOptions'] = {}): Partial<ReviewOptions> {
  return Object.fromEntries(Object.entries(options).map(([name, value]) => [name, Number(value)]));
}
