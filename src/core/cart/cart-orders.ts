/*
 * Turns the cart into the order that goes to the server, and works out or asks for its price.
 * generateCartStructure builds the common part from the lines, gift, note and time; fullStructure
 * adds what was settled at checkout and serves both getTotals and generateOrder. getTotals keeps
 * the server's tax, discount, fees and credit in cart.order, where getTotal reads them for a sum
 * without a request. A counter and a map deal with calls that overlap.
 */
import { entityText } from '../../shared/rest-path';
import { configReader } from '../configuration/config-reader';
import type { Identifier } from '../models/product';
import type { VornNetService } from '../rest/vorn-net.service';
import type { CartContents } from './cart-contents';
import { AnyProduct, indexed, sentModifiers } from './cart-lines';
import type { Amount, TimeWindow } from './order-state';

/** The customer as the older checkout sends him. */
export interface OrderCustomer {
  readonly id?: Identifier;
  readonly address?: Readonly<Record<string, unknown>> | null;
  readonly [key: string]: unknown;
}

interface Totals {
  readonly subtotal_amount?: number;
  readonly tax?: number;
  readonly discount?: number;
  readonly discounted_subtotal_amount?: number;
  readonly store_credit_used?: number;
  readonly delivery_fee?: Amount;
  readonly shipping_options?: readonly Amount[];
  readonly shipping_option?: Amount;
  readonly [key: string]: unknown;
}

/** An order as the server prices and places it. */
export interface OrderStructure {
  products: Record<string, unknown>;
  offer_type: string;
  tip: number | undefined;
  coupon: string | null | undefined;
  add_delivery_fee: boolean;
  is_a_gift: boolean;
  delivery_window?: TimeWindow;
  pickup_window?: TimeWindow;
  pickup_day?: TimeWindow['start'];
  gift_note?: string | null;
  gift_phone_number?: string | null;
  gift_name?: string | null;
  order_note?: string | null;
  attach_note?: boolean;
  gift_card_data?: unknown;
  store_credit?: boolean;
  shipping_option?: unknown;
  order_options?: unknown;
  payment_receiver?: string;
}

const TRANSACTION = { ablk: false };
const ADDRESS_FIELDS = ['street_address', 'city', 'state', 'zipcode'];

/** Turns the carts and what the shopper settled about them into orders. */
export class CartOrders {
  constructor(
    private readonly cart: CartContents,
    private readonly vornNet: VornNetService,
  ) {}

  /**
   * Number of the newest getTotals call; an answer is stored only while its own number still
   * matches.
   */
  private latestTotals = 0;
  private readonly ordersUnderWay = new Map<string, Promise<unknown>>();

  /**
   * A part that does not apply spreads nothing, so its keys are absent from the order: the gift
   * fields need is_a_gift, and attach_note goes only with an order_note that is not empty.
   */
  generateCartStructure(isPurchaseOrder = false, product?: AnyProduct): OrderStructure {
    const lines = this.cart.getProductsList(product).map((line) => ({
      product: {
        product_id: line.id,
        option_id: line.option?.option_id,
        merchant_id: line.merchant_id,
        price: line.price,
        quantity: line.quantity,
        product_modifiers: sentModifiers(line.option),
      },
    }));
    return {
      products: indexed(lines),
      offer_type: isPurchaseOrder ? 'purchase_order' : this.cart.offer_type,
      tip: this.cart.order.tip,
      coupon: this.cart.promo_code,
      add_delivery_fee: this.cart.add_delivery_fee,
      is_a_gift: this.cart.is_a_gift,
      ...this.chosenTime(),
      ...(this.cart.is_a_gift && {
        gift_note: this.cart.gift_note,
        gift_phone_number: this.cart.gift_phone_number,
        gift_name: this.cart.gift_name,
      }),
      ...(this.cart.order_note && { order_note: this.cart.order_note, attach_note: this.cart.attach_note }),
      ...(this.cart.hasGiftCards() && { gift_card_data: { ...this.cart.giftCardData } }),
    };
  }

  /** What the order costs; asks nobody. */
  getTotal(tax?: number): number {
    const { order } = this.cart;
    // A tax passed in stays in cart.order, so later calls without one use it too; 0 counts as
    // given.
    if (tax !== undefined) order.tax = tax;
    // Missing parts count as 0. With a subtotal of 40, tax 3, tip 5, delivery 4, discount 6 and
    // credit 10, added is 12 and the total is 40 + 12 - 6 - 10 = 36.
    const added =
      (order.tax ?? 0) + (order.tip ?? 0) + (order.shippingOption?.amount ?? 0) + (order.deliveryFee?.amount ?? 0);
    return this.cart.getSubTotal() + added - (order.discount ?? 0) - (order.storeCredit ?? 0);
  }

  /** Has the server price the order. A refusal is handed on whole, since the checkout tells refusals by their code. */
  async getTotals(
    customer: OrderCustomer,
    useStoreCredit?: boolean,
    originUrl?: string,
    shippingOption?: unknown,
    orderOptions?: unknown,
    isPurchaseOrder = false,
  ): Promise<Totals> {
    // Taken before the request leaves. If call 1 is answered after call 2 has begun, 1 no longer
    // equals 2, and its totals go back to the caller without touching cart.order.
    const turn = ++this.latestTotals;
    const order = this.fullStructure(useStoreCredit, shippingOption, orderOptions, isPurchaseOrder);
    const totals = await this.vornNet.transactions.getTotal<Totals>(customer, order, TRANSACTION, originUrl);
    // A late answer prices the order as it was before the shopper changed it.
    if (turn !== this.latestTotals) return totals;
    // Fields missing from the answer are written as undefined, which clears an earlier discount or
    // fee instead of leaving it in getTotal's sum.
    Object.assign(this.cart.order, {
      tax: totals.tax,
      discount: totals.discount,
      discountedSubtotal: totals.discounted_subtotal_amount,
      storeCredit: totals.store_credit_used,
      deliveryFee: totals.delivery_fee,
      shippingOptions: totals.shipping_options,
      shippingOption: totals.shipping_option,
    });
    return totals;
  }

  /** Places the order for the product's cart, or for the first one. A second click gets the answer to the first. */
  generateOrder(
    customer: OrderCustomer,
    originUrl?: string,
    useStoreCredit?: boolean,
    shippingOption?: unknown,
    orderOptions?: unknown,
    isPurchaseOrder = false,
    product?: AnyProduct,
  ): Promise<unknown> {
    const { address, ...withoutAddress } = customer;
    // An empty field counts as missing, and so does a null address. This throws before there is a
    // promise, so the caller gets the error at the call itself and not as a rejection.
    if (!this.cart.isPickup() && !ADDRESS_FIELDS.every((field) => address?.[field])) {
      throw new Error('All address fields must be provided if not pick_up');
    }
    const key = product ? this.cart._getCartType(product) : (Object.keys(this.cart.carts)[0] ?? '');
    const cart = this.cart.carts[key];
    const underWay = this.ordersUnderWay.get(key);
    if (underWay) return underWay;
    const placed = this.vornNet.transactions
      .placeOrder<unknown>(
        this.cart.isPickup() ? withoutAddress : customer,
        this.fullStructure(useStoreCredit, shippingOption, orderOptions, isPurchaseOrder, product),
        TRANSACTION,
        originUrl,
        cart?.id ?? cart?.cart_id,
      )
      .finally(() => this.ordersUnderWay.delete(key));
    // The finally callback above can run only after this method has returned, so the entry is set
    // before it is deleted. It is deleted after a failure too, which lets the shopper try again.
    this.ordersUnderWay.set(key, placed);
    return placed;
  }

  /**
   * A delivery window needs both ends, a pickup only its start, which is also sent as the pickup
   * day. A half-filled delivery window sends no time at all.
   */
  private chosenTime(): Partial<OrderStructure> {
    const { deliveryWindow, pickupWindow } = this.cart;
    if (this.cart.isForNow()) return {};
    if (this.cart.isDelivery() && deliveryWindow.start && deliveryWindow.end) {
      return { delivery_window: { ...deliveryWindow } };
    }
    if (this.cart.isPickup() && pickupWindow.start) {
      return { pickup_window: { ...pickupWindow }, pickup_day: pickupWindow.start };
    }
    return {};
  }

  private fullStructure(
    useStoreCredit: boolean | undefined,
    shippingOption: unknown,
    orderOptions: unknown,
    isPurchaseOrder: boolean,
    product?: AnyProduct,
  ): OrderStructure {
    // Only the first merchant configuration is looked at, and its owner goes along only with a
    // purchase order.
    const owner = configReader.config?.merchantConfigs?.[0]?.merchant?.inventory_owner;
    return {
      ...this.generateCartStructure(isPurchaseOrder, product),
      ...(useStoreCredit && { store_credit: true }),
      ...(shippingOption ? { shipping_option: shippingOption } : {}),
      ...(orderOptions ? { order_options: orderOptions } : {}),
      ...(isPurchaseOrder && owner && { payment_receiver: entityText(owner) }),
    };
  }
}
