/*
 * Keeps the terms of stores that go beyond their records: cashback, loyalty program, steps of the
 * checkout and the invitation to sign up. Three stores have terms of their own, and termsOf gives
 * all others the usual ones. Cashback, points and descriptions state the same rate separately, so
 * they have to be changed together.
 */
import type { CheckoutConfig, LoyaltyProgram } from '../../src/core/rest/answers';
import { ASSETS } from '../assets';

/** What a store has settled, and its record doesn't tell. */
export interface StoreTerms {
  /** Share of each order that its buyer gets back. */
  readonly cashback: number;
  readonly loyaltyProgram: LoyaltyProgram;
  readonly checkoutSteps: NonNullable<CheckoutConfig['steps_config']>;
  /** Markup, for whoever has no account yet. */
  readonly signUpMessage: string | null;
}

const USUAL: StoreTerms = {
  cashback: 0.02,
  loyaltyProgram: {
    store_credit_points_mode: false,
    description: '<p>Earn <b>2%</b> of every order as credit, and spend it on the next one.</p>',
    featured_image: { image_url: `${ASSETS}/pictures/banners/cellar-list.svg` },
    show_overall_value: true,
  },
  checkoutSteps: {},
  signUpMessage: 'Save your favorites, see your orders and pay faster next time.',
};

/**
 * Five points for a dollar, at 100 points to the dollar, come to 5 cents: the 0.05 of the
 * cashback.
 */
const MILL_PARK: StoreTerms = {
  cashback: 0.05,
  loyaltyProgram: {
    store_credit_points_mode: true,
    store_credit_points_factor: 100,
    description: '<p>Five points for every dollar. A hundred of them are worth one.</p>',
    featured_image: null,
    show_overall_value: false,
  },
  checkoutSteps: {
    gift_data: { enabled: false },
    order_note: {
      enabled: true,
      description:
        'The gate, the dog, the color of your car: tell us what helps. <a href="/stores">How to find us</a><script>document.title = "Oh"</script>',
    },
  },
  signUpMessage: 'Get <b>$10</b> off your first order at Mill Park.',
};

/**
 * Nothing to earn and nothing to tell: here the nulls stand for texts that a store hasn't written.
 */
const ORCHARD_HILL: StoreTerms = {
  cashback: 0,
  loyaltyProgram: { description: null, show_overall_value: null },
  checkoutSteps: { tip: { enabled: false }, order_note: { enabled: false } },
  signUpMessage: null,
};

/**
 * Five points at 250 to the dollar are 2 cents, which fits the usual cashback of 0.02. The loyalty
 * program replaces the usual one as a whole, so it has no picture.
 */
const CORKED_GULL: StoreTerms = {
  ...USUAL,
  loyaltyProgram: {
    store_credit_points_mode: true,
    // One of them is worth less than a cent.
    store_credit_points_factor: 250,
    description: '<p>Five feathers for every dollar. The gull takes 250 of them for one.</p>',
    show_overall_value: true,
  },
};

const OWN = new Map([
  ['4401', CORKED_GULL],
  ['4102', MILL_PARK],
  ['4103', ORCHARD_HILL],
]);

/**
 * Unknown ids get the usual terms too, so callers that care must check the store first.
 */
export const termsOf = (storeId: string): StoreTerms => OWN.get(storeId) ?? USUAL;
