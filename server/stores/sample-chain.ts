/*
 * Describes the three stores of the sample chain, each made once at load by handing storeOf what
 * sets it apart. Hours and drives are lists of seven days from Sunday on, and undefined is a day
 * without: Mill Park drives on Sunday behind a locked door, and not on Wednesday. Areas are given
 * as functions that draw round whatever address they get, so a store can move without new
 * polygons. The fee of an area goes before the store's delivery_fee, which counts only outside;
 * Mill Park and Orchard Hill name the same amount in both, 4.5 and 0, and should change both
 * together.
 */
import { ASSETS } from '../assets';
import { oneFreeArea, onePaidArea, threeAreas } from './delivery-areas';
import { addressOf, DAILY, LATE, storeOf, SUNDAY, type StoreRecord } from './store-record';

/**
 * Harbor Street takes this as it stands, and Mill Park spreads it and then sets a unified_link of
 * its own, which wins only because it comes after. A new picture here therefore shows up in both
 * stores, a new link only in the first. Orchard Hill names no app_info at all.
 */
const APP = {
  unified_link: 'https://pellworth.example/app',
  feature_path: `${ASSETS}/pictures/banners/storefront.svg`,
} as const;

/** The one that every newcomer sees first: it has everything, and takes every order. */
const harborStreet = storeOf({
  id: '4101',
  name: 'Pellworth Cellars Harbor Street',
  nickname: 'Harbor Street',
  address: addressOf('18 Harbor Street', '10987', -73.8712, 41.0391),
  phone_number: '(914) 555-0141',
  hours: [SUNDAY, DAILY, DAILY, DAILY, DAILY, LATE, LATE],
  areas: threeAreas,
  shipping_information: {
    locations: [{ state: 'NY' }, { state: 'NJ' }, { state: 'CT', product_group_name: 'Wine' }],
  },
  personalized_merchant_message:
    'We pack every bottle by hand. Should one arrive unwell, call us, and we bring you another.',
  app_info: APP,
  wine_club: {
    is_live: true,
    enabled: true,
    name: 'The Pellworth clubs',
    image: null,
    information:
      '<p>Join once, and we open the next bottle for you: each time something that is worth it, never the same twice.</p><p><b>Pause or leave</b> whenever you like, in your account. We charge your card when we pack your box, not before.</p>',
  },
  referral_program: {
    enabled: true,
    title: 'Good company, 5% off',
    message: '<p>Your friends save <b>5%</b> on their order, and we get to know who you drink with.</p>',
    amount: null,
    percentage: 5,
  },
});

/** Another keeper, another way to do it: nothing here is as on Harbor Street. */
const millPark = storeOf({
  id: '4102',
  name: 'Pellworth Cellars Mill Park',
  nickname: 'Mill Park',
  address: addressOf('402 Mill Park Avenue', '10988', -73.8527, 41.0486),
  phone_number: '(914) 555-0142',
  timezone: 'America/Chicago',
  // The door is locked on Sundays, when the van goes out, and the van rests on Wednesdays.
  hours: [undefined, ['11:00', '20:00'], ['11:00', '20:00'], DAILY, DAILY, DAILY, ['09:00', '18:00']],
  drives: [
    ['10:00', '14:00'],
    ['15:00', '19:00'],
    ['15:00', '19:00'],
    undefined,
    ['15:00', '19:00'],
    ['15:00', '21:00'],
    ['09:00', '17:00'],
  ],
  areas: onePaidArea,
  delivery_fee: 4.5,
  delivery_minimum: 15,
  delivery_radius: 5,
  shipping_fee: 11,
  tax_rate: 0.0725,
  current_payment_gateway_name: 'adyen',
  require_billing_address: true,
  validate_date_of_birth_on_checkout: true,
  allow_future_orders: false,
  minimum_store_credit_amount: null,
  store_credit_points_mode: true,
  tip_config: {
    allow_pickup_tip: true,
    default_pickup_tip: 0,
    allow_delivery_tip: true,
    default_delivery_tip: 5,
    tip_levels: [5, 8, 12],
    allow_custom_tip: false,
    allow_cash_tip: false,
  },
  app_info: { ...APP, unified_link: 'https://pellworth.example/mill-park' },
  wine_club: { is_live: true, enabled: true, name: 'Mill Park Table', image: null, information: null },
  referral_program: {
    enabled: true,
    title: 'Get $10 for a friend',
    message: '<p>You both save <b>$10</b>: your friend now, you next time.</p>',
    amount: 10,
    percentage: null,
  },
});

/** The smallest: much of what the others have is missing here. */
const orchardHill = storeOf({
  id: '4103',
  name: 'Pellworth Cellars Orchard Hill',
  nickname: 'Orchard Hill',
  address: addressOf('7 Orchard Hill Road', '10989', -73.8964, 41.0573),
  phone_number: '(914) 555-0143',
  timezone: 'America/Denver',
  hours: [undefined, undefined, DAILY, DAILY, DAILY, ['12:00', '23:00'], ['12:00', '23:00']],
  drives: [undefined, undefined, undefined, ['16:00', '20:00'], undefined, ['16:00', '22:00'], undefined],
  areas: oneFreeArea,
  shipping: false,
  shipping_information: null,
  delivery_fee: 0,
  delivery_minimum: 0,
  tax_rate: 0,
  current_payment_gateway_name: 'stripe',
  allow_manual_address: false,
  allow_store_credit_use: false,
  minimum_store_credit_amount: 0,
  tip_config: null,
  personalized_merchant_message: null,
  reviews_services: null,
});

/** The sample chain: three stores of one owner, each with a keeper of its own. */
export const STORES: readonly StoreRecord[] = [harborStreet, millPark, orchardHill];
