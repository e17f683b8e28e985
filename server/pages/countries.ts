/** The countries that the sign-up offers, by the two letters under which the time zones know them. */
const offered = {
  US: 'United States',
  CA: 'Canada',
  MX: 'Mexico',
  GB: 'United Kingdom',
  IE: 'Ireland',
  AU: 'Australia',
  NZ: 'New Zealand',
  ZA: 'South Africa',
  BB: 'Barbados',
  FR: 'France',
  ES: 'Spain',
  NL: 'Netherlands',
};

// Node knows them, while its types don't yet.
type WithTimeZones = Intl.Locale & { timeZones: string[] };
const zonesOf = (code: string) => (new Intl.Locale(`und-${code}`) as WithTimeZones).timeZones;

const codes = Object.keys(offered);
const zoneNames = [...new Set(codes.flatMap(zonesOf))].sort();

export const countries = Object.values(offered).map((name, at) => ({
  Country__id: String(at + 1),
  Country__name: name,
}));

export const timeZones = zoneNames.map((name, at) => ({
  TimeZone__id: String(at + 1),
  TimeZone__name: name,
}));

export const timeZonesOfCountries = codes.flatMap((code, at) =>
  zonesOf(code).map((zone) => ({
    TimeZone_to_Country__countryId: String(at + 1),
    TimeZone_to_Country__timeZoneId: String(zoneNames.indexOf(zone) + 1),
  })),
);
