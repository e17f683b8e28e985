/*
 * Picks the time zones of a country by way of rows that link zones to countries. Without zones,
 * links or a country the list is empty.
 */
import { Pipe, type PipeTransform } from '@angular/core';

type Id = string | number;

export interface TimeZoneRow {
  TimeZone__id: Id;
  TimeZone__name: string;
}

export interface TimeZoneToCountryRow {
  TimeZone_to_Country__countryId: Id;
  TimeZone_to_Country__timeZoneId: Id;
}

/** The time zones of one country, in the order of the rows. Ids must be of one type. */
export function countryTimezones<T extends TimeZoneRow>(
  zones: readonly T[] | null | undefined,
  links: readonly TimeZoneToCountryRow[] | null | undefined,
  countryId: Id | null | undefined,
): T[] {
  if (!zones || !links || !countryId) return [];
  const ofCountry = links.filter((link) => link.TimeZone_to_Country__countryId === countryId);
  // The ids only decide which zones stay, so a zone linked twice is still listed once. A set
  // compares without converting: 5 doesn't find "5".
  const ids = new Set(ofCountry.map((link) => link.TimeZone_to_Country__timeZoneId));
  return zones.filter((zone) => ids.has(zone.TimeZone__id));
}

@Pipe({ name: 'svTimezoneFilter' })
export class TimezoneFilter implements PipeTransform {
  readonly transform = countryTimezones;
}
