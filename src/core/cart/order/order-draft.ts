/*
 * Combines the lines of CartContents with the fields of OrderState into an order structure, a
 * total and an address check. Both sources are read anew on each call and nothing is stored in the
 * class, so a result holds only for that moment. The one write is in getTotal: a tax passed to it
 * goes into the shared order fields and counts in later totals too.
 */
import { Injectable, inject } from '@angular/core';
import { Address } from '../../models/address';
import type { EveryChoice, Identifier } from '../../models/product';
import { isSoldOut } from '../../models/stock';
import { CartContents } from '../contents/cart-contents';
import { AnyProduct, indexed, sentModifiers } from '../contents/cart-lines';
import { OrderState, TimeWindow } from './order-state';

/** The customer as the older checkout sends him. */
export interface OrderCustomer {
  readonly id?: Identifier;
  readonly address?: Readonly<Record<string, unknown>> | null;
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
  /**
   * Holds the start of the pick-up window, not the pickupDay of OrderState.
   */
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

/** Whether somebody could find the place. */
export const isWholeAddress = (address: OrderCustomer['address']): boolean =>
  Address.hasStreet(address?.street_address) && Boolean(address?.city && address.state && address.zipcode);

/** The order that the carts and the shopper's wishes come to. Nothing here asks the server. */
@Injectable({ providedIn: 'root' })
export class OrderDraft {
  private readonly cart = inject(CartContents);
  private readonly orderState = inject(OrderState);

  generateCartStructure(isPurchaseOrder = false, product?: AnyProduct): OrderStructure {
    // With every line sold out the order is still built, from an empty list.
    const inStock = this.cart.getProductsList(product).filter((line) => !isSoldOut(line));
    // The price goes without the extras, which travel as modifiers: for a line estimated at 12
    // with fees of 2, lineFrom has set 10.
    const lines = inStock.map((line) => ({
      product: {
        product_id: line.id,
        option_id: line.option?.option_id,
        merchant_id: line.merchant_id,
        price: line.price,
        quantity: line.quantity,
        product_modifiers: sentModifiers(line.option),
      } satisfies EveryChoice<'stock_unit' | 'stored_item_action'>,
    }));
    const { fields } = this.orderState;
    const { is_a_gift, gift_note, gift_phone_number, gift_name, order_note, attach_note } = fields;
    // Spreading false or an empty note adds no key. So gift texts typed before the gift was
    // unticked are not sent, and attach_note goes only with a note.
    return {
      products: indexed(lines),
      offer_type: isPurchaseOrder ? 'purchase_order' : fields.offer_type,
      tip: fields.order.tip,
      coupon: fields.promo_code,
      add_delivery_fee: fields.add_delivery_fee,
      is_a_gift,
      ...this.chosenTime(),
      ...(is_a_gift && { gift_note, gift_phone_number, gift_name }),
      ...(order_note && { order_note, attach_note }),
      ...(this.cart.hasGiftCards(product) && { gift_card_data: { ...fields.giftCardData } }),
    };
  }

  /** What the order costs; asks nobody. */
  getTotal(tax?: number): number {
    const { order } = this.orderState.fields;
    // A tax of 0 is stored like any other; only undefined keeps the former one.
    if (tax !== undefined) order.tax = tax;
    const added =
      (order.tax ?? 0) + (order.tip ?? 0) + (order.shippingOption?.amount ?? 0) + (order.deliveryFee?.amount ?? 0);
    // A subtotal of 50 with tax 4, tip 5, delivery fee 6 and discount 10 gives 50 + 15 - 10 = 55.
    return this.cart.getSubTotal() + added - (order.discount ?? 0) - (order.storeCredit ?? 0);
  }

  checkAddress({ address }: OrderCustomer): void {
    // Shipping needs the whole address just as delivery does.
    if (!this.orderState.isPickup() && !isWholeAddress(address)) {
      throw new Error('All address fields must be provided if not pick_up');
    }
  }

  private chosenTime(): Partial<OrderStructure> {
    const { deliveryWindow, pickupWindow } = this.orderState.fields;
    // This has to come first, since "Now" is a truthy start and would pass as a window below. A
    // pick-up in 30 minutes (1,800,000 ms, under SOON) goes without a time, one in two hours with
    // its window.
    if (this.orderState.isForNow()) return {};
    if (this.orderState.isDelivery() && deliveryWindow.start && deliveryWindow.end) {
      return { delivery_window: { ...deliveryWindow } };
    }
    // Unlike a delivery, a pick-up needs no end.
    if (this.orderState.isPickup() && pickupWindow.start) {
      return { pickup_window: { ...pickupWindow }, pickup_day: pickupWindow.start };
    }
    return {};
  }
}
