import { HeldListeners, Listeners } from '../listeners';
import type { PushNotice, PushNotices, PushRegistration } from '../pushNotices';

/**
 * No push notification reaches a browser by itself. Development and tests raise them as window events, with a
 * `PushNotice` as their detail: `device:noticeArrived` and `device:noticeTapped`.
 */
export class BrowserPushNotices implements PushNotices {
  private readonly arrived = new Listeners<PushNotice>();
  private readonly tapped = new HeldListeners<PushNotice>();

  constructor() {
    window.addEventListener('device:noticeArrived', (event) =>
      this.arrived.emit((event as CustomEvent<PushNotice>).detail),
    );
    window.addEventListener('device:noticeTapped', (event) =>
      this.tapped.emit((event as CustomEvent<PushNotice>).detail),
    );
  }

  async createChannel(): Promise<void> {
    // Channels are Android's.
  }

  async askPermission(): Promise<boolean> {
    return false;
  }

  async register(): Promise<void> {
    // There is no service to register with, so no registration is ever reported.
  }

  onRegistration(_callback: (registration: PushRegistration) => void) {
    return () => undefined;
  }

  onArrival(callback: (notice: PushNotice) => void) {
    return this.arrived.add(callback);
  }

  onTap(callback: (notice: PushNotice) => void) {
    return this.tapped.add(callback);
  }

  async setBadge(count: number): Promise<void> {
    // Only an installed web app has an icon to put it on.
    await navigator.setAppBadge?.(count).catch(() => undefined);
  }

  async vibrate(milliseconds: number): Promise<void> {
    navigator.vibrate?.(milliseconds);
  }
}
