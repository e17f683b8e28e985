import { inject, Injectable } from '@angular/core';
import { UserStatsService } from '@/common/Account/Preferences/userStatsService';
import { SignedInUser } from '@/common/Account/signedInUser';
import { DialogOpener } from '@/common/Dialogs/dialogOpener';
import { ModalService } from '@/common/Dialogs/modalService';
import { msg } from '@/common/Utils/msg';
import { AppUpdate } from '@/device/appUpdate';
import { appleId } from '@/wiring/makers';
import { siteroot } from '@/wiring/settings';
import { isReviewDue } from './isReviewDue';

const staffPhoto = `${siteroot}/images/staff.jpg`;

/** Asks now and then how the user likes the app. */
@Injectable({ providedIn: 'root' })
export class FeedbackService {
  private readonly stats = inject(UserStatsService);
  private readonly modals = inject(ModalService);
  private readonly dialogs = inject(DialogOpener);
  private readonly store = inject(AppUpdate);
  private readonly user = inject(SignedInUser);

  /** Resolves when the user is done with it, or wasn't asked. It never rejects: the caller's work is finished. */
  async checkForReview(): Promise<void> {
    try {
      const { userAccessId } = this.user;
      if (isReviewDue(await this.stats.getUserStatsForUser({ userAccessId }), new Date())) {
        await this.ask(userAccessId);
      }
    } catch {
      // Not reached, or dismissed by a log-out: another time will do.
    }
  }

  private async ask(userAccessId: string): Promise<void> {
    // From now on the days until the next question count, whatever the answer is.
    void this.stats.updateAppLoginLast({ userAccessId });
    const question = this.modals.openMessage<boolean>('reviewApp1Modal', {
      message: msg`<img src="${staffPhoto}" alt="" class="svPortrait">How are we doing?`,
      buttons: [
        { label: 'Needs work', value: false, secondary: true },
        { label: 'Love it!', value: true },
      ],
    });
    if (await question.result) await this.askForReview(userAccessId);
    else await this.askForFeedback();
  }

  private async askForReview(userAccessId: string): Promise<void> {
    const request = this.modals.openMessage<boolean>('reviewApp2Modal', {
      message: 'Would you review our app?',
      buttons: [
        { label: 'Not now', value: false, secondary: true },
        { label: 'Sure!', value: true },
      ],
    });
    if (!(await request.result)) return;
    void this.stats.updateReviewedApp({ userAccessId });
    this.store.openStorePage({ appleId }).catch(() => undefined);
  }

  private async askForFeedback(): Promise<void> {
    const load = async () => (await import('./feedback/feedback')).FeedbackModalController;
    await this.dialogs.open(load, { windowClass: 'feedbackModal' }).result;
  }
}
