import type { ListedStore } from '../../locations';

const milesOf = ({ distance_from_user: miles }: ListedStore): number =>
  miles === undefined ? Infinity : Number(miles);

/** The nearest first, then by name; those of which nobody knows the place come last. */
export const sortedStores = (stores: readonly ListedStore[]): ListedStore[] =>
  stores.toSorted((one, other) => {
    const [near, far] = [milesOf(one), milesOf(other)];
    if (near !== far) return near < far ? -1 : 1;
    return (one.name ?? '').toLowerCase().localeCompare((other.name ?? '').toLowerCase());
  });
