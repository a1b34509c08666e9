/*
 * Replaces the geocoding and place suggestions of Google Maps in tests with a fixed list of
 * address lines. Both calls filter the same lines, parse each hit into a place and answer through
 * their callback before they return. The place id made from a line is what leads from a suggestion
 * back to its address.
 */
import { vi } from 'vitest';

const part = (type: string, long_name: string, short_name = long_name) => ({ types: [type], long_name, short_name });

/** A place as the maps service gives it, from its line: "27 Quay Row #4C, Ellery, NY 10987", or a town alone: "Ellery, NY". */
export function samplePlace(line: string): google.maps.GeocoderResult {
  // For "27 Quay Row #4C, Ellery, NY 10987" this gives 27, Quay Row, 4C, Ellery, NY and 10987. A
  // town alone leaves the other texts empty, and the filter below drops their parts.
  const [, number = '', street = '', unit = '', city = '', state = '', zipcode = ''] =
    /^(?:(?:(\d+) )?([^,#]*?)(?: #(\w+))?, )?([^,]+), (\w+)(?: (\d+))?$/.exec(line) ?? [];
  return {
    place_id: `place ${line}`,
    formatted_address: `${line}, USA`,
    types: ['street_address'],
    geometry: { location: { lat: () => 41.04, lng: () => -73.87 } },
    address_components: [
      part('street_number', number),
      part('route', street),
      part('subpremise', unit),
      part('locality', city),
      part('administrative_area_level_1', state, state),
      part('postal_code', zipcode),
      part('country', 'United States', 'US'),
    ].filter(({ long_name }) => long_name),
  } as unknown as google.maps.GeocoderResult;
}

const startsLike = (line: string, text: string) => line.toLowerCase().startsWith(text.toLowerCase());

type GeocoderCallback = (results: google.maps.GeocoderResult[] | null, status: string) => void;
type PredictionCallback = (predictions: object[] | null, status: string) => void;

/**
 * For tests: a maps service that knows these addresses and notes what it is asked. A test that wants trouble mocks an
 * answer: `geocode.mockImplementationOnce(() => undefined)` never comes.
 */
export function sampleMaps(...lines: string[]) {
  const found = (fits: (line: string) => boolean) => lines.filter(fits).map(samplePlace);
  const geocode = vi.fn(({ address, placeId }: google.maps.GeocoderRequest, done: GeocoderCallback) => {
    // A place id wins over an address, and a request with neither finds every line. The unit is
    // cut out first, so "27 Quay Row, Ellery" finds 27 Quay Row #4C.
    const places = found((line) =>
      placeId ? placeId === `place ${line}` : !address || startsLike(line.replace(/ #\w+/, ''), address.split(',')[0]!),
    );
    done(places, places.length ? 'OK' : 'ZERO_RESULTS');
  });
  const predict = vi.fn(({ input }: google.maps.places.AutocompletionRequest, done: PredictionCallback) => {
    const predictions = found((line) => startsLike(line, input)).map((place) => ({
      description: place.formatted_address,
      place_id: place.place_id,
      matched_substrings: [{ offset: 0, length: input.length }],
    }));
    // Nothing found is null here, while the geocoder above gives an empty list.
    done(predictions.length ? predictions : null, predictions.length ? 'OK' : 'ZERO_RESULTS');
  });
  const maps = {
    Geocoder: class {
      geocode = geocode;
    },
    places: {
      AutocompleteService: class {
        getPlacePredictions = predict;
      },
    },
  };
  Object.assign(window, { google: { maps } });
  return { geocode, predict };
}
