import type { Site } from '../../site.ts';
import { customer, customerBuilding } from '../../tables/customers/tables.ts';
import { brightside } from '../account/people.ts';

/** In the middle of each fence, in degrees. */
const harborDental = { lat: 45.5231, lng: -122.6765 };
const laboratory = { lat: 45.5252, lng: -122.6718 };
const weeklyOffice = { lat: 45.5197, lng: -122.6811 };
export const entrance = { lat: 45.5304, lng: -122.6835 };

/** The areas in which people clock in, drawn on the web site: circles, and the outline of a block. */
export function fences(site: Site) {
  const records = site.records(brightside);
  const circle = ({ lat, lng }: typeof harborDental, radius: number | string) =>
    JSON.stringify({ centerLat: lat, centerLng: lng, radius });
  records.save(customer, '12', { geofence: circle(harborDental, 80) });
  // Some were stored with texts for numbers.
  records.save(customer, '19', { geofence: circle(weeklyOffice, '60') });
  records.save(customer, '22', { geofence: circle(entrance, 75) });

  const { lat, lng } = laboratory;
  const corners = [
    [-1, -1],
    [-1, 1],
    [1, 1],
    [1, -1],
  ].map(([north, east]) => ({ lat: lat + north * 0.0006, lng: lng + east * 0.0009 }));
  records.save(customerBuilding, '13', { geofence: JSON.stringify(corners) });
}
