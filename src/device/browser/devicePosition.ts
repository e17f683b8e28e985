/*
 * Wraps the browser's callback-style geolocation in promises and turns its numeric error codes
 * into the app's own failures.
 */
import type { DevicePlace, DevicePosition, GrantedAccuracy, PlaceOptions } from '../devicePosition';
import { PositionError, type PositionFailure } from '../positionError';

/**
 * Keyed by the `code` of the browser's position error; `getPlace` turns any other code into
 * 'unknown'.
 */
const failures: Record<number, PositionFailure> = { 1: 'denied', 2: 'unavailable', 3: 'timeout' };

export class BrowserPosition implements DevicePosition {
  getPlace(options: PlaceOptions): Promise<DevicePlace> {
    return new Promise((resolve, reject) => {
      // `options` is spread last, so a value given there wins over the high accuracy default.
      navigator.geolocation.getCurrentPosition(
        ({ coords: { latitude, longitude, accuracy } }) => resolve({ latitude, longitude, accuracy }),
        ({ code }) => reject(new PositionError(failures[code] ?? 'unknown')),
        { enableHighAccuracy: true, ...options },
      );
    });
  }

  /** A browser says nothing about the device's switch; where it is off, no place is found. */
  async isSwitchedOn(): Promise<boolean> {
    return 'geolocation' in navigator;
  }

  async grantedAccuracy(): Promise<GrantedAccuracy> {
    return 'full';
  }

  async openSettings(): Promise<void> {
    // In an async method this rejects the promise instead of throwing at the caller.
    throw new Error('A browser cannot open the settings of its device');
  }
}
