import { yearIn } from './store-days';
import { addressOf, TRADE_CUSTOMERS, type StoreAddress } from './stores';

/** A bar, restaurant or shop that buys from a distributor. */
export interface SuppliedStore {
  readonly id: string;
  readonly name: string;
  readonly dba_name: string;
  readonly address: StoreAddress | null;
  readonly license_number: string;
  readonly license_expiration_date: string;
  readonly phone_number: string;
  readonly premise_type: string;
  /** Under which number the distributor keeps its bills. */
  readonly external_account_id?: string;
}

const onPremise = { license_expiration_date: `${yearIn(1)}-06-30`, premise_type: 'On-premise' } as const;

/** Whom the distributor supplies. Those after the first two have only ordered by telephone. */
export const SUPPLIED_STORES: readonly SuppliedStore[] = [
  ...TRADE_CUSTOMERS,
  {
    ...onPremise,
    id: '5203',
    name: 'The Bent Oar',
    dba_name: 'Bent Oar LLC',
    address: addressOf('61 Harbor Street', '10987', -73.8731, 41.0399),
    license_number: 'OP-2047705',
    phone_number: '(914) 555-0163',
    external_account_id: '3301',
  },
  {
    ...onPremise,
    id: '5204',
    name: 'Copper Tap Room',
    dba_name: 'Copper Tap Inc.',
    address: addressOf('12 Weir Street', '10988', -73.8509, 41.0502),
    license_number: 'OP-2051310',
    phone_number: '(914) 555-0164',
    external_account_id: '3302',
  },
  {
    ...onPremise,
    id: '5205',
    name: 'Copper Tap Garden',
    dba_name: 'Copper Tap Inc.',
    address: addressOf('33 Cider Press Way', '10989', -73.8991, 41.0601),
    license_number: 'OP-2051310',
    phone_number: '(914) 555-0164',
    external_account_id: '3303',
  },
];
