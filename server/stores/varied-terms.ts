import { DAYS, type StoreRecord, type Week } from './store-record';

const ZONES = ['America/New_York', 'America/Chicago', 'America/Denver', 'America/Los_Angeles', 'Pacific/Honolulu'];
const PROCESSORS = ['braintree', 'adyen', 'stripe'];
/** From which amount credit can be spent; stores without one let it be spent at once, or never. */
const CREDIT_MINIMUMS = [5, 0, null, 25];

const RATES = [0.04, 0.06, 0, 0.08875, 0.07, 0.0635, 0.1025];

/** The terms of the store at that place of a long list. No two of a list have all in common, and neighbours nothing. */
export const variedTerms = (index: number): Partial<StoreRecord> => {
  const oneOf = <Value>(values: readonly Value[]): Value => values[index % values.length]!;
  const tipLevels = [5 + (index % 4), 10 + (index % 5), 18 + (index % 3)];
  return {
    timezone: oneOf(ZONES),
    current_payment_gateway_name: oneOf(PROCESSORS),
    require_billing_address: index % 3 === 1,
    minimum_store_credit_amount: oneOf(CREDIT_MINIMUMS),
    allow_store_credit_use: index % 4 !== 2,
    user_defined_store_credit: index % 2 === 0,
    delivery_fee: 3.5 + index * 0.75,
    delivery_minimum: (index % 6) * 10,
    delivery_radius: 8 + (index % 4),
    shipping_fee: 9 + index * 0.5,
    tax_rate: oneOf(RATES),
    tip_config:
      index % 5 === 4
        ? null
        : {
            allow_pickup_tip: index % 3 === 1,
            allow_delivery_tip: true,
            default_delivery_tip: tipLevels[index % 3],
            tip_levels: tipLevels,
            allow_custom_tip: index % 2 === 0,
          },
  };
};

const clock = (minutes: number): string =>
  [Math.floor(minutes / 60), minutes % 60].map((part) => String(part).padStart(2, '0')).join(':');

/** When it is open, and when its van is out: each has a day of rest of its own. */
export const variedHours = (index: number): { readonly hours: Week; readonly drives: Week } => {
  const opening = clock(8 * 60 + (index % 12) * 15);
  const closing = clock(20 * 60 + (index % 8) * 15);
  const back = clock(17 * 60 + (index % 9) * 15);
  return {
    hours: DAYS.map(() => [opening, closing]),
    drives: DAYS.map((_, day) => (day === index % DAYS.length ? undefined : ['12:00', back])),
  };
};
