import { inject, Injectable, Injector } from '@angular/core';
import { TransitionService } from '@uirouter/angular';
import { CurrentScreen } from '@/common/Navigation/currentScreen';
import { AppEvents } from '@/common/Utils/appEvents';
import { BrowserService } from '@/common/Utils/browserService';
import { DeviceCamera } from '@/device/deviceCamera';
import { UnsavedPhotos } from '@/domain/Images/capture/unsavedPhotos';
import { asDataUrl, photoSize } from '@/domain/Images/galleryImage';

/** Picks up the photos that were unsaved when the app was closed, as soon as whoever took them is signed in. */
@Injectable({ providedIn: 'root' })
export class InterruptedPhotos {
  private readonly injector = inject(Injector);
  private readonly camera = inject(DeviceCamera);
  private readonly unsaved = inject(UnsavedPhotos);
  private readonly transitions = inject(TransitionService);
  private readonly screen = inject(CurrentScreen);
  private readonly events = inject(AppEvents);
  private readonly browser = inject(BrowserService);
  /** Once for each sign-in: later, unsaved photos are those of a gallery that is open. */
  private isDue = true;
  private last: Promise<unknown> = Promise.resolve();

  listen(): void {
    this.camera.onRestoredPhoto(photoSize, (photo) => {
      this.inTurn(async () => this.unsaved.keepRestored(asDataUrl(await photo)));
      this.isDue = true;
      this.recoverIfDue();
    });
    this.events.on('loggedOut', () => (this.isDue = true));
    this.transitions.onSuccess({ to: 'member.**' }, () => this.recoverIfDue());
    this.recoverIfDue();
  }

  private recoverIfDue(): void {
    if (!this.isDue || !this.screen.isSignedIn() || !this.browser.isMobileApp()) return;
    this.isDue = false;
    this.inTurn(async () => {
      const photos = await this.unsaved.find();
      if (!photos.length) return;
      const { PhotoRecovery } = await import('@/domain/Images/capture/photoRecovery');
      await this.injector.get(PhotoRecovery).recover(photos);
      // What is left for a sync may have come too late for the one that follows the sign-in, so another is asked for.
      const { SyncService } = await import('@/domain/Sync/syncService');
      this.injector.get(SyncService);
      this.events.emit('localRowWritten');
    });
  }

  private inTurn(step: () => Promise<void>): void {
    this.last = this.last
      .then(step)
      .catch((error: unknown) => console.warn('Error: Could not recover photos', error));
  }
}
