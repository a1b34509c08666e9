import { StringUtil } from '../../kit/utilities/string-util';
import { OFFER_TYPES, type OfferType } from '../../shared/offer-types';

interface Offering {
  readonly pickup?: boolean;
  /** The same, as some records call it. */
  readonly pick_up?: boolean;
  readonly delivery?: boolean;
  readonly shipping?: boolean;
}

export const offers = (store: Offering, type: OfferType): boolean =>
  Boolean(store[type] || (type === 'pick_up' && store.pickup));

export const offerTypesOf = (store: Offering): OfferType[] => OFFER_TYPES.filter((type) => offers(store, type));

/** "Pick up". Some records call it "pickup". */
export const offerTypeLabel = (type: string): string => StringUtil.toTitleCase(type === 'pickup' ? 'pick_up' : type);
