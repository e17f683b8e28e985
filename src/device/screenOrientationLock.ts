import { Injectable } from '@angular/core';

/**
 * Holds the screen upright or lying. Where the device doesn't let an app decide (a desktop browser, an iPad
 * sharing its screen) nothing happens, and nothing fails.
 */
@Injectable({ providedIn: 'root' })
export class ScreenOrientationLock {
  /** Gives the function that turns the screen back and leaves it free to turn. */
  async lock(orientation: 'portrait' | 'landscape'): Promise<() => Promise<void>> {
    const { ScreenOrientation } = await import('@capacitor/screen-orientation');
    const before = await ScreenOrientation.orientation().catch(() => undefined);
    await ScreenOrientation.lock({ orientation }).catch(() => undefined);
    return async () => {
      // Unlocked alone, a phone on a table would stay as it is until somebody lifts it.
      if (before) await ScreenOrientation.lock({ orientation: before.type }).catch(() => undefined);
      await ScreenOrientation.unlock().catch(() => undefined);
    };
  }
}
