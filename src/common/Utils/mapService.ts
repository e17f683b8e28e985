/*
 * Turns an address into a link for the platform at hand and opens it outside the app. Without a
 * platform name nothing opens.
 */
import { inject, Injectable } from '@angular/core';
import { DeviceInfo, type PlatformName } from '@/device/deviceInfo';
import { openOutside } from '@/device/openOutside';
import { generalMapPage, windowsMapPage } from '@/wiring/mapPages';

export type MapAddress = Partial<Record<'street' | 'city' | 'state' | 'zip', string | null>>;

/** Opens an address in the device's map application, or on a map page. */
@Injectable({ providedIn: 'root' })
export class MapService {
  private readonly device = inject(DeviceInfo);

  renderMapAddress(address: MapAddress): void {
    const { platformName } = this.device;
    if (platformName) openOutside(mapLink(address, platformName));
  }
}

/**
 * Platforms without an entry here get the general map page.
 */
const maps: Partial<Record<PlatformName, string>> = {
  iOS: 'maps://?q=',
  Android: 'geo:0,0?q=',
  Windows: windowsMapPage,
};

/**
 * Parts are encoded one by one, before joining, so the separating plus signs stay bare. A missing
 * part still keeps its place: only Denver and CO give "+Denver+CO+".
 */
export function mapLink({ street, city, state, zip }: MapAddress, platform: PlatformName): string {
  const parts = [street, city, state, zip].map((part) => encodeURIComponent(part ?? ''));
  return (maps[platform] ?? generalMapPage) + parts.join('+');
}
