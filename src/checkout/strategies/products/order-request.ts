import type { Product } from '../../../core/models/product';
import type { ScheduleWindow } from '../../../core/rest/answers';
import type { CheckoutData } from '../../../kit/steps/checkout-status';
import { orderLines } from '../cart/order-lines';
import { paymentData } from '../cart/payment-data';

/** "Now" needs no appointment. */
const appointment = (window: ScheduleWindow | undefined) => (typeof window === 'object' ? window : undefined);

/** The order as totals, terms and the purchase itself carry it. */
export function formatOrder(data: CheckoutData, products: readonly Product[], shippingCode: string | undefined) {
  const { gift_data: gift, curbside_pickup: curbside } = data;
  return {
    new_checkout: true,
    offer_type: data.offer_type ?? 'pick_up',
    is_a_gift: gift?.is_a_gift ?? false,
    ...(gift?.is_a_gift && { gift_name: gift.name, gift_phone_number: gift.phone_number, gift_note: gift.note }),
    tip: data.tip?.amount ?? 0,
    coupon: data.coupon,
    store_credit: data.store_credit,
    order_note: data.order_note || undefined,
    add_delivery_fee: true,
    products: orderLines(products),
    order_options: [...(data.transaction_options ?? []), ...(curbside ? [curbside] : [])],
    delivery_window: appointment(data.delivery_times),
    pickup_window: appointment(data.pickup_dates),
    shipping_option: data.offer_type === 'shipping' ? shippingCode : undefined,
  };
}

/** The buyer, the payment and where the goods go. */
export function formatCustomer(data: CheckoutData): Readonly<Record<string, unknown>> {
  const { address, guestCustomerDetails } = data;
  // The id of a guest's address means something on this page only.
  const sent = guestCustomerDetails && address ? { ...address, id: undefined } : address;
  return {
    phone_number: data.phone_number,
    payment_method: paymentData(data.credit_card),
    address: data.offer_type === 'pick_up' ? undefined : sent,
    date_of_birth: data.date_of_birth,
  };
}
