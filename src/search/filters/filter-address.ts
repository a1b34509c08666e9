import { PageAddress } from '../../shared/page-address';
import type { PriceBound, SearchFilterValue } from '../../core/rest/answers/catalogue-answers';
import { firstEntry } from './filter-records';

/** Links of a product's details name its brand under the second key; both mean the same list. */
const BRANDS = 'brands';
const BRAND = 'brand';

function gatherBrands(address: PageAddress): void {
  for (const brand of address.getAll(BRAND)) address.add(BRANDS, brand);
  address.remove(BRAND);
}

/** Takes one chosen value out of the address. The others of its key stay, in lower case. */
export function filterUrlForExitingItem(value: SearchFilterValue, address: PageAddress): void {
  const [key, text] = firstEntry(value);
  const chosen = address.getAll(key).map((other) => other.toLowerCase());
  address.remove(key);
  if (chosen.length === 1) return;
  const place = chosen.indexOf(text.toLowerCase());
  chosen.filter((_, index) => index !== place).forEach((other) => address.add(key, other));
}

/** The page's address with the choice added, or taken out when it is part of the query already. */
export function getFilterUrl(value: SearchFilterValue): string {
  const address = new PageAddress();
  const [key, text] = firstEntry(value);
  if (key === BRANDS) gatherBrands(address);
  if (value.active) filterUrlForExitingItem(value, address);
  else if (key === 'list_name') address.set(key, text);
  else address.add(key, text);
  return address.dropPaging().toString();
}

/** The page's address with a price range. A bound that is 0 or empty is none. */
export function priceRangeUrl(bounds: readonly (readonly [bound: PriceBound, amount: number | null])[]): string {
  const address = new PageAddress();
  for (const [{ key }, amount] of bounds) {
    if (amount) address.set(key, amount);
    else address.remove(key);
  }
  return address.dropPaging().toString();
}
