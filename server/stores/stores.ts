import { addressOf, CHAIN, DAILY, storeOf, type StoreRecord } from './store-record';
import { yearIn } from './store-days';
import { STORES } from './sample-chain';
import { LARGE_CHAIN, LARGE_CHAIN_STORES } from './large-chain';
import { SECOND_CHAIN, SECOND_CHAIN_STORES } from './second-chain';
import { SINGLE_STORES } from './single-stores';

export { STORES } from './sample-chain';
export { addressOf, CHAIN, type StoreAddress, type StoreRecord } from './store-record';

/** A chain as a business of its own: carts and accounts of its stores hang on it. */
const headOffice = (chain: { readonly id: string; readonly name: string }): StoreRecord => ({
  ...storeOf({
    id: chain.id,
    name: chain.name,
    nickname: 'Head Office',
    address: addressOf('18 Harbor Street', '10987', -73.8712, 41.0391),
    phone_number: '(914) 555-0140',
    hours: [undefined, DAILY, DAILY, DAILY, DAILY, DAILY, undefined],
    chain,
  }),
  aggregation_type: 'chain',
});

/** A business that sells to bars and shops, with representatives of its own. */
export const DISTRIBUTOR = { id: '7001', type: 'distributor', name: 'Northgate Beverage Supply' } as const;

export const tradeStore: StoreRecord & { inventory_owner: typeof DISTRIBUTOR } = {
  ...storeOf({
    id: '7100',
    name: DISTRIBUTOR.name,
    nickname: 'Northgate',
    address: addressOf('1 Depot Lane', '10991', -73.8301, 41.0216),
    phone_number: '(914) 555-0170',
    hours: [undefined, DAILY, DAILY, DAILY, DAILY, DAILY, undefined],
    shipping: false,
    chain: { id: '7100', name: DISTRIBUTOR.name },
  }),
  aggregation_type: 'single_store',
  inventory_owner: DISTRIBUTOR,
};

/** Bars and restaurants that buy from the distributor; business users act for them. */
export const TRADE_CUSTOMERS = [
  {
    id: '5201',
    name: 'The Lantern Room',
    dba_name: 'Lantern Room LLC',
    address: addressOf('3 Quay Row', '10987', -73.8699, 41.0377),
    license_number: 'OP-2041187',
    license_expiration_date: `${yearIn(1)}-03-31`,
    phone_number: '(914) 555-0161',
    premise_type: 'On-premise',
  },
  {
    id: '5202',
    name: 'Juniper & Oak Kitchen',
    dba_name: 'Juniper Oak Inc.',
    address: addressOf('55 Foundry Street', '10988', -73.8551, 41.0452),
    license_number: 'OP-2041922',
    license_expiration_date: `${yearIn(1)}-09-30`,
    phone_number: '(914) 555-0162',
    premise_type: 'On-premise',
  },
] as const;

const BRANCHES = new Map<string, readonly StoreRecord[]>([
  [CHAIN.id, STORES],
  [SECOND_CHAIN.id, SECOND_CHAIN_STORES],
  [LARGE_CHAIN.id, LARGE_CHAIN_STORES],
]);

const BUSINESSES = new Map<string, StoreRecord>(
  [
    ...STORES,
    ...SECOND_CHAIN_STORES,
    ...LARGE_CHAIN_STORES,
    ...SINGLE_STORES,
    headOffice(CHAIN),
    headOffice(SECOND_CHAIN),
    tradeStore,
  ].map((store) => [store.id, store] as const),
);

export const findStore = (id: string): StoreRecord | undefined => BUSINESSES.get(id);

/** Stores that sell under the given business: the branches of a chain, or the store itself. */
export const storesUnder = (id: string): readonly string[] =>
  BRANCHES.get(id)?.map((store) => store.id) ?? (BUSINESSES.has(id) ? [id] : []);

/** Whether the platform knows a business of this kind. */
export const entityExists = (id: string, type: string): boolean =>
  type === 'merchant'
    ? BUSINESSES.has(id) || TRADE_CUSTOMERS.some((customer) => customer.id === id)
    : type === 'distributor' && id === DISTRIBUTOR.id;

/** A store with the fields that were asked for, or with all of them. */
export const withFields = <Store extends { readonly id: string }>(
  store: Store,
  fields: readonly string[],
): Partial<Store> & Pick<Store, 'id'> =>
  fields.length === 0
    ? store
    : {
        ...(Object.fromEntries(Object.entries(store).filter(([name]) => fields.includes(name))) as Partial<Store>),
        id: store.id,
      };
