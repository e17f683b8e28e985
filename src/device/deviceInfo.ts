import { Injectable } from '@angular/core';
import { isIphone, isPhone } from './platform';

export type PlatformName = 'iOS' | 'Android' | 'Windows' | 'macOS' | 'Linux' | '';

@Injectable({ providedIn: 'root' })
export class DeviceInfo {
  /** The device's system, in a browser too. Empty when it doesn't say. */
  readonly platformName = isPhone() ? phoneSystem() : platformNameOf(navigator.userAgent);

  /** The version in the store; empty in a browser, which always runs the newest. */
  async appVersion(): Promise<string> {
    if (!isPhone()) return '';
    const { App } = await import('@capacitor/app');
    return (await App.getInfo()).version;
  }
}

/** An iPad's browser says that it is a Mac. */
function phoneSystem(): PlatformName {
  return isIphone() ? 'iOS' : 'Android';
}

/** The order matters: an iPhone's text also names the Mac, and some Windows phones name all of them. */
export function platformNameOf(userAgent: string): PlatformName {
  if (/Windows/.test(userAgent)) return 'Windows';
  if (/Android/.test(userAgent)) return 'Android';
  if (/iPhone|iPad|iPod/.test(userAgent)) return 'iOS';
  if (/Macintosh/.test(userAgent)) return 'macOS';
  if (/Linux|CrOS/.test(userAgent)) return 'Linux';
  return '';
}
