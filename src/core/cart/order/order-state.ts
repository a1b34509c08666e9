import { Injectable } from '@angular/core';
import { liveRecord } from '../../state/live-record';

export interface TimeWindow {
  /** A delivery may start "Now". */
  start?: Date | string | number | null;
  end?: Date | string | number | null;
  [key: string]: unknown;
}

/** A part of the price that the server worked out. */
export interface Amount {
  readonly amount?: number;
  readonly [key: string]: unknown;
}

export interface OrderPrices {
  tax?: number | null;
  tip?: number;
  storeCredit?: number;
  discount?: number;
  discountedSubtotal?: number;
  deliveryFee?: Amount | null;
  shippingOptions?: readonly Amount[] | null;
  shippingOption?: Amount | null;
}

export interface OrderFields {
  offer_type: string;
  order: OrderPrices;
  promo_code: string | null | undefined;
  store_credit: boolean;
  taxCallInProgress: boolean;
  order_note: string | null | undefined;
  attach_note: boolean;
  add_delivery_fee: boolean;
  is_a_gift: boolean;
  gift_note: string | null | undefined;
  gift_phone_number: string | null | undefined;
  gift_name: string | null | undefined;
  pickupDay: Date | string | number | null | undefined;
  pickupWindow: TimeWindow;
  deliveryWindow: TimeWindow;
  giftCardData: { to?: string | null; email?: string | null; notes?: string | null; [key: string]: unknown };
  tip: number;
  checkoutOptions: unknown;
  /** Windows to choose from; the older checkout screen keeps them here. */
  delivery_times: unknown;
  pickup_days: unknown;
}

/** What a new order begins with. How the shopper gets his goods stays as he chose it, and so do the times on offer. */
const afterReset = (): Omit<OrderFields, 'offer_type' | 'delivery_times' | 'pickup_days'> => ({
  order: { tax: undefined, tip: 0, storeCredit: 0, discount: 0, discountedSubtotal: 0 },
  promo_code: '',
  store_credit: false,
  taxCallInProgress: false,
  order_note: undefined,
  attach_note: false,
  add_delivery_fee: true,
  is_a_gift: false,
  gift_note: undefined,
  gift_phone_number: undefined,
  gift_name: undefined,
  pickupDay: undefined,
  pickupWindow: { start: undefined, end: undefined },
  deliveryWindow: { start: undefined, end: undefined },
  giftCardData: { to: undefined, email: undefined, notes: undefined },
  tip: 0,
  checkoutOptions: {},
});

const atStart = (): OrderFields => ({
  ...afterReset(),
  offer_type: 'delivery',
  order: {},
  gift_note: '',
  gift_phone_number: '',
  gift_name: '',
  pickupWindow: {},
  deliveryWindow: {},
  giftCardData: {},
  checkoutOptions: undefined,
  delivery_times: undefined,
  pickup_days: undefined,
});

/** A pick-up that starts within this time needs no appointment: an hour and some seconds for filling in the form. */
const SOON = 3_700_000;

/** What the shopper has settled about the order beside the goods: how and when he gets them, tip, coupon, gift. */
@Injectable({ providedIn: 'root' })
export class OrderState {
  /** Older screens bind their forms to these. */
  readonly fields = liveRecord(atStart(), ['order', 'pickupWindow', 'deliveryWindow', 'giftCardData']);

  reset(): void {
    Object.assign(this.fields, afterReset());
  }

  isPickup(): boolean {
    return this.fields.offer_type === 'pick_up';
  }

  isDelivery(): boolean {
    return this.fields.offer_type === 'delivery';
  }

  isShipping(): boolean {
    return this.fields.offer_type === 'shipping';
  }

  isForNow(): boolean {
    if (this.isDelivery()) return this.fields.deliveryWindow?.start === 'Now';
    const start = this.fields.pickupWindow?.start;
    return this.isPickup() && start != null && new Date(start).getTime() - Date.now() < SOON;
  }

  samePickupDay(one: Date | string | number, other: Date | string | number): boolean {
    return new Date(one).toDateString() === new Date(other).toDateString();
  }

  willPickupToday(): boolean {
    const { pickupDay } = this.fields;
    return this.isPickup() && (!pickupDay || this.samePickupDay(pickupDay, new Date()));
  }

  isForToday(): boolean {
    return this.isPickup() && this.willPickupToday();
  }

  /** Nobody tips a parcel service. */
  setTip(tip: number | string | null | undefined): number {
    if (this.isShipping()) this.fields.tip = 0;
    const amount = this.isShipping() ? 0 : Number(tip) || 0;
    this.fields.order.tip = amount;
    return amount;
  }

  setOrderNote(note: string, attach: boolean): void {
    this.fields.order_note = note;
    this.fields.attach_note = attach;
  }
}
