import { inject, Injectable } from '@angular/core';
import { AppEvents } from '@/common/Utils/appEvents';
import { LocalStorageService } from '@/common/Utils/localStorageService';
import { DeviceInfo } from '@/device/deviceInfo';
import { PushNotices, type PushNotice } from '@/device/pushNotices';
import { AlertTrigger } from '@/domain/Alerts/alertTrigger';
import { deviceDataConst } from '@/wiring/storageKeys';

/** The Android project names it too, for notifications that come while the app isn't running. */
export const alertChannel = { id: 'svalerts', description: 'Sparvik Alert notifications' };

/** Registers the phone for notices and does what each of them asks for. */
@Injectable({ providedIn: 'root' })
export class PushAlerts {
  private readonly notices = inject(PushNotices);
  private readonly events = inject(AppEvents);
  private readonly alerts = inject(AlertTrigger);
  private readonly storage = inject(LocalStorageService);
  private readonly isIphone = inject(DeviceInfo).platformName === 'iOS';

  async start(): Promise<void> {
    // Android starts with a clean icon; an iPhone keeps its number until the server sends a new one.
    if (!this.isIphone) this.showCount(0);
    this.notices.onRegistration(({ id, isFCM }) => this.storage.set(deviceDataConst, { id, isFCM }));
    this.notices.onArrival((notice) => this.arrive(notice));
    this.notices.onTap((notice) => this.tap(notice));
    // Without it, notices come through the system's own channel.
    await this.notices.createChannel(alertChannel).catch(() => undefined);
    try {
      const isAllowed = await this.notices.askPermission();
      // An iPhone also brings the number on the icon to those who want no notices.
      if (isAllowed || this.isIphone) await this.notices.register();
    } catch (error) {
      // The app works without notices.
      console.error('No push notices', error);
    }
  }

  /** The app is in front, so the user is told without being taken away. */
  private arrive(notice: PushNotice): void {
    this.showCount(notice.count);
    if (!notice.data['id']) return;
    this.notices.vibrate(1000).catch(() => undefined);
    // Android shows its own notice also over the app.
    if (this.isIphone) this.events.emit('showAlertBanner');
  }

  private tap(notice: PushNotice): void {
    this.showCount(notice.count);
    const { id } = notice.data;
    if (id) void this.alerts.triggerAlert({ ...notice.data, id: String(id) });
  }

  private showCount(count: number | undefined): void {
    if (count !== undefined) this.notices.setBadge(count).catch(() => undefined);
  }
}
