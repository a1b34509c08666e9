import type { Identifier, ProductRecord } from '../../core/models/product-record';
import type { Position } from '../../kit/maps/maps.service';
import { positionOf } from '../../kit/maps/position-of';
import { StoreHours } from '../hours/store-hours';
import type { StoreRecord } from './store-record';

/** A product that a store has; an integrated one is sold online. */
export type OfferedProduct = ProductRecord & { readonly integrated?: boolean };

/** A store as lists, maps and cards of the store pickers hold it. */
export interface ListedStore extends StoreRecord {
  /** Empty where nobody knows the place. */
  readonly positionLatLng: Position | Record<string, never>;
  /** The same as latitude and longitude. */
  readonly position: readonly number[];
  /** Address and name in lower case. */
  readonly text_search_field: string;
  readonly store_hours: StoreHours;
  /** What it has of the products that were searched. */
  readonly available_products?: readonly OfferedProduct[];
  /** Another one wherever the store's list of products is another. Lists track stores by their `id`. */
  readonly track_by_value: Identifier;
  /** In miles. */
  readonly distance_from_user?: string | number;
  /** The shopper buys from it. */
  readonly isCurrent?: boolean;
}

/** The store with what follows from its record. What is there already stays. */
export function listedStore(store: StoreRecord, available_products?: readonly OfferedProduct[]): ListedStore {
  const known = store as Partial<ListedStore>;
  const place = positionOf(store);
  const { street_address, city, state, zipcode, country_code } = store.address ?? {};
  const address = [street_address, city, state, zipcode, country_code].filter(Boolean).join(' ');
  return {
    ...store,
    positionLatLng: known.positionLatLng ?? place ?? {},
    position: known.position ?? (place ? [place.lat, place.lng] : []),
    text_search_field: known.text_search_field ?? `${address}${store.name ?? ''}`.toLowerCase(),
    store_hours: known.store_hours ?? new StoreHours(store),
    ...(available_products && { available_products }),
    track_by_value: available_products ? [store.id, ...available_products.map(({ id }) => id)].join('') : store.id,
  };
}

/** Where the store lies on a map, if anybody knows. */
export const placeOf = ({ positionLatLng }: ListedStore): Position | undefined => positionOf(positionLatLng);
