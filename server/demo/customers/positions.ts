export const streets = [
  'Alder St',
  'Birch Ave',
  'Cedar Rd',
  'Division St',
  'Everett St',
  'Flanders Ave',
  'Glisan St',
];

export interface Position {
  lat: number;
  lng: number;
}

/** 100 Alder St. From there the streets run west, one block north of the other. */
const corner = { lat: 45.5231, lng: -122.6765 };
const block = 0.0012;

/** Where a demo address lies; nothing for one that the company never heard of. */
export function positionOf(address: unknown): Position | undefined {
  const [, number, street] = /^(\d+) (\w+ \w+)/.exec(String(address).trim()) ?? [];
  const north = streets.indexOf(street);
  if (north < 0) return undefined;
  return { lat: corner.lat + north * block, lng: corner.lng - (Number(number) - 100) * 0.00001 };
}
