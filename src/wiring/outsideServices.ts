import { secondaryApi } from './settings';

// Given by angular.json in a build for the real service. Without them the stand-in server answers in their place.
declare const MAP_KEY: string | undefined;
declare const COUNTRY_BY_IP: string | undefined;
declare const MAP_TILES: string | undefined;
declare const MAP_TILES_KEY: string | undefined;
declare const ACCOUNTING_API: string | undefined;
declare const ACCOUNTING_SANDBOX: string | undefined;

export const mapKey = typeof MAP_KEY === 'string' ? MAP_KEY : '';
/** The map platform's search for places. */
export const placesApi = mapKey ? 'https://places.googleapis.com/v1' : `${secondaryApi}/Places`;
/** Pictures of the map with a marker, for printing. */
export const stillMaps = mapKey
  ? 'https://maps.googleapis.com/maps/api/staticmap'
  : `${secondaryApi}/maps/api/staticmap`;

/** The squares that a map is put together from, with places for `{z}`, `{x}`, `{y}` and `{key}`. */
export const mapTiles =
  typeof MAP_TILES === 'string' ? MAP_TILES : `${secondaryApi}/Tiles/{z}/{x}/{y}.svg?key={key}`;
export const mapTilesKey = typeof MAP_TILES_KEY === 'string' ? MAP_TILES_KEY : '';

/** Tells the country of whoever asks, as `country_code`. */
export const countryByIp = typeof COUNTRY_BY_IP === 'string' ? COUNTRY_BY_IP : `${secondaryApi}/country`;

const accountingStandIn = `${secondaryApi}/Accounting`;
/** The accounting package, and its copy for trying things out. */
export const accountingApi = typeof ACCOUNTING_API === 'string' ? ACCOUNTING_API : accountingStandIn;
export const accountingSandbox =
  typeof ACCOUNTING_SANDBOX === 'string' ? ACCOUNTING_SANDBOX : accountingStandIn;
