/*
 * Turns the plain fields of a purchase into the headings, texts and yes-or-no answers that its
 * pages need. The getters start mainly from contextType and, for products, from offerType; the
 * private names lookup turns these two into a pair of titles, and further getters build on one
 * another from there. The getters cache and change nothing: each computes its answer from the
 * fields when read, so there is no order of calls to keep.
 */
import type { Identifier, Product } from '../../core/models/product';
import type { OrderRecord, PriceDescriptor, ScheduleWindow } from '../../core/rest/answers';
import { costsAnything } from '../../kit/price-lines/price-lines';
import type { PaymentMethod } from '../../shared/payment-method';
import type { ConfirmedKind } from '../../shared/purchase-kinds';
import { recordModel } from '../../shared/record-model';
import type { Charge } from '../charges/charge';

export interface ConfirmationLineItem {
  readonly description?: string;
  /**
   * isEventRsvp puts this through Number, so 0, "0" and a missing price all count as free.
   */
  readonly price?: number | string;
  /** A number, or how often it comes: "Monthly". */
  readonly quantity?: number | string;
  /** The ordered product, in an order of products. */
  readonly spo?: Product;
}

export interface GiftDetails {
  readonly name?: string;
  readonly phoneNumber?: string;
  /** Gift cards travel by mail. */
  readonly email?: string;
  readonly note?: string | null;
}

export interface ConfirmationFields {
  readonly purchaseId: string;
  /**
   * Decides which table names reads: BY_OFFER_TYPE for products, BY_KIND for the others.
   */
  readonly contextType: ConfirmedKind;
  /** How products are handed over: "pick_up", "delivery", "scheduled", "shipping" or "purchase_order". */
  readonly offerType?: string;
  readonly createdAt?: string;
  readonly lineItems?: readonly ConfirmationLineItem[];
  readonly paymentMethod?: PaymentMethod;
  readonly prettyType?: string;
  readonly deliveryAddress?: string;
  readonly billingAddress?: string;
  readonly deliveryWindow?: ScheduleWindow | null;
  readonly priceDescriptors?: readonly PriceDescriptor[] | null;
  /** The store's words to the buyer, as HTML. */
  readonly customMessage?: string | null;
  readonly paymentReceiverId?: Identifier;
  readonly paymentReceiverName?: string;
  readonly paymentReceiverAddress?: string | null;
  readonly paymentReceiverEmail?: string | null;
  readonly paymentReceiverPhoneNumber?: string | null;
  /** Longitude first. */
  readonly paymentReceiverCoordinates?: readonly [number, number];
  readonly paymentReceiverTimezone?: string;
  readonly noteFromPaymentSender?: string | null;
  readonly paymentSenderEmail?: string;
  readonly giftDetails?: GiftDetails;
  /** When the event takes place for which tickets were bought. */
  readonly eventTimes?: string;
  readonly eventAddress?: string;
  /** Where those meet who take part from elsewhere. */
  readonly eventLink?: string;
  readonly shippingInformation?: OrderRecord['shipping_information'];
  readonly orderStatusLog?: OrderRecord['order_status_log'];
  /** The order's delivery at the delivery service, by which it can be tracked. */
  readonly deliveryId?: string | null;
  /** Store credit that the order earns once the store accepts it. */
  readonly preApprovalStoreCredit?: number | null;
  readonly totalAmount?: number;
  readonly storeCreditUsed?: number;
  readonly paymentScheduledFor?: string | null;
  readonly item?: Charge;
}

interface Names {
  readonly header: string;
  readonly title: string;
}

/**
 * Both payment kinds must point to this very object, because isChargeOrOnAccountPaymentContext
 * compares by identity; an equal copy would not count as a payment.
 */
const PAYMENT: Names = { header: 'Payment', title: 'Payment' };

/** Products are named by the way in which they are handed over. */
const BY_KIND: Readonly<Record<Exclude<ConfirmedKind, 'products'>, Names>> = {
  'gift-card': { header: 'eGift Card', title: 'eGift Card Order' },
  event: { header: 'Event Ticket', title: 'Event Ticket Order' },
  'wine-club': { header: 'Subscription', title: 'Subscription Order' },
  charge: PAYMENT,
  'on-account-payment': PAYMENT,
};

/**
 * Partial, because offerType is free text: an unlisted value finds undefined, and the titles then
 * fall back to empty text.
 */
const BY_OFFER_TYPE: Readonly<Partial<Record<string, Names>>> = {
  pick_up: { header: 'Pick Up', title: 'Pick Up Order' },
  delivery: { header: 'Delivery', title: 'Delivery Order' },
  scheduled: { header: 'Scheduled Delivery', title: 'Delivery Order' },
  shipping: { header: 'Shipping', title: 'Shipping Order' },
  purchase_order: { header: 'Purchase Order', title: 'Purchase Order' },
};

/**
 * Pick-ups and shipping are left out, so they get no delivery day even when a window is set.
 */
const DELIVERED = ['purchase_order', 'delivery', 'scheduled'];

/** A purchase of any kind, with the words and the parts that its confirmation and the order's pages show. */
export class ConfirmationDetails extends recordModel<ConfirmationFields>() {
  get isChargeContext(): boolean {
    return this.contextType === 'charge';
  }

  get isChargeOrOnAccountPaymentContext(): boolean {
    return this.names === PAYMENT;
  }

  get isPurchaseOrder(): boolean {
    return this.offerType === 'purchase_order';
  }

  get isDeliveryOrPurchaseOrder(): boolean {
    return DELIVERED.includes(this.offerType ?? '');
  }

  get isScheduledPayment(): boolean {
    // The date alone is not enough; an order of products with paymentScheduledFor still gets the
    // usual thanks.
    return this.isChargeOrOnAccountPaymentContext && Boolean(this.paymentScheduledFor);
  }

  get hasSubHeading(): boolean {
    return this.isChargeOrOnAccountPaymentContext;
  }

  /**
   * Ids shorter than eight characters stay whole: 77001 remains 77001, while 1234567890 becomes
   * 12345678.
   */
  get shortId(): string {
    return String(this.purchaseId).slice(0, 8);
  }

  get subHeading(): string {
    return `View Payment #${this.shortId}`.toUpperCase();
  }

  get receiptMessage(): string {
    const copy = this.isPurchaseOrder ? 'order' : 'receipt';
    return `A copy of your ${copy} has been sent to ${this.paymentSenderEmail || 'your email'}`;
  }

  get hasCustomMessage(): boolean {
    return this.contextType === 'products' && Boolean(this.customMessage);
  }

  get hasNoteFromPaymentSender(): boolean {
    return Boolean(this.noteFromPaymentSender);
  }

  get paymentMethodText(): string {
    const method = this.paymentMethod;
    if (!method) return '';
    // Has to come before the other texts, or a free ticket would show whatever info its method
    // carries.
    if (method.token === 'free_token') return 'Free Ticket';
    // Falls back from left to right. ?? passes over null and undefined only, so an empty
    // friendlyInfo would still win over ownName.
    return method.friendlyInfo ?? method.ownName ?? `${method.typeName} - ${method.formattedNumber(false)}`;
  }

  get orderDetailsHeader(): string {
    return this.names?.header ?? '';
  }

  /**
   * Pick-up order 77001 gives "THANK YOU! WE'VE RECEIVED YOUR PICK UP ORDER #77001"; a scheduled
   * payment gives "THANK YOU FOR SCHEDULING YOUR PAYMENT" without an id, which subHeading carries
   * in short form.
   */
  get thankYouTitleType(): string {
    const type = this.isEventRsvp ? 'Event RSVP Order' : (this.names?.title ?? '');
    const thanks = this.isScheduledPayment ? 'THANK YOU FOR SCHEDULING YOUR ' : "THANK YOU! WE'VE RECEIVED YOUR ";
    return thanks + type.toUpperCase() + (this.isChargeOrOnAccountPaymentContext ? '' : ` #${this.purchaseId}`);
  }

  get orderDetailsTitle(): string {
    if (this.offerType === 'pick_up') return 'Pick Up at';
    return this.isDeliveryOrPurchaseOrder ? 'Delivery scheduled to' : '';
  }

  get paymentTitle(): string {
    return this.isChargeContext ? 'Pay to' : 'From';
  }

  get isReleaseFromStorage(): boolean {
    return this.hasStorageAction('release_from_storage');
  }

  get isSendToStorage(): boolean {
    return this.hasStorageAction('put_in_storage');
  }

  /** Nothing was paid: somebody only said that he comes. */
  get isEventRsvp(): boolean {
    return this.contextType === 'event' && !(this.lineItems ?? []).some(({ price }) => Number(price));
  }

  /** Where something was paid, the summary has the number of tickets. */
  get guests(): number {
    // Quantities may be words, and Number("Monthly") is NaN, which would spoil the sum; || 0 makes
    // it count as nothing. Quantities 2, "3" and "Monthly" give 5.
    const counts = this.isEventRsvp ? (this.lineItems ?? []).map(({ quantity }) => Number(quantity) || 0) : [];
    return counts.reduce((sum, count) => sum + count, 0);
  }

  get shouldShowPriceDescriptors(): boolean {
    // Prices are left out for an RSVP, and for a release from storage that costs nothing; a
    // release with a fee still shows them.
    return !this.isEventRsvp && (!this.isReleaseFromStorage || costsAnything(this.priceDescriptors));
  }

  get shouldShowPaymentMethodDetails(): boolean {
    return !this.isPurchaseOrder && this.paymentMethod !== undefined;
  }

  get shouldShowDeliveryDay(): boolean {
    // The word "Now" counts as a window here too; an order put into storage shows no day even with
    // one.
    return this.isDeliveryOrPurchaseOrder && Boolean(this.deliveryWindow) && !this.isSendToStorage;
  }

  get shouldShowDeliveryHours(): boolean {
    return this.shouldShowDeliveryDay && !this.isPurchaseOrder;
  }

  get shouldShowPickUpTime(): boolean {
    return this.offerType === 'pick_up' && Boolean(this.deliveryWindow);
  }

  /** "Now" was the day of the order, however late one looks at it. */
  get scheduledWindow(): Exclude<ScheduleWindow, 'Now'> | undefined {
    const { deliveryWindow, createdAt } = this;
    if (deliveryWindow !== 'Now') return deliveryWindow ?? undefined;
    // Without createdAt there is no day to put in place of "Now", so the window is left undefined.
    return createdAt ? { start: createdAt, end: '' } : undefined;
  }

  get hasGiftDetails(): boolean {
    return this.giftDetails !== undefined;
  }

  get giftNote(): string {
    return this.giftDetails?.note ?? '';
  }

  get hasGiftNote(): boolean {
    return this.hasGiftDetails && this.giftNote !== '';
  }

  private get names(): Names | undefined {
    // BY_KIND has no entry for products, which its type excludes, so this check has to come first.
    return this.contextType === 'products' ? BY_OFFER_TYPE[this.offerType ?? ''] : BY_KIND[this.contextType];
  }

  private hasStorageAction(action: string): boolean {
    // One matching line is enough to mark the whole order. Only purchase orders are looked at,
    // whatever the lines of other orders say.
    return this.isPurchaseOrder && (this.lineItems ?? []).some(({ spo }) => spo?.stored_item_action === action);
  }
}
