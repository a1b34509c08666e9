import type { MerchantRecord } from '../../core/configuration/global-config';
import type { Product, ProductOptionRecord, ProductRecord, StoreEntry } from '../../core/models/product';
import { sameId } from '../../core/models/same-id';
import type { Position } from '../../kit/maps/maps.service';
import { positionOf } from '../../kit/maps/position-of';
import { sameOptionAmong, withSameModifiers } from '../store-choice/option-at-store';

/** A store that has the wanted option, and how many miles away it is, if that is known. */
export interface StockedStore {
  readonly merchant: StoreEntry;
  readonly option: ProductOptionRecord;
  readonly distance: number | undefined;
}

const EARTH_RADIUS_KM = 6371;
const KM_PER_MILE = 1.609;
const MOST_SHOWN = 5;

const radians = (degrees: number): number => (degrees * Math.PI) / 180;

/** As the chain's stores count them. */
function milesBetween(from: Position, to: Position): number {
  const half = (one: number, other: number) => Math.sin(radians(other - one) / 2) ** 2;
  const a = half(from.lat, to.lat) + half(from.lng, to.lng) * Math.cos(radians(from.lat)) * Math.cos(radians(to.lat));
  return (2 * Math.atan2(Math.sqrt(a), Math.sqrt(1 - a)) * EARTH_RADIUS_KM) / KM_PER_MILE;
}

/** The other stores that have the product's current option, those next to the present store first. */
export function storesWithStock(
  product: Product,
  found: ProductRecord | undefined,
  here: MerchantRecord | undefined,
): StockedStore[] {
  const from = positionOf(here);
  const stores = (found?.merchants ?? []).flatMap((merchant): StockedStore[] => {
    const option = sameOptionAmong(product, merchant.product_options);
    if (!option || (option.quantity ?? 0) <= 0 || sameId(merchant.merchant_id, here?.id)) return [];
    const to = positionOf(merchant);
    return [{ merchant, option: withSameModifiers(option, product), distance: from && to && milesBetween(from, to) }];
  });
  const far = ({ distance }: StockedStore) => distance ?? Infinity;
  return stores.sort((one, other) => far(one) - far(other) || 0).slice(0, MOST_SHOWN);
}
