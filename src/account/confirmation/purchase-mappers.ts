/*
 * Translates product orders, payment system orders and subscriptions into the one
 * ConfirmationDetails that the page can show. Nothing is fetched here: a mapper gets a complete
 * record and returns a new object. The payment method and the receiver's fields go through shared
 * helpers, so they come out alike for the three shapes. Parts read with "!" have to be there, and
 * a record without them makes the mapper throw.
 */
import { Product } from '../../core/models/product';
import type { EventRecord, Money, OrderRecord, Party, SentOrder, SubscriptionRecord } from '../../core/rest/answers';
import { eventAddress, eventTimes } from '../../content';
import { Event } from '../../kit/sold/event';
import { wholeAddress } from '../../locations';
import { PaymentMethod, type PaymentMethodRecord } from '../../shared/payment-method';
import { ConfirmationDetails, type GiftDetails } from './confirmation-details';

/*
 * Each kind of purchase has a record of its own. A confirmation without goods or prices would be none, so a record that
 * lacks them is not read at all.
 */

const methodFrom = (record: PaymentMethodRecord | null | undefined) => (record ? new PaymentMethod(record) : undefined);

/** What a line costs with its tax. */
const priceOf = (line: { readonly subtotal_amount?: Money; readonly tax_amount?: Money }): number =>
  (line.subtotal_amount?.units ?? 0) + (line.tax_amount?.units ?? 0);

/**
 * Missing fields stay undefined, but the party itself has to exist.
 */
export const receiverFields = (receiver: Party) => ({
  paymentReceiverName: receiver.name,
  paymentReceiverAddress: receiver.full_address,
  paymentReceiverEmail: receiver.email,
  paymentReceiverPhoneNumber: receiver.phone_number,
});

export function confirmationFromProductOrder(order: OrderRecord): ConfirmationDetails {
  // The store may be absent. Spreading undefined below gives an empty object, so its fields become
  // undefined and nothing throws.
  const { payment_receiver: store, gift_details: gift } = order;
  // The store keeps its address one level deeper than other parties do, so full_address is lifted
  // up for receiverFields. An empty postal address becomes undefined, and the sender's email is
  // taken from the acting person before the paying party.
  return new ConfirmationDetails({
    purchaseId: order.id,
    contextType: 'products',
    offerType: order.type,
    createdAt: order.created_at,
    lineItems: order.single_product_orders!.map((row) => ({
      description: row.product?.name,
      price: row.price,
      quantity: row.quantity,
      spo: Product.fromSpo(row),
    })),
    paymentMethod: methodFrom(order.payment_method),
    prettyType: order.pretty_type,
    deliveryAddress: wholeAddress(order.delivery_address) || undefined,
    billingAddress: wholeAddress(order.billing_address) || undefined,
    deliveryWindow: order.delivery_window,
    priceDescriptors: order.price_descriptors,
    customMessage: order.message_from_payment_receiver,
    ...receiverFields({ ...store, full_address: store?.address?.full_address }),
    paymentReceiverId: store?.id,
    paymentReceiverCoordinates: store?.address?.location?.coordinates,
    paymentReceiverTimezone: store?.timezone ?? undefined,
    noteFromPaymentSender: order.order_note ?? '',
    paymentSenderEmail: order.payment_sender_actor?.email ?? order.payment_sender?.email,
    giftDetails: gift ? { name: gift.gift_name, phoneNumber: gift.gift_phone_number, note: gift.gift_note } : undefined,
    shippingInformation: order.shipping_information,
    orderStatusLog: order.order_status_log,
    deliveryId: order.delivery_service_delivery_id,
    preApprovalStoreCredit: order.pre_approval_store_credit,
    totalAmount: order.total_amount,
    storeCreditUsed: order.store_credit_used,
  });
}

/** The recipient of a gift card; nobody when its buyer keeps it. */
function giftFrom({ order_item_metadata: gift, sender }: SentOrder): GiftDetails | undefined {
  // Without metadata the three names are undefined, and no gift comes of it.
  const { to, email, note } = (gift ?? {}) as { to?: string; email?: string; note?: string | null };
  return note || (email && email !== sender?.email) ? { name: to, email, note } : undefined;
}

/** What is bought by itself, and what its order says of it. */
const THINGS = {
  'gift-card': (order: SentOrder) => ({ giftDetails: giftFrom(order) }),
  event: (order: SentOrder) => {
    // Missing metadata becomes an empty record, so a ticket without times can still be confirmed.
    const event = new Event((order.order_item_metadata ?? {}) as EventRecord);
    return {
      eventTimes: eventTimes(event, order.receiver?.id),
      eventAddress: eventAddress(event, order.receiver?.id),
      eventLink: event.onlineAddress,
    };
  },
};

/**
 * The kind picks the function in THINGS that adds the gift or the event's time and place. The rest
 * is the same for both.
 */
export function confirmationFromPaymentSystemOrder(
  contextType: keyof typeof THINGS,
  order: SentOrder,
): ConfirmationDetails {
  // The additions are spread last, so they would win over a field of the same name above them.
  return new ConfirmationDetails({
    purchaseId: order.id,
    contextType,
    lineItems: order.order_items!.map((line) => ({
      description: line.description,
      price: priceOf(line),
      quantity: line.number_of_units,
    })),
    paymentMethod: methodFrom(order.payment_method),
    priceDescriptors: order.payment_details!.price_descriptors,
    ...receiverFields(order.receiver!),
    paymentSenderEmail: order.sender!.email,
    ...THINGS[contextType](order),
  });
}

/**
 * No cycle counts as a month, and "quarter" gives "Every quarter". The words stand in the place of
 * a quantity, so a line reads "Monthly x $24.00".
 */
const howOften = (cycle?: string | null) => (!cycle || cycle === 'month' ? 'Monthly' : `Every ${cycle}`);

/**
 * A subscription has no lines of its own, so the plan becomes the single one. The prices below it
 * come from the invoice for the current period, without which the mapper throws.
 */
export function confirmationFromSubscription(subscription: SubscriptionRecord): ConfirmationDetails {
  const plan = subscription.plan_details!;
  return new ConfirmationDetails({
    purchaseId: String(subscription.id),
    contextType: 'wine-club',
    lineItems: [
      {
        description: plan.friendly_name,
        price: String(plan.display_amount?.units ?? ''),
        quantity: howOften(plan.cycle),
      },
    ],
    paymentMethod: methodFrom(subscription.payment_method),
    priceDescriptors: subscription.invoice_for_current_period!.payment_details!.price_descriptors,
    ...receiverFields(subscription.offerer!),
    paymentSenderEmail: subscription.subscriber!.email,
  });
}
