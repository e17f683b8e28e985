import { inject, Injectable } from '@angular/core';
import { ModalService } from '@/common/Dialogs/modalService';
import { LoggerService } from '@/common/Utils/loggerService';
import { DeviceInfo } from '@/device/deviceInfo';
import {
  DevicePosition,
  PositionError,
  type DevicePlace,
  type PositionFailure,
} from '@/device/devicePosition';
import type { AlertType } from '@/domain/Alerts/employeeAlert';

export type GpsAlertType = Extract<AlertType, 'Denied GPS' | 'Timed Out GPS'>;

/** Whether the clock may change, and whether its timesheets get a position or an alert in its place. */
export type LocationCheckResult =
  | { checkIn: true; createAlert: false }
  | { checkIn: true; createAlert: true; alertType: GpsAlertType }
  /** The user has gone to the phone's settings. */
  | { checkIn: false; createAlert: false };

/** Texts with 6 decimals, as the server keeps them: degrees, and the accuracy in metres. */
export interface PositionFix {
  lat: string;
  long: string;
  acc: string;
}

export class NoFix extends Error {
  override readonly name = 'NoFix';

  constructor(readonly alertType: GpsAlertType) {
    super(alertType);
  }
}

/** In milliseconds. The phone itself counts only once the user has answered whether the app may know the place. */
export const fixTimeLimit = 120_000;
const fixSettings = { timeout: fixTimeLimit, maximumAge: 5000 };

const failures: Record<PositionFailure, { alertType: GpsAlertType; reason: string }> = {
  denied: { alertType: 'Denied GPS', reason: 'Denied GPS' },
  unavailable: { alertType: 'Timed Out GPS', reason: 'Position Unavailable' },
  timeout: { alertType: 'Timed Out GPS', reason: 'Timed Out' },
  unknown: { alertType: 'Timed Out GPS', reason: 'Unknown' },
};

/** The time clock's access to the phone's position. */
@Injectable({ providedIn: 'root' })
export class GeolocationService {
  private readonly device = inject(DevicePosition);
  private readonly info = inject(DeviceInfo);
  private readonly modals = inject(ModalService);
  private readonly logger = inject(LoggerService);

  /** Asks for the phone's own switch; the phone asks for the permission at the first fix. */
  async isLocationEnabled(): Promise<LocationCheckResult> {
    this.logger.trace('isLocationEnabled - Checking if location is enabled ');
    try {
      if (!(await this.device.isSwitchedOn())) {
        this.logger.trace('isLocationEnabled - Location is NOT enabled ');
        return await this.openLocationModal();
      }
      this.logger.trace('isLocationEnabled - Location IS enabled, continue.');
      return { checkIn: true, createAlert: false };
    } catch {
      this.logger.trace('isLocationEnabled - Failed to check if location is enabled - let them in');
      this.modals.openErrorModal('Failed to get Location Settings');
      return { checkIn: true, createAlert: true, alertType: 'Timed Out GPS' };
    }
  }

  /** One position, however long the phone takes. Fails with a `NoFix`. */
  async getLocation(): Promise<PositionFix> {
    this.logger.trace('getLocation - Attempting to grab location');
    const place = await this.device.getPlace(fixSettings).catch((error: unknown) => {
      const { alertType, reason } = failures[error instanceof PositionError ? error.reason : 'unknown'];
      this.logger.trace(`Reached error code ${reason}`);
      throw new NoFix(alertType);
    });
    const [lat, long, acc] = [place.latitude, place.longitude, place.accuracy].map((n) => n.toFixed(6));
    this.logger.trace(`Coordinates successfully grabbed: ${lat},${long},${acc}`);
    await this.refuseReducedAccuracy(place);
    return { lat, long, acc };
  }

  private async openLocationModal(): Promise<LocationCheckResult> {
    const system = this.info.platformName || 'iOS';
    this.logger.trace(`openLocationModal - Open location modal for ${system}`);
    const goesOn = await this.modals
      .openMessage<boolean>('locationServiceModal', {
        message: 'Location Services must be ON<br>for GPS Check In / Out',
        buttons: [
          { label: 'Close', value: true, secondary: true },
          { label: 'Turn ON', value: false },
        ],
      })
      .result.catch(() => null);
    if (goesOn) return { checkIn: true, createAlert: true, alertType: 'Denied GPS' };
    if (goesOn === false) {
      this.logger.trace(`Modal Try to open location settings for ${system}`);
      await this.device.openSettings().catch(() => undefined);
    }
    return { checkIn: false, createAlert: false };
  }

  /** Someone who allows only the area could be anywhere in it. */
  private async refuseReducedAccuracy(place: DevicePlace): Promise<void> {
    const accuracy = await this.device.grantedAccuracy(place).catch(() => null);
    if (accuracy === 'reduced') {
      this.logger.trace('Record function - Reduced location accuracy is authorized, throw alert');
      throw new NoFix('Denied GPS');
    }
    this.logger.trace(
      accuracy
        ? 'Record function - Full location accuracy is authorized, continue on'
        : 'Record function - Failed to check location accuracy, just let them continue',
    );
  }
}
