import { metresBetween, milesText } from '../../kit/maps/distance';
import type { Position } from '../../kit/maps/maps.service';
import { type ListedStore, placeOf } from '../store/listed-store';

const milesOf = ({ distance_from_user: miles }: ListedStore): number => Number(miles ?? Infinity);

/** Each store with its way from there. Nobody knows how far it is to a store without a place. */
const measuredFrom = (place: Position, store: ListedStore): ListedStore => {
  const there = placeOf(store);
  const metres = there && metresBetween(place, there);
  return { ...store, distance_from_user: metres == null ? undefined : milesText(metres) };
};

/** The nearest first, once somebody has said from where; those of which nobody knows the place come last. */
export function measuredStores(stores: readonly ListedStore[], place: Position | undefined): readonly ListedStore[] {
  if (!place) return stores;
  const measured = stores.map((store) => measuredFrom(place, store));
  return measured.sort((one, other) => {
    const [near, far] = [milesOf(one), milesOf(other)];
    return near === far ? 0 : near - far;
  });
}
