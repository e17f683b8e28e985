import { Injectable } from '@angular/core';
import { BrowserPushNotices } from './browser/pushNotices';
import type { Unsubscribe } from './listeners';
import { PhonePushNotices } from './phone/pushNotices';
import { isPhone } from './platform';

export interface PushChannel {
  id: string;
  /** What the phone's settings call it. */
  description: string;
}

/** This phone's token at its system's push service. */
export interface PushRegistration {
  id: string;
  /** True on Android, whose service is FCM; false on an iPhone. */
  isFCM: boolean;
}

export interface PushNotice {
  /** The number for the app's icon, when the push notification carries one. */
  count?: number;
  /** Whatever else the push notification carries, unchanged. */
  data: Record<string, unknown>;
}

@Injectable({
  providedIn: 'root',
  useFactory: () => (isPhone() ? new PhonePushNotices() : new BrowserPushNotices()),
})
export abstract class PushNotices {
  /** Android shows push notifications by channel; this one makes a sound, vibrates and comes to the front. */
  abstract createChannel(channel: PushChannel): Promise<void>;

  /** Asks the user when he has not been asked yet. */
  abstract askPermission(): Promise<boolean>;

  /** The registration comes through `onRegistration`, now and whenever the system changes it. */
  abstract register(): Promise<void>;
  abstract onRegistration(callback: (registration: PushRegistration) => void): Unsubscribe;

  /** A push notification came while the app is in front. */
  abstract onArrival(callback: (notice: PushNotice) => void): Unsubscribe;

  /** The user tapped a push notification. The one that started the app waits for the first listener. */
  abstract onTap(callback: (notice: PushNotice) => void): Unsubscribe;

  abstract setBadge(count: number): Promise<void>;
  abstract vibrate(milliseconds: number): Promise<void>;
}
