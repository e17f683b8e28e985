/*
 * Shows a button as long as the signal in AlertBannerService is true. The app event
 * "showAlertBanner" sets that signal; a swipe, or a successful transition to an alert list, clears
 * it. A click only asks to go to the list and leaves the signal alone, so a user who chooses to
 * stay with unsaved changes keeps the banner.
 */
import { ChangeDetectionStrategy, Component, DestroyRef, inject } from '@angular/core';
import { TransitionService } from '@uirouter/angular';
import { HistoryService } from '@/common/Navigation/historyService';
import { screenChangeOrder } from '@/common/Navigation/screenChangeOrder';
import { AppEvents } from '@/common/Utils/appEvents';
import { CheckChangesService } from '@/common/Widgets/checkChanges/checkChangesService';
import { Icon } from '@/common/Widgets/icon/icon';
import { AlertBannerService } from './alertBannerService';

/** Shorter moves of the finger are a tap. */
const shortestSwipe = 40;

/** Says that an alert has come while the app is in use, until the user looks at the list or swipes it away. */
@Component({
  selector: 'sv-alert-banner',
  template: `
    @if (showBanner()) {
      <button
        id="alertBanner"
        type="button"
        (click)="openAlertList()"
        (pointerdown)="startX = $event.clientX"
        (pointerup)="endTouch($event.clientX)"
      >
        New Alerts <sv-icon name="chevron_right" />
      </button>
    }
  `,
  styleUrl: './alertBanner.scss',
  imports: [Icon],
  host: { role: 'status' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AlertBannerController {
  private readonly banner = inject(AlertBannerService);
  private readonly history = inject(HistoryService);
  private readonly changes = inject(CheckChangesService);
  protected startX = 0;

  constructor() {
    const destroyed = inject(DestroyRef);
    inject(AppEvents).on('showAlertBanner', () => this.banner.enableBanner(), destroyed);
    // `onSuccess` returns the function that takes the hook away again. The transition service
    // outlives this component, so without that call on destroy every rebuilt banner would leave
    // another hook behind.
    const stopWatching = inject(TransitionService).onSuccess(
      { to: '**.alerts.list' },
      () => this.clearBanner(),
      { priority: screenChangeOrder.banner },
    );
    destroyed.onDestroy(() => stopWatching());
  }

  protected showBanner(): boolean {
    return this.banner.checkShowBanner();
  }

  protected async openAlertList(): Promise<void> {
    // A mouse that swipes also clicks.
    if (this.showBanner() && (await this.changes.mayInterrupt())) await this.history.go('member.alerts.list');
  }

  protected endTouch(x: number): void {
    // Either direction counts: from 200 to 150 is 50 and clears the banner, while from 200 to 230
    // is 30 and leaves it for the click that follows.
    if (Math.abs(x - this.startX) >= shortestSwipe) this.clearBanner();
  }

  private clearBanner(): void {
    this.banner.disableBanner();
  }
}
