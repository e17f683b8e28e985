import type { MapPosition } from '@/common/Widgets/map/mapContents';
import { mapKey, stillMaps } from '@/wiring/outsideServices';

/** The text is drawn 300 ms after it has been written. */
const drawingTime = 300;

export function stillMapUrl({ lat, lng }: MapPosition): string {
  const place = `${lat},${lng}`;
  const query = {
    center: place,
    zoom: 15,
    maptype: 'roadmap',
    size: '640x540',
    markers: `color:red%7C${place}`,
  };
  const fields = Object.entries({ ...query, key: mapKey }).map(([name, value]) => `${name}=${value}`);
  return `${stillMaps}?${fields.join('&')}`;
}

/** Prints a place with its name and address from a window of its own. */
export async function printMap(position: MapPosition, lines: readonly string[]): Promise<void> {
  const page = window.open('', '_blank');
  if (!page) return;
  const { document } = page;
  const picture = Object.assign(document.createElement('img'), { src: stillMapUrl(position), alt: '' });
  const text = document.createElement('p');
  text.style.cssText = 'font: 13px Arial, Helvetica, sans-serif; text-align: left; white-space: pre-line;';
  text.textContent = lines.join('\n');
  document.body.append(picture, document.createElement('br'), text);
  page.focus();
  // Without its picture, the address is still worth printing.
  await picture.decode().catch(() => undefined);
  await new Promise((resolve) => setTimeout(resolve, drawingTime));
  page.print();
  page.close();
}
