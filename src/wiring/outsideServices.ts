import { secondaryApi } from './settings';

// Given by angular.json in a build for the real service. Without them the stand-in server answers in their place.
declare const MAP_KEY: string | undefined;
declare const COUNTRY_BY_IP: string | undefined;

export const mapKey = typeof MAP_KEY === 'string' ? MAP_KEY : '';
/** The map platform's search for places. */
export const placesApi = mapKey ? 'https://places.googleapis.com/v1' : `${secondaryApi}/Places`;

/** Tells the country of whoever asks, as `country_code`. */
export const countryByIp = typeof COUNTRY_BY_IP === 'string' ? COUNTRY_BY_IP : `${secondaryApi}/country`;
