import { Injectable } from '@angular/core';
import { BrowserPosition } from './browser/devicePosition';
import { PhonePosition } from './phone/devicePosition';
import { isPhone } from './platform';

export { PositionError, type PositionFailure } from './positionError';

export interface DevicePlace {
  latitude: number;
  longitude: number;
  /** Radius in metres within which the phone truly is. */
  accuracy: number;
}

/** The exact place or only the area. */
export type GrantedAccuracy = 'full' | 'reduced';

export interface PlaceOptions {
  /** How long to wait, in milliseconds. */
  timeout: number;
  /** How old a position known already may be, in milliseconds. */
  maximumAge: number;
}

@Injectable({
  providedIn: 'root',
  useFactory: () => (isPhone() ? new PhonePosition() : new BrowserPosition()),
})
export abstract class DevicePosition {
  /** As exact as the phone can. Asks for the permission the first time; fails with a `PositionError`. */
  abstract getPlace(options: PlaceOptions): Promise<DevicePlace>;

  /** The phone's own switch for all apps, not the permission of this one. Fails when it cannot be read. */
  abstract isSwitchedOn(): Promise<boolean>;

  /** What the user allowed when this place was found. Fails when it cannot be read. */
  abstract grantedAccuracy(place: DevicePlace): Promise<GrantedAccuracy>;

  /** The page of the phone's settings with that switch. Fails when it cannot be opened. */
  abstract openSettings(): Promise<void>;
}
