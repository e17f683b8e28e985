/** In degrees. */
export interface Position {
  lat: number;
  lng: number;
}

/** Where a phone is, within `accuracy` metres. */
export interface PositionWithAccuracy extends Position {
  accuracy: number;
}

export interface CircleFence {
  centerLat: number;
  centerLng: number;
  /** In metres. */
  radius: number;
}

/** The area around a building in which its people clock in: a circle, or the corners of a polygon. */
export type Geofence = CircleFence | Position[];

/** A stored fence, whose numbers may be texts. Null for one that nobody can make sense of. */
export function readGeofence(stored: string | null | undefined): Geofence | null {
  const fence = parse(stored);
  if (Array.isArray(fence)) {
    const corners = fence.map((corner) => ({ lat: toNumber(corner?.lat), lng: toNumber(corner?.lng) }));
    return corners.length > 2 && corners.every(isPosition) ? corners : null;
  }
  const [centerLat, centerLng, radius] = [fence?.centerLat, fence?.centerLng, fence?.radius].map(toNumber);
  const isCircle = isPosition({ lat: centerLat, lng: centerLng }) && radius >= 0;
  return isCircle ? { centerLat, centerLng, radius } : null;
}

/** 0 inside the fence; outside, the metres to a circle's centre or to a polygon's outline. */
export function distanceFromFence(place: PositionWithAccuracy, fence: Geofence): number {
  return Array.isArray(fence) ? checkPolygonFence(place, fence) : checkCircleFence(place, fence);
}

/** Inside when the phone may be, given its accuracy. */
export function checkCircleFence(place: PositionWithAccuracy, circle: CircleFence): number {
  const distance = getDistance(place, { lat: circle.centerLat, lng: circle.centerLng });
  return distance <= place.accuracy + circle.radius ? 0 : distance;
}

export function checkPolygonFence(place: PositionWithAccuracy, corners: readonly Position[]): number {
  // Seen from the phone, so that a fence across the date line stays in one piece.
  const outline = corners.map((corner) => toPlane(corner, place.lng));
  const point = toPlane(place, place.lng);
  const nearest = toPosition(closestPoint(point, outline), place.lng);
  const distance = getDistance(place, nearest);
  return distance <= place.accuracy || contains(outline, point) ? 0 : distance;
}

/** Metres along a polygon's outline, from its first corner to the point nearest to the position. */
export function getDistAlongRoute(place: Position, corners: readonly Position[]): number {
  const outline = corners.map((corner) => toPlane(corner, place.lng));
  const { edge, part } = closestPoint(toPlane(place, place.lng), outline);
  const lengths = corners.map((corner, at) => getDistance(corner, corners[(at + 1) % corners.length]));
  return lengths.slice(0, edge).reduce((sum, length) => sum + length, part * lengths[edge]);
}

/** Metres between two positions on a sphere. */
export function getDistance(a: Position, b: Position): number {
  const halfChord =
    Math.sin(rad(b.lat - a.lat) / 2) ** 2 +
    Math.cos(rad(a.lat)) * Math.cos(rad(b.lat)) * Math.sin(rad(b.lng - a.lng) / 2) ** 2;
  return earthRadius * 2 * Math.atan2(Math.sqrt(halfChord), Math.sqrt(1 - halfChord));
}

/** At the equator, in metres. */
const earthRadius = 6_378_137;
const rad = (degrees: number) => (degrees * Math.PI) / 180;
const degrees = (rad: number) => (rad * 180) / Math.PI;

type Loose = Partial<Record<'lat' | 'lng' | 'centerLat' | 'centerLng' | 'radius', unknown>> | null;

function parse(stored: string | null | undefined): Loose | Loose[] {
  try {
    return JSON.parse(stored || 'null') as Loose | Loose[];
  } catch {
    return null;
  }
}

const toNumber = (value: unknown) => (value == null || value === '' ? NaN : Number(value));
const isPosition = ({ lat, lng }: Position) => Math.abs(lat) <= 90 && Math.abs(lng) <= 180;

/** In the plane of the Mercator projection. */
interface Point {
  x: number;
  y: number;
}

function toPlane({ lat, lng }: Position, middle: number): Point {
  const east = ((lng - middle + 540) % 360) - 180;
  return { x: rad(east), y: Math.asinh(Math.tan(rad(lat))) };
}

function toPosition({ x, y }: Point, middle: number): Position {
  return { lat: degrees(Math.atan(Math.sinh(y))), lng: degrees(x) + middle };
}

type Edge = [from: Point, to: Point];
const edgesOf = (outline: Point[]) =>
  outline.map((from, at): Edge => [from, outline[(at + 1) % outline.length]]);

/** A point of the outline: on which edge, and how far along it from 0 to 1. */
interface OutlinePoint extends Point {
  edge: number;
  part: number;
}

function closestPoint(point: Point, outline: Point[]): OutlinePoint {
  const distanceTo = ({ x, y }: Point) => Math.hypot(x - point.x, y - point.y);
  return edgesOf(outline)
    .map((ends, edge) => ({ edge, ...closestOnEdge(point, ends) }))
    .reduce((best, next) => (distanceTo(next) < distanceTo(best) ? next : best));
}

function closestOnEdge(point: Point, [from, to]: Edge): Omit<OutlinePoint, 'edge'> {
  const [width, height] = [to.x - from.x, to.y - from.y];
  const squaredLength = width ** 2 + height ** 2;
  // Some outlines name a corner twice.
  if (!squaredLength) return { ...from, part: 0 };
  const along = ((point.x - from.x) * width + (point.y - from.y) * height) / squaredLength;
  const part = Math.min(1, Math.max(0, along));
  return { x: from.x + part * width, y: from.y + part * height, part };
}

/** A line from the point eastwards leaves the polygon once more than it enters it. */
function contains(outline: Point[], { x, y }: Point): boolean {
  const crossed = edgesOf(outline).filter(
    ([from, to]) =>
      from.y > y !== to.y > y && x < from.x + ((y - from.y) / (to.y - from.y)) * (to.x - from.x),
  );
  return crossed.length % 2 === 1;
}
