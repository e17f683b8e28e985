/*
 * Connects the phone's push service with the app. The constructor registers the plugin's listeners
 * once, and these feed three sets of callbacks: registrations, notices that arrive and notices
 * that are tapped. The notices pass through `noticeOf` first, which picks out the count for the
 * icon. Registrations and taps use `HeldListeners`, since they can come before the app has a
 * callback for them.
 */
import { hasAndroidPush } from '@/wiring/settings';
import { HeldListeners, Listeners } from '../listeners';
import { isIphone } from '../platform';
import type { PushChannel, PushNotice, PushNotices, PushRegistration } from '../pushNotices';

export class PhonePushNotices implements PushNotices {
  private readonly registered = new HeldListeners<PushRegistration>();
  private readonly arrived = new Listeners<PushNotice>();
  private readonly tapped = new HeldListeners<PushNotice>();
  private readonly plugin = import('@capacitor/push-notifications');

  constructor() {
    this.listen().catch((error: unknown) => console.error('No push notifications', error));
  }

  async createChannel({ id, description }: PushChannel): Promise<void> {
    // Channels exist only on Android.
    if (isIphone()) return;
    const { PushNotifications } = await this.plugin;
    await PushNotifications.createChannel({
      id,
      name: description,
      description,
      importance: 4,
      vibration: true,
    });
  }

  async askPermission(): Promise<boolean> {
    const { PushNotifications } = await this.plugin;
    // Anything but "granted" counts as a refusal, also when the user has yet to be asked.
    return (await PushNotifications.requestPermissions()).receive === 'granted';
  }

  /**
   * Returning doesn't mean there is a token: it comes later through `onRegistration`, and a
   * failure is only logged.
   */
  async register(): Promise<void> {
    // Without the push service's configuration this call would end the app, and no `catch` would hear of it.
    if (!isIphone() && !hasAndroidPush) return;
    const { PushNotifications } = await this.plugin;
    await PushNotifications.register();
  }

  onRegistration(callback: (registration: PushRegistration) => void) {
    return this.registered.add(callback);
  }

  onArrival(callback: (notice: PushNotice) => void) {
    return this.arrived.add(callback);
  }

  onTap(callback: (notice: PushNotice) => void) {
    return this.tapped.add(callback);
  }

  async setBadge(count: number): Promise<void> {
    const { Badge } = await import('@capawesome/capacitor-badge');
    await Badge.set({ count });
  }

  async vibrate(milliseconds: number): Promise<void> {
    const { Haptics } = await import('@capacitor/haptics');
    await Haptics.vibrate({ duration: milliseconds });
  }

  private async listen(): Promise<void> {
    const { PushNotifications } = await this.plugin;
    // The value is an FCM token on Android and an APNs token on an iPhone, so the receiver needs
    // the flag to know which service to use.
    await PushNotifications.addListener('registration', ({ value }) =>
      this.registered.emit({ id: value, isFCM: !isIphone() }),
    );
    await PushNotifications.addListener('registrationError', ({ error }) =>
      console.error('No push registration', error),
    );
    await PushNotifications.addListener('pushNotificationReceived', ({ data }) =>
      this.arrived.emit(noticeOf(data)),
    );
    await PushNotifications.addListener('pushNotificationActionPerformed', ({ actionId, notification }) => {
      // Other actions, such as a dismissal, are no tap and are dropped.
      if (actionId === 'tap') this.tapped.emit(noticeOf(notification.data));
    });
  }
}

/** The count travels beside the other fields, or where an iPhone keeps it. The plugin's `badge` invents a 1. */
export function noticeOf(data: Record<string, unknown> & { aps?: { badge?: unknown } }): PushNotice {
  // `??` keeps a count of 0, which `||` would pass over. "3" gives 3; with no count in either
  // place the text is "undefined", which parses to NaN, and the notice goes without one.
  const count = Number.parseInt(String(data['count'] ?? data.aps?.badge), 10);
  return Number.isNaN(count) ? { data } : { count, data };
}
