import type { Site } from '../../site.ts';
import type { Row } from '../../store/table.ts';
import { customer, customerBuilding } from '../../tables/customers/tables.ts';
import { brightside } from '../account/people.ts';
import { positionOf } from './positions.ts';

/** The areas around buildings in which people clock in, as the web site draws them. */
export function fences(site: Site) {
  const records = site.records(brightside);
  // Some were stored with a text for their radius.
  for (const [id, radius] of Object.entries({ 12: 80, 19: '60', 22: 75 })) {
    records.save(customer, id, { geofence: JSON.stringify(circle(records.get(customer, id), radius)) });
  }
  records.save(customerBuilding, '13', {
    geofence: JSON.stringify(block(records.get(customerBuilding, '13'))),
  });
}

function circle(place: Row | undefined, radius: number | string) {
  const { lat, lng } = positionOf(place?.['address'])!;
  return { centerLat: lat, centerLng: lng, radius };
}

/** The outline of a block, about 130 metres wide and high. */
function block(place: Row | undefined) {
  const { lat, lng } = positionOf(place?.['address'])!;
  const [north, east] = [0.0006, 0.0009];
  return [
    { lat: lat + north, lng: lng - east },
    { lat: lat + north, lng: lng + east },
    { lat: lat - north, lng: lng + east },
    { lat: lat - north, lng: lng - east },
  ];
}
