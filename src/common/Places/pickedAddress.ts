export interface AddressComponent {
  longText: string;
  types: readonly string[];
}

/** What the place doesn't have is empty, so that nothing of a former address stays in a form. */
export interface PickedAddress {
  /** Number and street. */
  address: string;
  city: string;
  state: string;
  zip: string;
}

/** A component counts as its first type only: a borough that is "sublocality" and "locality" is no city. */
export function addressOf(components: readonly AddressComponent[]): PickedAddress {
  const part = (type: string) => components.findLast(({ types }) => types[0] === type)?.longText ?? '';
  return {
    address: [part('street_number'), part('route')].filter(Boolean).join(' '),
    city: part('locality'),
    state: part('administrative_area_level_1'),
    zip: part('postal_code'),
  };
}
