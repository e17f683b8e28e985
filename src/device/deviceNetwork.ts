/*
 * Gives the app one network service, with the phone's or the browser's implementation chosen when
 * it is created. Callers ask for the current connection or subscribe to changes.
 */
import { Injectable } from '@angular/core';
import { BrowserNetwork } from './browser/deviceNetwork';
import type { Unsubscribe } from './listeners';
import { PhoneNetwork } from './phone/deviceNetwork';
import { isPhone } from './platform';

/** The phone is online when its connection is anything but "none". */
export type ConnectionType = 'wifi' | 'cellular' | 'unknown' | 'none';

@Injectable({
  providedIn: 'root',
  useFactory: () => (isPhone() ? new PhoneNetwork() : new BrowserNetwork()),
})
export abstract class DeviceNetwork {
  abstract connectionType(): Promise<ConnectionType>;
  abstract onChange(callback: (type: ConnectionType) => void): Unsubscribe;
}
