/*
 * Decides where the user goes when the composer closes, be it by cancelling or after sending. That
 * depends on whether a web page opened it (`preview` is '1'), on whether the bid is a combined
 * one, and on its module. For a janitorial bid the follow-ups are looked up as soon as the
 * composer opens, so that `afterSend` needn't wait for them. What the caller left in the storage
 * is cleared by `forgetCaller`, so anything still needed of it has to be read before.
 */
import { inject, Injectable } from '@angular/core';
import { SignedInUser } from '@/common/Account/signedInUser';
import { HistoryService } from '@/common/Navigation/historyService';
import { NavigateService } from '@/common/Navigation/navigateService';
import { sitePathOf } from '@/common/Navigation/sitePathOf';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { FeedbackService } from '@/domain/Feedback/feedbackService';
import { FollowUpEmailHistoryService } from '@/domain/FollowUps/followUpEmailHistoryService';
import { FollowUpsService } from '@/domain/FollowUps/followUpsService';
import { siteroot } from '@/wiring/settings';
import { goBackConst, recipientConst } from '@/wiring/storageKeys';
import { injectComposerParams } from './composerParams';
import { returnPage } from './returnPage';

/** The ways out of the composer. Provided by it. */
@Injectable()
export class ComposerExit {
  private readonly history = inject(HistoryService);
  private readonly navigate = inject(NavigateService);
  private readonly storage = inject(LocalStorageService);
  private readonly user = inject(SignedInUser);
  private readonly feedback = inject(FeedbackService);
  private readonly followUps = inject(FollowUpsService);
  private readonly sentFollowUps = inject(FollowUpEmailHistoryService);

  private readonly params = injectComposerParams();
  private readonly isFromWebPage = this.params.preview === '1';
  private readonly isCombined = this.params.type === 'combinedBid';
  private readonly isJanitorial = this.params.module === 'janitorial';
  /** Until the server has said otherwise, the bid counts as having none. */
  private hasFollowUps = false;

  constructor() {
    const { bidId } = this.params;
    // Nobody waits for this. If the lookup fails or is still running at the time of sending,
    // `afterSend` may offer follow-ups to a bid that has some.
    if (this.isJanitorial && bidId) this.lookForFollowUps(bidId).catch(() => undefined);
  }

  async cancel(): Promise<void> {
    // The stored path is read here because `forgetCaller` below may remove it.
    const page = this.isFromWebPage ? returnPage(this.params, this.storedPath()) : undefined;
    // Offline the page doesn't open; the user stays, and so does the way back.
    if (page && !this.navigate.goToSitePage(page)) return;
    this.forgetCaller();
    // There are three cases: opened inside the app, the user goes back; opened from a web page,
    // that page has been opened above and nothing is left to do; if no page could be worked out,
    // the home screen opens.
    if (!this.isFromWebPage) await this.history.goBack();
    else if (!page) await this.history.go('member.home');
  }

  async afterSend(): Promise<void> {
    if (this.isJanitorial) {
      await this.feedback.checkForReview();
      // An offer needs both a bid without known follow-ups and a user whose `askFollowUp` is 1.
      // With no user found, `Number` gives NaN and there is no offer.
      if (!this.hasFollowUps && Number(this.user.find()?.askFollowUp) === 1) return this.offerFollowUps();
    }
    return this.done();
  }

  done(): Promise<void> {
    this.forgetCaller();
    if (!this.isFromWebPage) return this.history.goBack();
    if (this.isCombined) return this.history.goToNoHistory('member.combined.proposal');
    const tab = this.isJanitorial ? 'member.bids.bid.proposal' : 'member.bids.bid.proposal2';
    // The reload names the state above the tab, so that more than the tab itself is set up anew.
    return this.history.goToNoHistory(tab, {}, { reload: 'member.bids.bid' });
  }

  private offerFollowUps(): Promise<void> {
    this.forgetCaller();
    if (this.isCombined) {
      // Replaces the whole history, so that going back from the follow-ups leads to the list of
      // janitorial bids.
      this.history.setHistory([{ name: 'member.bids.select', params: { selectedModule: 'Janitorial' } }]);
    } else if (!this.isFromWebPage) {
      this.history.popHistory();
    }
    return this.history.goToNoHistory('member.bids.bid.followUp', { showFollowUpModal: true });
  }

  private async lookForFollowUps(reportId: string): Promise<void> {
    const lists = await Promise.all([
      this.followUps.getScheduledFollowUps({ reportId }),
      this.sentFollowUps.getEmailsByReportId({ reportId }),
    ]);
    // One row in either list is enough: two scheduled and none sent gives true, none in both gives
    // false.
    this.hasFollowUps = lists.some((rows) => rows.length > 0);
  }

  private storedPath(): string | undefined {
    return sitePathOf(this.storage.get(goBackConst), siteroot);
  }

  /**
   * The recipient is removed in any case, the way back only if it doesn't start like JSON:
   * 'bids/12' goes, while a text that begins with a bracket or brace stays.
   */
  private forgetCaller(): void {
    this.storage.remove(recipientConst);
    // JSON is a checklist's ticks, which it still needs.
    if (!/^[[{]/.test(this.storage.get(goBackConst) ?? '')) this.storage.remove(goBackConst);
  }
}
