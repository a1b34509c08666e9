/** The ways in which stores hand goods over, in the order in which all screens name them. */
export const OFFER_TYPES = ['pick_up', 'delivery', 'shipping'] as const;
export type OfferType = (typeof OFFER_TYPES)[number];
