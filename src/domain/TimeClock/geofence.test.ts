/*
 * Places phones by metres north and east of one point and checks the distances to circles and
 * polygons around it. Fences pass through JSON and `readGeofence` first, except where the outline
 * length or the date line is tested on bare corners.
 */
import { distanceFromFence, getDistance, getDistAlongRoute, readGeofence } from './geofence';

/** One degree of latitude. */
const degree = (6_378_137 * Math.PI) / 180;
const place = { lat: 45.5, lng: -122.6 };
/**
 * Degrees of longitude shrink with the cosine of the latitude, so east needs the second division.
 */
const moved = ({ north = 0, east = 0 }) => ({
  lat: place.lat + north / degree,
  lng: place.lng + east / degree / Math.cos((place.lat * Math.PI) / 180),
});

const circle = { centerLat: place.lat, centerLng: place.lng, radius: 50 };
/** 200 m wide and high, and the same without its north-eastern quarter. */
const square = [
  { north: -100, east: -100 },
  { north: -100, east: 100 },
  { north: 100, east: 100 },
  { north: 100, east: -100 },
].map(moved);
/**
 * Runs south-west, south-east, then in through the centre to the north edge, which makes an L.
 */
const corner = [...square.slice(0, 2), ...[{ east: 100 }, {}, { north: 100 }].map(moved), square[3]];

// The circle reaches 50 + 12 = 62 m, hence 61.9 and 62.1. Beyond the corner, 30 m north and 40 m
// east give 50.
it.each([
  ['in the circle', circle, {}, 12, 0],
  ['just within reach of it', circle, { north: 61.9 }, 12, 0],
  ['outside, told from its centre', circle, { north: 62.1 }, 12, 62.1],
  ['with a radius stored as text', { ...circle, radius: '50' }, { north: 70 }, 12, 70],
  ['in the polygon, far from its outline', square, {}, 5, 0],
  ['north of it, but perhaps inside', square, { north: 109 }, 10, 0],
  ['north of it', square, { north: 130 }, 10, 30],
  ['beyond a corner, told from that', square, { north: 130, east: 140 }, 10, 50],
  ['in the corner that is left out', corner, { north: 30, east: 40 }, 10, 30],
  ['on the other arm of it', corner, { north: 60, east: -20 }, 10, 0],
  ['with its first corner twice', [square[0], ...square], { north: 130 }, 10, 30],
  [
    'with corners stored as texts',
    square.map(({ lat, lng }) => ({ lat: `${lat}`, lng: `${lng}` })),
    { east: 130 },
    10,
    30,
  ],
])('a phone %s', (_, stored, at, accuracy, expected) => {
  const fence = readGeofence(JSON.stringify(stored))!;
  expect(distanceFromFence({ ...moved(at), accuracy }, fence)).toBeCloseTo(expected, 1);
});

// The outline starts south-west and runs east first: 100 + 40 = 140, two sides make 400, and three
// and a half make 700.
it.each([
  ['south of it', { north: -130, east: 40 }, 140],
  ['beyond its third corner', { north: 130, east: 140 }, 400],
  ['west of it', { east: -130 }, 700],
])('the way around the polygon to a phone %s', (_, at, expected) =>
  expect(getDistAlongRoute(moved(at), square)).toBeCloseTo(expected, 0),
);

it('measures across the date line', () => {
  const fiji = [179.99, -179.99].flatMap((lng) => [-17, -17.02].map((lat) => ({ lat, lng })));
  // Swaps the last two, as the built order would cross itself.
  const fence = [fiji[0], fiji[1], fiji[3], fiji[2]];
  expect(distanceFromFence({ lat: -17.01, lng: -179.995, accuracy: 5 }, fence)).toBe(0);
  expect(distanceFromFence({ lat: -17.01, lng: -179.98, accuracy: 5 }, fence)).toBeCloseTo(
    getDistance({ lat: -17.01, lng: -179.98 }, { lat: -17.01, lng: -179.99 }),
    0,
  );
});

// A missing radius becomes NaN, which fails `radius >= 0`; a polygon needs three corners.
it.each([null, '', '{', '[]', '{"centerLat":45.5,"centerLng":-122.6}', '[{"lat":1,"lng":2},{"lat":1}]'])(
  'takes %j as no fence',
  (stored) => expect(readGeofence(stored)).toBeNull(),
);
