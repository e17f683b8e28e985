import { registerPlugin } from '@capacitor/core';
import type { DevicePlace, DevicePosition, PlaceOptions } from '../devicePosition';
import { PositionError, type PositionFailure } from '../positionError';
import { isIphone } from '../platform';

/** From the plugin `capacitor-native-settings`. */
const NativeSettings = registerPlugin<{
  open(options: { optionAndroid: string; optionIOS: string }): Promise<{ status: boolean }>;
}>('NativeSettings');

const switchedOff = 'OS-PLUG-GLOC-0007';

/** Any other code means that no position was found. */
const failures: Record<string, PositionFailure> = {
  'OS-PLUG-GLOC-0003': 'denied',
  'OS-PLUG-GLOC-0008': 'denied',
  'OS-PLUG-GLOC-0010': 'timeout',
};

export class PhonePosition implements DevicePosition {
  async getPlace(options: PlaceOptions): Promise<DevicePlace> {
    const { Geolocation } = await import('@capacitor/geolocation');
    try {
      const { coords } = await Geolocation.getCurrentPosition({ enableHighAccuracy: true, ...options });
      return { latitude: coords.latitude, longitude: coords.longitude, accuracy: coords.accuracy };
    } catch (error) {
      throw new PositionError(failures[codeOf(error)] ?? 'unavailable');
    }
  }

  async isSwitchedOn(): Promise<boolean> {
    const { Geolocation } = await import('@capacitor/geolocation');
    try {
      await Geolocation.checkPermissions();
      return true;
    } catch (error) {
      if (codeOf(error) === switchedOff) return false;
      throw error;
    }
  }

  async grantedAccuracy(): Promise<'full' | 'reduced'> {
    if (isIphone()) throw new Error('An iPhone does not say how exact a place the user allows');
    const { Geolocation } = await import('@capacitor/geolocation');
    const { location, coarseLocation } = await Geolocation.checkPermissions();
    return location !== 'granted' && coarseLocation === 'granted' ? 'reduced' : 'full';
  }

  async openSettings(): Promise<void> {
    await NativeSettings.open({ optionAndroid: 'location', optionIOS: 'app' });
  }
}

function codeOf(error: unknown): string {
  return (error as { code?: string }).code ?? '';
}
