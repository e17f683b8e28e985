/** In degrees. */
export interface MapPosition {
  lat: number;
  lng: number;
}

/** A circle, or the corners of a polygon. Radii are in metres. */
export type MapArea = { center: MapPosition; radius: number } | { corners: readonly MapPosition[] };

/** What a map shows: a marked place, and the fence that it is compared with. Labels are lines of plain text. */
export interface MapContents {
  position: MapPosition;
  label: readonly string[];
  /** How far the place may be off. */
  accuracy?: number;
  fence?: { area: MapArea; label: readonly string[] };
}

/** The middle of a circle, or of a polygon's northern edge. */
export function labelPosition(area: MapArea): MapPosition {
  if ('center' in area) return area.center;
  const [lats, lngs] = [area.corners.map(({ lat }) => lat), area.corners.map(({ lng }) => lng)];
  return { lat: Math.max(...lats), lng: (Math.min(...lngs) + Math.max(...lngs)) / 2 };
}
