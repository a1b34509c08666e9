import type { CartOption as SentOption } from '../../core/rest/answers/store-answers';

export type StoreRecord = SentOption['merchant'] & { readonly offer_types?: readonly string[] };

/** How the cart would look at one store of the chain. */
export interface CartOption extends SentOption {
  readonly merchant: StoreRecord;
}

const OFFER_TYPES = ['pickup', 'delivery', 'shipping'] as const;

export function withOfferTypes(option: SentOption): CartOption {
  const offer_types = OFFER_TYPES.filter((type) => option.merchant[type]);
  return { ...option, merchant: { ...option.merchant, offer_types } };
}
