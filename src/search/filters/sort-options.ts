/**
 * Pairs the label of each sort order with the value that the query carries for it, in a read-only
 * list.
 */
export interface SortOption {
  readonly name: string;
  /** The value of the query key "order". */
  readonly value: string;
}

export const SORT_OPTIONS: readonly SortOption[] = [
  { name: 'Trending', value: '' },
  { name: 'Name: A to Z', value: 'name asc' },
  { name: 'Name: Z to A', value: 'name desc' },
  { name: 'Price: Low to High', value: 'price asc' },
  { name: 'Price: High to Low', value: 'price desc' },
];
