import { Injectable } from '@angular/core';
import { isIphone, isPhone } from './platform';

@Injectable({ providedIn: 'root' })
export class AppUpdate {
  /** Where the store has a newer app, its full-screen update takes over. Only Android's store offers that. */
  async updateNow(): Promise<void> {
    if (!isPhone() || isIphone()) return;
    const { AppUpdate: store, AppUpdateAvailability } = await import('@capawesome/capacitor-app-update');
    const { updateAvailability, immediateUpdateAllowed } = await store.getAppUpdateInfo();
    if (updateAvailability === AppUpdateAvailability.UPDATE_AVAILABLE && immediateUpdateAllowed) {
      await store.performImmediateUpdate();
    }
  }

  /** The app's page in the phone's store. Apple's store knows it only by a number; a browser has no such page. */
  async openStorePage({ appleId }: { appleId: string }): Promise<void> {
    if (!isPhone()) return;
    const { AppUpdate: store } = await import('@capawesome/capacitor-app-update');
    await store.openAppStore({ appId: appleId });
  }
}
