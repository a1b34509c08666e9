/** How the cart would look at one store of the chain. */
export interface CartOption {
  readonly merchant: StoreRecord;
  readonly items: readonly CartOptionItem[];
}

export interface StoreRecord {
  readonly id: string | number;
  readonly name?: string;
  readonly address?: { readonly full_address?: string } | string;
  readonly pickup?: boolean;
  readonly delivery?: boolean;
  readonly shipping?: boolean;
  readonly offer_types?: readonly string[];
}

export interface CartOptionItem {
  readonly id?: string | number;
  readonly option_id?: string | number;
  readonly name?: string;
  readonly quantity?: number;
  readonly option?: { readonly option_str?: string; readonly price?: number };
}

const OFFER_TYPES = ['pickup', 'delivery', 'shipping'] as const;

export function withOfferTypes(option: CartOption): CartOption {
  const offer_types = OFFER_TYPES.filter((type) => option.merchant[type]);
  return { ...option, merchant: { ...option.merchant, offer_types } };
}
