import type { EntityReference } from '../../shared/rest-path';
import type { Identifier, ProductModifier, ProductRecord, StockUnit, StoredItemAction } from './product-record';

/** The entity that is paid for a cart; those of a supply link carry the id of the store behind them. */
export interface PaymentReceiver extends EntityReference {
  readonly node_id?: Identifier;
}

/** One line of a cart: the product with the values that it has there. */
export type CartLine = ProductRecord;

/** What the server says about a cart beside its items. */
export interface CartDetails {
  readonly id?: Identifier;
  readonly cart_type?: Identifier | null;
  readonly cart_friendly_type?: string;
  readonly payment_receiver?: PaymentReceiver | null;
  readonly estimated_subtotal?: number;
  readonly original_subtotal?: number;
}

export interface ServerCartItem {
  readonly product?: ProductRecord | null;
  readonly option_id?: Identifier;
  readonly quantity?: number;
  readonly stock_unit?: StockUnit | null;
  readonly estimated_price?: number;
  /** Nothing when the price is not reduced. */
  readonly original_price?: number | null;
  readonly estimated_total_price?: number;
  readonly original_total_price?: number | null;
  readonly error_message?: string | null;
  readonly product_modifiers?: readonly Partial<ProductModifier>[] | null;
}

export interface ServerCart extends CartDetails {
  readonly items?: readonly ServerCartItem[] | null;
}

/** A cart as the cart service keeps it, its lines under their product keys. */
export interface CartRecord extends CartDetails {
  readonly cart_id?: Identifier;
  readonly products?: Readonly<Record<string, CartLine>>;
}

/** By cart key. The records in it are never changed in place. */
export type CartMap = Readonly<Record<string, CartRecord>>;

/** A cart as it is published to elements, older screens and other windows. */
export interface CompressedCart {
  readonly merchantId?: Identifier;
  readonly products: readonly CartLine[];
  readonly sub_total?: number;
  readonly offer_type?: string;
  readonly estimated_subtotal?: number;
  readonly original_subtotal?: number;
  readonly cart_id?: Identifier;
  readonly cart_type?: Identifier | null;
  readonly cart_friendly_type?: string;
  readonly payment_receiver?: PaymentReceiver | null;
}

/** By cart key: the store, and for stored items what happens to them. */
export type CompressedCarts = Readonly<Record<string, CompressedCart>>;

export type CartActionName =
  'addProduct' | 'removeProduct' | 'incrementQuantity' | 'decrementQuantity' | 'syncEntireCart' | 'ClearCart';

/** One change of a cart, as it is sent to the server. */
export interface CartAction {
  readonly action: CartActionName;
  readonly product_id?: Identifier;
  readonly option_id?: Identifier;
  readonly quantity?: number;
  readonly stored_item_action?: StoredItemAction | null;
  readonly cart_id: Identifier;
  readonly cart_type?: Identifier | null;
  /** Place of the action among all that were sent; present once the server has answered. */
  completedCounter?: number;
}
