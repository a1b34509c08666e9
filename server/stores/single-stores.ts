import { addressOf, storeOf, type StoreRecord } from './store-record';
import { variedHours, variedTerms } from './varied-terms';

/** Name, street, and where it lies. */
const SHOPS = [
  ['The Corked Gull', '5 Cooper Row', -73.8907, 41.0551],
  ['Hollis & Dray', '112 Mill Road', -73.8402, 41.0633],
  ['Pump House Wines', '3 Reservoir Lane', -73.9051, 41.0288],
  ['Nightingale Spirits', '40 Elm Avenue', -73.8333, 41.0192],
  ['Third Cask', '9 Station Square', -73.9148, 41.0497],
  ['Bramble Bottles', '71 Old Turnpike', -73.8217, 41.0405],
  ['Ada’s Cellar', '16 Hill Road', -73.8879, 41.0744],
  ['The Dry Dock', '2 Dock Street', -73.8561, 41.0087],
] as const;

/** Shops that belong to nobody but their keepers: each is a business of its own, with colors of its own. */
export const SINGLE_STORES: readonly StoreRecord[] = SHOPS.map(([name, street, longitude, latitude], index) => {
  const id = String(4401 + index);
  const email = `hello@shop${index + 1}.example`;
  return {
    ...storeOf({
      id,
      name,
      nickname: name,
      address: addressOf(street, '10987', longitude, latitude),
      phone_number: `(914) 555-018${index}`,
      ...variedTerms(index + 1),
      ...variedHours(index + 1),
      shipping: false,
      chain: { id, name },
    }),
    aggregation_type: 'single_store',
    email,
    display_email: email,
  };
});
