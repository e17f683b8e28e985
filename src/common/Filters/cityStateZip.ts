import { Pipe, type PipeTransform } from '@angular/core';

type Part = string | null | undefined;

/** One address line. A city alone keeps its comma. */
export function cityStateZip(city: Part, state: Part, zip: Part): string {
  return `${city ? `${city}, ` : ''}${state ? `${state} ` : ''}${zip ?? ''}`.trim();
}

@Pipe({ name: 'svCityStateZip' })
export class CityStateZip implements PipeTransform {
  readonly transform = cityStateZip;
}
