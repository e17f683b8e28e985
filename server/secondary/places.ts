/*
 * Answers address searches from a short fixed list. An autocomplete request gives predictions
 * whose id is the place's index in that list, and the details request turns this id back into
 * address parts. Text search takes its coordinates from `positionOf` instead, and no request here
 * leaves state behind for the next.
 */
import type { FastifyInstance } from 'fastify';
import { positionOf } from '../demo/customers/positions.ts';
import { Refusal } from '../refusal.ts';

const types = ['street_number', 'route', 'locality', 'administrative_area_level_1', 'postal_code'];

/** In the order of `types`; some lack a part, as real places do. */
const places = [
  ['100', 'Main Street', 'Springfield', 'Illinois', '62701'],
  ['1200', 'Main Street', 'Kansas City', 'Missouri', '64105'],
  ['', 'Main Street', 'Boise', 'Idaho', ''],
  ['42', 'Maple Avenue', 'Portland', 'Oregon', '97205'],
  ['1500', 'Market Street', 'Philadelphia', 'Pennsylvania', '19102'],
  ['18', 'Harbor Road', 'Annapolis', 'Maryland', '21403'],
  ['730', 'Oak Street', 'Denver', 'Colorado', '80215'],
  ['2200', 'Park Avenue', 'Minneapolis', 'Minnesota', '55404'],
  ['55', 'King Street West', 'Toronto', 'Ontario', 'M5K 1A1'],
];

/** In the place of the map platform's search, and of the service that tells a caller's country. */
export function placesRoutes(app: FastifyInstance) {
  // A doubled colon is a plain one to the router.
  app.post('/secondary/Places/places::autocomplete', (request) => {
    const typed = wordsOf((request.body as { input: string }).input);
    // Each typed word has to begin some word of the place, in whatever order: "main spr" fits only
    // Springfield. Without typed words `every` is true, so the first five places come back.
    const suggestions = places.flatMap((place, index) => {
      const words = wordsOf(place.join(' '));
      const fits = typed.every((start) => words.some((word) => word.startsWith(start)));
      return fits ? [{ placePrediction: predictionOf(place, index) }] : [];
    });
    return { suggestions: suggestions.slice(0, 5) };
  });

  app.get<{ Params: { id: string } }>('/secondary/Places/places/:id', (request) => {
    const place = places[Number(request.params.id)];
    if (!place) throw new Refusal(404, 'There is no such place');
    // Pairs by position, so this has to come before the empty parts are dropped. Boise keeps its
    // street, city and state, each still with its own type.
    const components = place.map((longText, index) => ({ longText, types: [types[index]] }));
    return { addressComponents: components.filter(({ longText }) => longText) };
  });

  app.post('/secondary/Places/places::searchText', (request) => {
    const position = positionOf((request.body as { textQuery: string }).textQuery);
    return position ? { places: [{ location: { latitude: position.lat, longitude: position.lng } }] } : {};
  });

  app.get('/secondary/country', () => ({ country_code: 'US' }));
}

/**
 * Without a number the leading space is trimmed, so Boise shows "Main Street".
 */
function predictionOf([number, street, city, state]: string[], index: number) {
  return {
    placeId: String(index),
    structuredFormat: {
      mainText: { text: `${number} ${street}`.trim() },
      secondaryText: { text: `${city}, ${state}` },
    },
  };
}

function wordsOf(text: string): string[] {
  return text.toLowerCase().match(/\w+/g) ?? [];
}
