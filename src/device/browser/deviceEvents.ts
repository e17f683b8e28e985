import type { DeviceEvents } from '../deviceEvents';
import { HeldListeners, Listeners } from '../listeners';

/**
 * A browser has no links of the app's scheme and no back control of the app's own. Development and tests raise
 * them as window events: `new CustomEvent('device:openUrl', { detail: 'sparvikapp://?bidId=42' })` and
 * `new Event('device:backButton')`.
 */
export class BrowserDeviceEvents implements DeviceEvents {
  readonly ready = Promise.resolve();

  private readonly resumed = new Listeners();
  private readonly opened = new HeldListeners<string>();
  private readonly wentBack = new Listeners();

  constructor() {
    document.addEventListener('visibilitychange', () => {
      if (document.visibilityState === 'visible') this.resumed.emit();
    });
    window.addEventListener('device:openUrl', (event) =>
      this.opened.emit((event as CustomEvent<string>).detail),
    );
    window.addEventListener('device:backButton', () => this.wentBack.emit());
  }

  onResume(callback: () => void) {
    return this.resumed.add(callback);
  }

  onOpenUrl(callback: (url: string) => void) {
    return this.opened.add(callback);
  }

  onBackButton(callback: () => void) {
    return this.wentBack.add(callback);
  }

  async leaveApp(): Promise<void> {
    // A page cannot send its window to the background.
  }
}
