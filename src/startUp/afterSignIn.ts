import { inject, Injectable, Injector } from '@angular/core';
import { CurrentScreen } from '@/common/Navigation/currentScreen';
import { AppEvents } from '@/common/Utils/appEvents';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { incomingAlertConst } from '@/wiring/storageKeys';

/** What a sign-in sets going without waiting for it. The code is fetched then, not with the first screen. */
@Injectable({ providedIn: 'root' })
export class AfterSignIn {
  private readonly injector = inject(Injector);
  private readonly events = inject(AppEvents);
  private readonly screen = inject(CurrentScreen);
  private readonly storage = inject(LocalStorageService);

  listen(): void {
    this.events.on('loggedIn', () => void this.registerDevice());
    this.events.on('signedInOnline', () => this.startSync());
  }

  private async registerDevice(): Promise<void> {
    try {
      const { DeviceRegistration } = await import('@/domain/Alerts/deviceRegistration');
      await this.injector.get(DeviceRegistration).register();
    } catch {
      // The app works without push notifications.
    }
  }

  /** Not for a sign-in that only opens an alert. */
  private startSync(): void {
    if (!this.screen.isInside('authenticate') || this.storage.get(incomingAlertConst)) return;
    import('@/domain/Sync/syncService')
      .then(({ SyncService }) => this.injector.get(SyncService).sync(true))
      .catch(() => console.error('Error: Could not start the sync'));
  }
}
