import { Injectable, inject } from '@angular/core';
import { answerWithin } from '../../shared/answer-within';
import { settings } from '../../shared/settings';
import { MapsApiLoader } from './maps-api-loader';

export interface Position {
  readonly lat: number;
  readonly lng: number;
}

/** A place that fits what was typed; the ranges say which parts of the description do. */
export interface PlacePrediction {
  readonly description: string;
  readonly place_id: string;
  readonly matched_substrings: readonly { readonly offset: number; readonly length: number }[];
}

/** Which places a search offers; without, all in the world. Kinds of place count only together with a country. */
export interface PlaceLimits {
  readonly country?: string;
  /** No shops and sights, in any country. */
  readonly onlyAddresses?: boolean;
  readonly types?: readonly string[];
}

/** The service was not asked, did not answer or refused to: that says nothing about the address. */
export class LookupFailure extends Error {
  override readonly name = 'LookupFailure';
}

const ANSWER_MS = 10_000;
const NO_ANSWER = 'The maps service did not answer.';
const NOTHING_FOUND = ['ZERO_RESULTS', 'NOT_FOUND', 'INVALID_REQUEST'];

/**
 * The lookups of Google Maps Platform. Each gets one answer: what was found, nothing, or a `LookupFailure`, which the
 * shopper may try again. The script is loaded with the first one.
 */
@Injectable({ providedIn: 'root' })
export class MapsService {
  private readonly loader = inject(MapsApiLoader);
  private geocoder?: google.maps.Geocoder;
  private places?: google.maps.places.AutocompleteService;
  /** Each search costs. Typed texts are keys, and some are members of every plain record. */
  private readonly known = new Map<string, readonly PlacePrediction[]>();

  /** Whether this installation has no maps, and the page brings none along either. */
  get isSwitchedOff(): boolean {
    return !settings.mapsScript && !window.google?.maps;
  }

  /** Waits for the script, which some pages bring along. */
  ready(): Promise<void> {
    return this.answer(this.load());
  }

  /** The place at an address or a position. */
  geocode(request: google.maps.GeocoderRequest): Promise<google.maps.GeocoderResult | undefined> {
    return this.answer(this.askGeocoder(request));
  }

  /** Places that fit what has been typed so far. */
  async predict(input: string, limits: PlaceLimits = {}): Promise<readonly PlacePrediction[]> {
    const key = JSON.stringify([input, limits]);
    const found = this.known.get(key) ?? (await this.answer(this.search(input, limits)));
    if (found.length) this.known.set(key, found);
    return found;
  }

  private async load(): Promise<void> {
    if (!window.google?.maps?.Geocoder) await this.loader.load();
  }

  private async askGeocoder(request: google.maps.GeocoderRequest): Promise<google.maps.GeocoderResult | undefined> {
    await this.load();
    this.geocoder ??= new google.maps.Geocoder();
    const geocoder = this.geocoder;
    return new Promise((resolve, reject) => {
      const asked = geocoder.geocode(request, (results, status) => {
        if (status === 'OK') resolve(results?.[0]);
        else if (NOTHING_FOUND.includes(status)) resolve(undefined);
        else reject(new LookupFailure(status));
      }) as Promise<unknown> | undefined;
      // The same refusal comes a second time.
      asked?.catch(() => undefined);
    });
  }

  private async search(
    input: string,
    { country, types, onlyAddresses }: PlaceLimits,
  ): Promise<readonly PlacePrediction[]> {
    await this.load();
    const { AutocompleteService, AutocompleteSuggestion } = google.maps.places;
    if (AutocompleteService) {
      this.places ??= new AutocompleteService();
      const limits = country
        ? { componentRestrictions: { country }, ...(types && { types: [...types] }) }
        : onlyAddresses && { types: ['geocode'] };
      const [predictions, status] = await this.askPlaces(this.places, { input, ...limits });
      if (status === 'OK' || NOTHING_FOUND.includes(status)) return predictions ?? [];
      if (!AutocompleteSuggestion) throw new LookupFailure(status);
    }
    // Customers who came after March 2025 are refused the older call.
    const limits = country
      ? { includedRegionCodes: [country], ...(types && { includedPrimaryTypes: [...types] }) }
      : onlyAddresses && { includedPrimaryTypes: ['geocode'] };
    const { suggestions } = await AutocompleteSuggestion.fetchAutocompleteSuggestions({ input, ...limits });
    return suggestions.flatMap(({ placePrediction }) => (placePrediction ? [asPrediction(placePrediction)] : []));
  }

  private askPlaces(places: google.maps.places.AutocompleteService, request: google.maps.places.AutocompletionRequest) {
    type Answer = [predictions: google.maps.places.AutocompletePrediction[] | null, status: string];
    return new Promise<Answer>((resolve) => {
      const asked = places.getPlacePredictions(request, (predictions, status) => resolve([predictions, status])) as
        Promise<unknown> | undefined;
      asked?.catch(() => undefined);
    });
  }

  private async answer<T>(lookup: Promise<T>): Promise<T> {
    try {
      return await answerWithin(ANSWER_MS, lookup, NO_ANSWER);
    } catch (failure) {
      if (failure instanceof LookupFailure) throw failure;
      throw new LookupFailure(NO_ANSWER, { cause: failure });
    }
  }
}

const asPrediction = ({ text, placeId }: google.maps.places.PlacePrediction): PlacePrediction => ({
  description: text.text,
  place_id: placeId,
  matched_substrings: text.matches.map(({ startOffset, endOffset }) => ({
    offset: startOffset,
    length: endOffset - startOffset,
  })),
});
