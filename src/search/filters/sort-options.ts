export interface SortOption {
  readonly name: string;
  /** The value of the query key "order". */
  readonly value: string;
  /** The page's address in this order; empty until a sort drop-down has been made. */
  url: string;
}

export const SORT_OPTIONS: readonly SortOption[] = [
  { name: 'Trending', value: '', url: '' },
  { name: 'Name: A to Z', value: 'name asc', url: '' },
  { name: 'Name: Z to A', value: 'name desc', url: '' },
  { name: 'Price: Low to High', value: 'price asc', url: '' },
  { name: 'Price: High to Low', value: 'price desc', url: '' },
];
