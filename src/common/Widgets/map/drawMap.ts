import {
  circle,
  divIcon,
  latLng,
  latLngBounds,
  map as createMap,
  marker,
  type Path,
  type PathOptions,
  polygon,
  popup,
  tileLayer,
} from 'leaflet/dist/leaflet-src.esm.js';
import { mapTiles, mapTilesKey } from '@/wiring/outsideServices';
import { icons } from '../icon/icons';
import { labelPosition, type MapArea, type MapContents, type MapPosition } from './mapContents';

// The only file that knows the map library. It is large, so `sv-map` fetches it when it is first shown.

export interface MapLook {
  /** A picture of the place, which can't be moved, zoomed or closed. */
  still: boolean;
}

const closestZoom = 19;
/** Of a place without anything around it. */
const usualZoom = 15;
const pinHeight = 37;

const accuracyLook: PathOptions = { stroke: false, fillColor: '#330099', fillOpacity: 0.4 };
const fenceLook: PathOptions = { color: 'red', weight: 2, fillColor: 'yellow', fillOpacity: 0.4 };

/** Gives a function that takes the map away again. */
export function drawMap(element: HTMLElement, contents: MapContents, { still }: MapLook): () => void {
  const { position, accuracy, fence } = contents;
  const map = createMap(element, {
    zoomControl: !still,
    dragging: !still,
    touchZoom: !still,
    scrollWheelZoom: !still,
    doubleClickZoom: !still,
    boxZoom: !still,
    keyboard: !still,
    // The frame of a screen slides, during which a fading map would stutter.
    fadeAnimation: false,
  });
  map.attributionControl.setPrefix(false);
  tileLayer(mapTiles, { maxZoom: closestZoom, key: mapTilesKey } as object).addTo(map);

  const inView = latLngBounds([position]);
  const radius = Math.trunc(accuracy ?? 0);
  if (radius) inView.extend(latLng(position).toBounds(2 * radius));
  if (fence) inView.extend(boundsOf(fence.area)).extend(labelPosition(fence.area));
  const fit = () => {
    if (!radius && !fence) return map.setView(position, usualZoom);
    // Labels lie wholly on the map, also with large text.
    const margin = 36 + 1.5 * parseFloat(getComputedStyle(element).fontSize);
    const paddingTopLeft: [number, number] = [margin, margin + pinHeight];
    return map.fitBounds(inView, { paddingTopLeft, paddingBottomRight: [margin, margin], animate: false });
  };
  // First, since a shape or a label can't be drawn on a map without a view.
  fit();
  // Nobody can drag what a smaller map hides back into view.
  if (still) map.on('resize', fit);

  if (fence) {
    shapeOf(fence.area, { ...fenceLook, interactive: false }).addTo(map);
    labelOf(fence.label, { still, above: 0 }).setLatLng(labelPosition(fence.area)).addTo(map);
  }
  if (radius) circle(position, { ...accuracyLook, radius, interactive: false }).addTo(map);
  const pin = marker(position, { icon: pinIcon(), interactive: !still, keyboard: !still }).addTo(map);
  const label = labelOf(contents.label, { still, above: pinHeight });
  if (still) label.setLatLng(position).addTo(map);
  else pin.bindPopup(label).openPopup();

  const sizes = new ResizeObserver(() => map.invalidateSize());
  sizes.observe(element);
  return () => {
    sizes.disconnect();
    map.remove();
  };
}

function boundsOf(area: MapArea) {
  return 'center' in area
    ? latLng(area.center).toBounds(2 * area.radius)
    : latLngBounds(area.corners as MapPosition[]);
}

function shapeOf(area: MapArea, look: PathOptions): Path {
  return 'center' in area
    ? circle(area.center, { ...look, radius: area.radius })
    : polygon(area.corners as MapPosition[], look);
}

function labelOf(lines: readonly string[], { still, above }: MapLook & { above: number }) {
  const content = document.createElement('div');
  for (const line of lines) {
    content.append(Object.assign(document.createElement('div'), { textContent: line }));
  }
  const stays = { autoClose: false, closeOnClick: false, closeOnEscapeKey: false };
  return popup({ ...stays, closeButton: !still, autoPan: false, offset: [0, 6 - above] }).setContent(content);
}

function pinIcon() {
  return divIcon({
    className: 'svMapPin',
    html: icons.location_on,
    iconSize: [40, 40],
    iconAnchor: [20, pinHeight],
  });
}
