import type { Identifier } from '../../core/models/product-record';
import { sameId } from '../../core/models/same-id';
import type { PreferredMerchants } from '../../core/rest/answers';
import type { MerchantRecord } from '../../shared/global-config';
import { OFFER_TYPES, type OfferType } from '../../shared/offer-types';
import { offerTypesOf } from '../store/offer-types';
import type { StoreRecord } from '../store/store-record';

/** One store of the chain, with the ways in which it hands goods over. */
export interface Branch extends StoreRecord {
  readonly offer_types: readonly OfferType[];
}

export const configuredBranches = (merchants: readonly (MerchantRecord | undefined)[]): Branch[] =>
  merchants.flatMap((merchant) =>
    merchant ? { ...merchant, offer_types: offerTypesOf(merchant as StoreRecord) } : [],
  );

/** The branches near an address, each with what it offers there. */
export const answeredBranches = ({ merchants }: PreferredMerchants): Branch[] =>
  merchants.map(({ merchant, offer_types }) => ({
    ...(merchant as StoreRecord),
    offer_types: OFFER_TYPES.filter((type) => offer_types?.[type]),
  }));

/** The name of a branch in the page's address. */
export const unifyBranchName = (name = ''): string => name.replaceAll(' ', '-').toLowerCase();

const LOCATOR = '/store-locator';

export const branchPage = ({ name }: StoreRecord): string => `${LOCATOR}/${encodeURIComponent(unifyBranchName(name))}`;

/** The branch that the page's path names. */
export function getStoreLocatorURLBranch(path = window.location.pathname): string | undefined {
  const [, name, ...more] = path.split(LOCATOR);
  if (!name || more.length) return undefined;
  try {
    return decodeURIComponent(name.slice(1)) || undefined;
  } catch {
    return undefined;
  }
}

/** Those that offer one of the wanted types, without the current one. */
export function filterBranches(
  branches: readonly Branch[],
  wanted: readonly string[],
  currentId: Identifier | undefined,
): Branch[] {
  return branches.filter(
    ({ id, offer_types }) =>
      !sameId(id, currentId) && (!wanted.length || offer_types.some((type) => wanted.includes(type))),
  );
}
