/*
 * Finds the phone's position and tells how exact a position the user allows. `getPlace` turns the
 * plugin's error codes into a `PositionError`, while the other methods let unexpected errors
 * through as they are. The granted accuracy comes from the permissions on Android; an iPhone is
 * asked through the app's own plugin, with the width of a place already found as the fallback.
 */
import { registerPlugin } from '@capacitor/core';
import type { DevicePlace, DevicePosition, GrantedAccuracy, PlaceOptions } from '../devicePosition';
import { PositionError, type PositionFailure } from '../positionError';
import { isIphone } from '../platform';

/** From the plugin `capacitor-native-settings`. */
const NativeSettings = registerPlugin<{
  open(options: { optionAndroid: string; optionIOS: string }): Promise<{ status: boolean }>;
}>('NativeSettings');

/** From the app's own project for iOS. */
const LocationAccuracy = registerPlugin<{ granted(): Promise<{ accuracy: GrantedAccuracy }> }>(
  'LocationAccuracy',
);

/** In metres. Where the user allows only the area, an iPhone names a place that is kilometres wide. */
const widthOfAnArea = 1000;

const switchedOff = 'OS-PLUG-GLOC-0007';

/** Any other code means that no position was found. */
const failures: Record<string, PositionFailure> = {
  'OS-PLUG-GLOC-0003': 'denied',
  'OS-PLUG-GLOC-0008': 'denied',
  'OS-PLUG-GLOC-0010': 'timeout',
};

export class PhonePosition implements DevicePosition {
  /**
   * A test can pass its own answer in place of the native plugin.
   */
  constructor(private readonly iphone = LocationAccuracy) {}

  async getPlace(options: PlaceOptions): Promise<DevicePlace> {
    const { Geolocation } = await import('@capacitor/geolocation');
    try {
      // The options come last, so a caller can override the high accuracy.
      const { coords } = await Geolocation.getCurrentPosition({ enableHighAccuracy: true, ...options });
      return { latitude: coords.latitude, longitude: coords.longitude, accuracy: coords.accuracy };
    } catch (error) {
      throw new PositionError(failures[codeOf(error)] ?? 'unavailable');
    }
  }

  async isSwitchedOn(): Promise<boolean> {
    const { Geolocation } = await import('@capacitor/geolocation');
    try {
      // The permissions themselves don't matter here: the call rejects with its own code when
      // location is switched off for the whole phone.
      await Geolocation.checkPermissions();
      return true;
    } catch (error) {
      if (codeOf(error) === switchedOff) return false;
      throw error;
    }
  }

  async grantedAccuracy(place: DevicePlace): Promise<GrantedAccuracy> {
    if (isIphone()) return this.accuracyOnIphone(place);
    const { Geolocation } = await import('@capacitor/geolocation');
    const { location, coarseLocation } = await Geolocation.checkPermissions();
    // Only the approximate permission alone gives "reduced". With neither granted the answer is
    // "full", so it doesn't tell whether a position may be read at all.
    return location !== 'granted' && coarseLocation === 'granted' ? 'reduced' : 'full';
  }

  private async accuracyOnIphone(place: DevicePlace): Promise<GrantedAccuracy> {
    try {
      return (await this.iphone.granted()).accuracy;
    } catch (error) {
      // With no answer from the phone, a place 3300 m wide counts as "reduced". One of 65 m proves
      // nothing, so the error goes on.
      if (place.accuracy >= widthOfAnArea) return 'reduced';
      throw error;
    }
  }

  async openSettings(): Promise<void> {
    await NativeSettings.open({ optionAndroid: 'location', optionIOS: 'app' });
  }
}

function codeOf(error: unknown): string {
  return (error as { code?: string }).code ?? '';
}
