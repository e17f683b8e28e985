import { Injectable } from '@angular/core';

/**
 * Holds the screen upright or lying. Where the device doesn't let an app decide (a desktop browser, an iPad
 * sharing its screen) nothing happens, and nothing fails.
 */
@Injectable({ providedIn: 'root' })
export class ScreenOrientationLock {
  async lock(orientation: 'portrait' | 'landscape'): Promise<void> {
    const { ScreenOrientation } = await import('@capacitor/screen-orientation');
    await ScreenOrientation.lock({ orientation }).catch(() => undefined);
  }

  async unlock(): Promise<void> {
    const { ScreenOrientation } = await import('@capacitor/screen-orientation');
    await ScreenOrientation.unlock().catch(() => undefined);
  }
}
