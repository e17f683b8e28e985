import { Capacitor } from '@capacitor/core';

/** True inside the phone app, false in any browser window, however small. */
export function isPhone(): boolean {
  return Capacitor.isNativePlatform();
}

/** True on an iPad too. */
export function isIphone(): boolean {
  return Capacitor.getPlatform() === 'ios';
}
