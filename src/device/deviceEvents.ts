import { Injectable } from '@angular/core';
import { BrowserDeviceEvents } from './browser/deviceEvents';
import type { Unsubscribe } from './listeners';
import { PhoneDeviceEvents } from './phone/deviceEvents';
import { isPhone } from './platform';

/** What the system tells the app while it runs. */
@Injectable({
  providedIn: 'root',
  useFactory: () => (isPhone() ? new PhoneDeviceEvents() : new BrowserDeviceEvents()),
})
export abstract class DeviceEvents {
  /** Settles once the phone's facilities answer. It never fails. */
  abstract readonly ready: Promise<void>;

  /** The app comes back to the front. */
  abstract onResume(callback: () => void): Unsubscribe;

  /** A link of the app's own scheme was opened. The link that started the app waits for the first listener. */
  abstract onOpenUrl(callback: (url: string) => void): Unsubscribe;

  /** Android's back control. While somebody listens, the system itself does nothing. */
  abstract onBackButton(callback: () => void): Unsubscribe;

  /** Puts the app into the background, as Android's back control does on the first screen. */
  abstract leaveApp(): Promise<void>;
}
