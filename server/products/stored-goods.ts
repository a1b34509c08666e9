/*
 * Keeps, for each session and owner, how many pieces of a product option lie in storage. Reads
 * look up the owner's map, and the product view lays its counts over the matching options. Booking
 * order lines works on a copy and puts it in place of the owner's map at the end.
 */
import type { CartLine } from '../carts/cart-records';
import { perVisit } from '../per-visit';
import type { Session } from '../sessions';
import type { ProductRecord, Unit } from './shelf';
import { CASE, unit } from './shelf/units';

interface StoredGoods {
  readonly product_id: string;
  readonly pieces: number;
  readonly unit: Unit;
  readonly since: string;
}

/** By the option of which the goods are. */
export type Storage = ReadonlyMap<string, StoredGoods>;

/**
 * Shared by all owners who keep nothing, so it must stay empty.
 */
const EMPTY: Storage = new Map();

/** What bars have bought and keep in their distributor's cellar. */
const keptStorage = perVisit(
  () =>
    new Map<string, Storage>([
      [
        'business:5201',
        new Map([
          ['660310', { product_id: '6603', pieces: 36, unit: CASE, since: '2026-12-02T10:00:00Z' }],
          ['660110', { product_id: '6601', pieces: 12, unit: unit('Six-Pack', 6), since: '2026-12-12T15:00:00Z' }],
          // Its distributor has run out of it, and still has these.
          ['669110', { product_id: '6691', pieces: 48, unit: CASE, since: '2026-11-18T09:00:00Z' }],
        ]),
      ],
    ]),
);

export const storageOf = (session: Session, owner: string): Storage => keptStorage(session).get(owner) ?? EMPTY;

/** The product with what its buyer keeps of it. */
export const withStored = <Product extends ProductRecord>(storage: Storage, product: Product): Product =>
  storage.size === 0 || !product.merchants.some((store) => store.product_options.some((o) => storage.has(o.option_id)))
    ? product
    : {
        ...product,
        merchants: product.merchants.map((store) => ({
          ...store,
          product_options: store.product_options.map((option) => {
            const stored = storage.get(option.option_id);
            // Options with nothing stored pass through as the same object.
            if (!stored) return option;
            const { pieces: quantity, unit: stock_unit, since: sent_to_storage_date } = stored;
            const metadata = { sent_to_storage_date, confirmed_quantity: quantity };
            return { ...option, product_lists_info: { stored_items: { quantity, stock_unit, metadata } } };
          }),
        })),
      };

/** Books what an order brings into storage, or takes out of it. */
export const moveStored = (session: Session, owner: string, lines: readonly CartLine[]): void => {
  // Copied first, because the lookup may return the shared empty map.
  const storage = new Map(storageOf(session, owner));
  for (const { product_id, option_id, quantity, stored_item_action: action } of lines) {
    if (!action) continue;
    // A first deposit starts at 0 pieces, in cases, dated now; later moves keep that unit and
    // date.
    const known = storage.get(option_id) ?? { product_id, pieces: 0, unit: CASE, since: new Date().toISOString() };
    // Quantities count pieces, not cases: releasing 12 of the 36 stored under 660310 leaves 24.
    // Any action other than "put_in_storage" subtracts.
    const pieces = known.pieces + (action === 'put_in_storage' ? quantity : -quantity);
    // Releasing everything, or more than is there, removes the entry, so no count of zero or below
    // is kept.
    if (pieces > 0) storage.set(option_id, { ...known, pieces });
    else storage.delete(option_id);
  }
  keptStorage(session).set(owner, storage);
};
