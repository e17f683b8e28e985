import { Injectable } from '@angular/core';
import { MemorySecureStore } from './browser/secureStore';
import { PhoneSecureStore } from './phone/secureStore';
import { isPhone } from './platform';

/**
 * Secrets by name, in the phone's keychain.
 *
 * An iPhone keeps them when the app is removed, so a newly installed app can find the password of an earlier
 * owner: `remove` it when nothing else is left of a sign-in.
 */
@Injectable({
  providedIn: 'root',
  useFactory: () => (isPhone() ? new PhoneSecureStore() : new MemorySecureStore()),
})
export abstract class SecureStore {
  abstract get(name: string): Promise<string | null>;
  abstract set(name: string, secret: string): Promise<void>;
  /** Succeeds also when there is no such secret. */
  abstract remove(name: string): Promise<void>;
}
