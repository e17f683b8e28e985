import { HttpBackend, HttpClient } from '@angular/common/http';
import { inject, Injectable } from '@angular/core';
import { map, type Observable } from 'rxjs';
import { mapKey, placesApi } from '@/wiring/outsideServices';
import { type AddressComponent, addressOf, type PickedAddress } from './pickedAddress';

export interface PlaceSuggestion {
  id: string;
  /** The street, or the name of a business. */
  title: string;
  /** Where that is. */
  area: string;
}

interface Prediction {
  placeId: string;
  structuredFormat: { mainText: { text: string }; secondaryText?: { text: string } };
}

const timeout = 8_000;

/** All that the app knows of the map platform's search for places. */
@Injectable({ providedIn: 'root' })
export class Places {
  /** Past the app's request steps: a stranger's host gets no token, and what it says is neither kept nor queued. */
  private readonly http = new HttpClient(inject(HttpBackend));

  suggest(input: string): Observable<PlaceSuggestion[]> {
    return this.http
      .post<{ suggestions?: { placePrediction: Prediction }[] }>(
        `${placesApi}/places:autocomplete`,
        { input },
        { params: { key: mapKey }, timeout },
      )
      .pipe(map(({ suggestions = [] }) => suggestions.map((found) => suggestionOf(found.placePrediction))));
  }

  /** Where an address lies. */
  find(textQuery: string): Observable<{ lat: number; lng: number } | undefined> {
    return this.http
      .post<{ places?: { location: { latitude: number; longitude: number } }[] }>(
        `${placesApi}/places:searchText`,
        { textQuery, pageSize: 1 },
        { params: { fields: 'places.location', key: mapKey }, timeout },
      )
      .pipe(map(({ places = [] }) => places[0] && toPosition(places[0].location)));
  }

  addressOf({ id }: PlaceSuggestion): Observable<PickedAddress> {
    return this.http
      .get<{ addressComponents: AddressComponent[] }>(`${placesApi}/places/${encodeURIComponent(id)}`, {
        params: { fields: 'addressComponents', key: mapKey },
        timeout,
      })
      .pipe(map((place) => addressOf(place.addressComponents)));
  }
}

const toPosition = ({ latitude: lat, longitude: lng }: { latitude: number; longitude: number }) => ({
  lat,
  lng,
});

function suggestionOf({
  placeId,
  structuredFormat: { mainText, secondaryText },
}: Prediction): PlaceSuggestion {
  return { id: placeId, title: mainText.text, area: secondaryText?.text ?? '' };
}
