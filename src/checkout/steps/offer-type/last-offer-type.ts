/** Where the way of getting an order is remembered for the next visit. */
export const LAST_OFFER_TYPE = 'lastSelectedOfferType';
