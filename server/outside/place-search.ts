/*
 * Answers address searches and typing suggestions from the fixed list PLACES. Text is cut into
 * words, and a place fits when its full address contains them all. The chosen place then becomes a
 * record whose id is its index in the list, which Geocoder can look up again. Some places carry a
 * trouble that Geocoder acts out at the first request for them; which ones have had their turn is
 * remembered for the whole module.
 */
import { distanceBetween } from '../stores/distance';
import { findPlace, PLACES, type Place } from '../stores/places';
import { Bounds } from './map-view';
import { coordinatesOf, LatLng, type LatLngLike } from './map-events';

const STATES: Readonly<Record<string, string>> = { NY: 'New York', MA: 'Massachusetts', UT: 'Utah' };
const LATE_MS = 4000;
/** Degrees from a house to the end of its street. */
const STREET = 0.0013;
const SUGGESTIONS = 5;

const component = (type: string, long: string, short = long) => ({
  long_name: long,
  short_name: short,
  types: [type, 'political'],
});

/**
 * "12 Main St" gives the number "12" and the route "Main St". The id is found by street address,
 * not by identity, because placeAt may hand over a copy. Coordinates are stored longitude first,
 * but LatLng takes latitude first. Parts with an empty name are left out, such as the apartment of
 * a house without one.
 */
const placeRecord = (place: Place) => {
  const [number = '', ...street] = place.street_address.split(' ');
  const [longitude, latitude] = place.location.coordinates;
  return {
    place_id: `place-${PLACES.findIndex(({ street_address }) => street_address === place.street_address)}`,
    formatted_address: `${place.full_address}, USA`,
    address_components: [
      component('subpremise', place.apt),
      component('street_number', number),
      component('route', street.join(' ')),
      component(place.isBorough ? 'sublocality_level_1' : 'locality', place.city),
      component('administrative_area_level_1', STATES[place.state] ?? place.state, place.state),
      component('country', 'United States', 'US'),
      component('postal_code', place.zipcode),
    ].filter(({ long_name }) => long_name),
    geometry: {
      location: new LatLng(latitude, longitude),
      viewport: new Bounds()
        .extend({ lat: latitude - STREET, lng: longitude - STREET })
        .extend({ lat: latitude + STREET, lng: longitude + STREET }),
    },
    types: ['street_address'],
  };
};

type PlaceRecord = ReturnType<typeof placeRecord>;

const wordsOf = (text: string): string[] =>
  text
    .toLowerCase()
    .split(/[\s,]+/)
    .filter(Boolean);

const placesLike = (text: string): Place[] => {
  const words = wordsOf(text);
  // Without this check an empty text would fit the whole list, since "every" is true for no words.
  // Words match inside others too: "12" also finds "112".
  return words.length === 0
    ? []
    : PLACES.filter((place) => words.every((word) => place.full_address.toLowerCase().includes(word)));
};

/** What was typed, by where it stands: each part once, as in "Harbor" that is both a street and a town. */
const matchesIn = (description: string, input: string) => {
  const text = description.toLowerCase();
  // The search for each word starts after the last match. In "1 Harbor St, Harbor", typing "harbor
  // harbor" gives the offsets 2 and 13. A word that stands only before that point gets no mark.
  let end = 0;
  return wordsOf(input).flatMap((word) => {
    const offset = text.indexOf(word, end);
    if (offset < 0) return [];
    end = offset + word.length;
    return [{ offset, length: word.length }];
  });
};

/** A town or a zip code is no house in it. */
const asNamed = (place: Place, text: string): Place => {
  const { city, state, zipcode } = place;
  const area = `${city}, ${state} ${zipcode}`;
  // Typed words must be whole words of the area to count as such: "Salem, MA" names the town,
  // "Sal" does not. Emptying the street and the apartment makes placeRecord drop those parts.
  const isArea = wordsOf(text).every((word) => wordsOf(`${area} US`).includes(word));
  return isArea ? { ...place, street_address: '', apt: '', full_address: area } : place;
};

/** The zip code decides where a street is looked for, even when it is the wrong one. */
const placeAt = (text: string): Place | undefined => {
  // The country goes first, so that a zip code before it stands at the end, where the pattern
  // below looks for it.
  const address = text.replace(/,? USA?$/, '');
  const place = placesLike(address)[0] ?? findPlace(address);
  const zipcode = /\b\d{5}$/.exec(address)?.[0];
  const elsewhere = PLACES.find((other) => other.zipcode === zipcode && other.city !== place?.city);
  if (!place) return undefined;
  // The place stays where it is if the typed zip code is its own, belongs to the same city or is
  // in no sample address.
  if (!elsewhere || place.zipcode === zipcode) return asNamed(place, address);
  // Otherwise the street and number stay, while city, state, zip code and location come from the
  // sample place with the typed zip code.
  const { city, state, location } = elsewhere;
  const full_address = `${place.street_address}, ${city}, ${state} ${zipcode}`;
  return { ...place, city, state, location, zipcode: elsewhere.zipcode, full_address };
};

interface GeocoderRequest {
  readonly address?: string;
  readonly placeId?: string;
  readonly location?: LatLngLike;
}

type GeocoderCallback = (results: PlaceRecord[], status: string) => void;

/**
 * Street addresses whose trouble has been acted out, shared by all Geocoder instances.
 */
const troubled = new Set<string>();

/** Finds the sample addresses by text, by id, and by a point near them. */
export class Geocoder {
  async geocode(request: GeocoderRequest, callback?: GeocoderCallback): Promise<{ results: PlaceRecord[] }> {
    const place = this.#find(request);
    const trouble = place?.trouble && !troubled.has(place.street_address) ? place.trouble : undefined;
    // Noted before any waiting, so a second request during the delay is answered normally.
    if (trouble) troubled.add(place!.street_address);
    // Neither the promise nor the callback ever answers; a caller needs its own time limit.
    if (trouble === 'silent') return new Promise(() => undefined);
    if (trouble === 'late') await new Promise((resolve) => setTimeout(resolve, LATE_MS));
    const results = place && trouble !== 'refused' ? [placeRecord(place)] : [];
    const status = trouble === 'refused' ? 'OVER_QUERY_LIMIT' : place ? 'OK' : 'ZERO_RESULTS';
    // The callback hears of failures too, and the promise still rejects afterwards, so a caller
    // with a callback must handle both.
    callback?.(results, status);
    if (status !== 'OK') throw Object.assign(new Error(status), { code: status });
    return { results };
  }

  /**
   * An id wins over an address, and an address over a point.
   */
  #find({ address, placeId, location }: GeocoderRequest): Place | undefined {
    if (placeId) return PLACES.find((_, index) => `place-${index}` === placeId);
    if (address) return placeAt(address);
    if (!location) return undefined;
    const [latitude, longitude] = coordinatesOf(location);
    const distance = (place: Place): number => distanceBetween([longitude, latitude], place.location.coordinates);
    // Sorting works in place, so it is done on a copy of the shared list. The nearest place is
    // returned however far away it is.
    return [...PLACES].sort((first, second) => distance(first) - distance(second))[0];
  }
}

interface PredictionRequest {
  readonly input: string;
  readonly componentRestrictions?: { readonly country?: string | readonly string[] };
}

/** Suggestions while somebody types. */
export class AutocompleteService {
  async getPlacePredictions(
    { input, componentRestrictions }: PredictionRequest,
    callback?: (predictions: unknown[] | null, status: string) => void,
  ): Promise<{ predictions: unknown[] }> {
    // All sample addresses lie in the United States.
    const isHere = [componentRestrictions?.country ?? 'us'].flat().some((country) => /^us$/i.test(country));
    const predictions = (isHere ? placesLike(input) : []).slice(0, SUGGESTIONS).map((place) => {
      const description = `${place.full_address}, USA`;
      return {
        description,
        place_id: placeRecord(place).place_id,
        matched_substrings: matchesIn(description, input),
      };
    });
    // With no suggestions the callback gets null, but the promise resolves to an empty list.
    if (predictions.length > 0) callback?.(predictions, 'OK');
    else callback?.(null, 'ZERO_RESULTS');
    return { predictions };
  }
}
