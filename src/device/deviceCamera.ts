import { Injectable } from '@angular/core';
import { BrowserCamera } from './browser/deviceCamera';
import { PhoneCamera } from './phone/deviceCamera';
import { isPhone } from './platform';

export interface PhotoOptions {
  source: 'camera' | 'library';
  /** The photo is made smaller to fit into this size, its shape kept; it is never made larger. */
  width: number;
  height: number;
  /** 0 to 100. */
  quality: number;
}

@Injectable({
  providedIn: 'root',
  useFactory: () => (isPhone() ? new PhoneCamera() : new BrowserCamera()),
})
export abstract class DeviceCamera {
  /**
   * A JPEG as base64 text, without the "data:" in front, turned the right way up. Null when the user changed his
   * mind; fails when there is no camera or the app may not use it.
   */
  abstract takePhoto(options: PhotoOptions): Promise<string | null>;

  /**
   * Android may close the app while the camera is open, and hands the photo to its next start. It waits for the first
   * listener, in the form that `takePhoto` gives.
   */
  abstract onRestoredPhoto(
    size: Omit<PhotoOptions, 'source'>,
    callback: (photo: Promise<string>) => void,
  ): void;
}
