import { Injectable, signal } from '@angular/core';

/** Whether "New Alerts" shows. It outlives the frame, which is built anew after a visit to the web site. */
@Injectable({ providedIn: 'root' })
export class AlertBannerService {
  private readonly isShown = signal(false);

  enableBanner(): void {
    this.isShown.set(true);
  }

  disableBanner(): void {
    this.isShown.set(false);
  }

  checkShowBanner(): boolean {
    return this.isShown();
  }
}
