/*
 * Looks up a purchase by kind and number, reports it as a sale if it is one, and returns it in the
 * form that the page shows. A table holds for each kind how to fetch the record, how to map it and
 * how to count it, and find runs these steps in that table's terms. Callers with a kind from
 * outside should ask knows first, since find takes the entry for granted. The record passes
 * through untyped, so the functions of one entry have to agree on its shape.
 */
import { Injectable, inject } from '@angular/core';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { ProductList } from '../../core/models/product-list';
import type { ChargeRecord, OrderRecord, SentOrder, SubscriptionRecord } from '../../core/rest/answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { CustomerManager } from '../../core/customer/customer-manager';
import { answerWithin } from '../../shared/answer-within';
import type { PurchaseKind } from '../../shared/purchase-kinds';
import { confirmationFromCharge } from './charge-mappers';
import type { ConfirmationDetails } from './confirmation-details';
import { guestTokenFor } from '../../shared/guest-token';
import {
  confirmationFromPaymentSystemOrder,
  confirmationFromProductOrder,
  confirmationFromSubscription,
} from './purchase-mappers';
import { reportOnce } from './purchase-reports';

/**
 * How long a charge may wait for the customer's business to become known, in milliseconds.
 */
const BUSINESS_MS = 5000;

/** One kind of purchase: where its record comes from, and what is made of it. */
interface PurchaseSource<R> {
  /**
   * Gets the number from the page's address. A rejection ends find before anything is reported.
   */
  readonly fetch: (id: string) => PromiseLike<R>;
  readonly toDetails: (record: R) => ConfirmationDetails;
  /** Counts the sale. Payments of bills are none. */
  readonly report: ((record: R) => void) | undefined;
}

/**
 * Checks that the functions of one kind agree on the record R, then hides R so that different
 * kinds fit into one table.
 */
const source = <R>(kind: PurchaseSource<R>) => kind as PurchaseSource<unknown>;

/** Tickets and gift cards, under the numbers by which the checkout has named them. */
const soldIn = ({ order_items: lines }: SentOrder) =>
  (lines ?? []).map((line) => ({
    id: line.item_reference?.replace(/^lref_[^_]+_/, ''),
    name: line.description,
    quantity: line.number_of_units,
    price: line.subtotal_amount?.units,
  }));

/** Finds purchases of every kind. */
@Injectable({ providedIn: 'root' })
export class PurchaseSources {
  private readonly vornNet = inject(VornNetService);
  private readonly customers = inject(CustomerManager);
  private readonly config = inject(ConfigManagerService);
  private readonly analytics = inject(AnalyticsManager);

  /**
   * An arrow function in a field, as are the others here: they are passed on as bare values, and a
   * method would lose its "this". They also have to stand above sources, which reads them while
   * the object is being built.
   */
  private readonly fetchOrderHistory = (id: string) =>
    this.vornNet.orderHistory.fetchOrder(this.config.actualEntity, id, guestTokenFor(id));

  private readonly fetchFromPaymentSystemOrder = (id: string) =>
    this.vornNet.payments.getSentOrder(this.config.actualEntity, id);

  private readonly fetchFromSubscription = (id: string) => this.vornNet.getSubscription(id);

  /**
   * Charges are looked up under the customer's business, not under the configured entity. Without
   * a business no request is sent. The promise given to answerWithin never settles by itself, so
   * the outcome is left to the time limit and its message.
   */
  private readonly fetchFromCharge = (id: string) => {
    const { merchant } = this.customers.getCustomer();
    if (merchant?.id != null) return this.vornNet.charges.fetchSentCharge(merchant.id, id, { with_orders: false });
    // For whom a representative acts is known a moment after himself, and the page then asks anew.
    return answerWithin(BUSINESS_MS, new Promise<ChargeRecord>(() => undefined), 'Sign in with your business account.');
  };

  /**
   * The order's own store comes first, and the configured merchant stands in when the order names
   * none.
   */
  private readonly productsTrackPurchase = (order: OrderRecord) =>
    this.analytics.purchase({
      order_id: order.id,
      affiliation: order.payment_receiver?.id ?? this.config.currentMerchant?.id,
      total_amount: order.total_amount,
      tax: order.tax_amount,
      items: ProductList.fromSpos(order.single_product_orders ?? []),
    });

  /**
   * The total is that of the whole order, while soldIn lists its lines and cuts an item reference
   * such as lref_x_7 down to 7.
   */
  private readonly eventTrackPurchase = (order: SentOrder) =>
    this.analytics.eventPurchase(order, order.payment_details?.total_amount?.units, soldIn(order));

  private readonly giftCardTrackPurchase = (order: SentOrder) => this.analytics.giftCardPurchase(order, soldIn(order));

  /** The record also says who the member is, where he lives and how he pays, which is nobody else's business. */
  private readonly wineClubTrackPurchase = ({ id, invoice_for_current_period: invoice }: SubscriptionRecord) =>
    this.analytics.subscriptionSuccess({
      order_id: id,
      affiliation: this.config.currentMerchant?.id,
      total_amount: invoice?.payment_details?.total_amount?.units,
    });

  /**
   * The keys are also what knows accepts, so a new kind needs its entry here and nowhere else in
   * this class.
   */
  private readonly sources: Readonly<Record<PurchaseKind, PurchaseSource<unknown>>> = {
    products: source({
      fetch: this.fetchOrderHistory,
      toDetails: confirmationFromProductOrder,
      report: this.productsTrackPurchase,
    }),
    'gift-card': source({
      fetch: this.fetchFromPaymentSystemOrder,
      // Tickets and gift cards share a record shape, so the kind has to be told to the mapper.
      toDetails: (order: SentOrder) => confirmationFromPaymentSystemOrder('gift-card', order),
      report: this.giftCardTrackPurchase,
    }),
    event: source({
      fetch: this.fetchFromPaymentSystemOrder,
      toDetails: (order: SentOrder) => confirmationFromPaymentSystemOrder('event', order),
      report: this.eventTrackPurchase,
    }),
    'wine-club': source({
      fetch: this.fetchFromSubscription,
      toDetails: confirmationFromSubscription,
      report: this.wineClubTrackPurchase,
    }),
    invoice: source({
      fetch: this.fetchFromCharge,
      // An invoice is shown as a "charge", unlike the payment on account below, which keeps its
      // own name.
      toDetails: (charge: ChargeRecord) => confirmationFromCharge('charge', charge),
      report: undefined,
    }),
    'on-account-payment': source({
      fetch: this.fetchFromCharge,
      toDetails: (charge: ChargeRecord) => confirmationFromCharge('on-account-payment', charge),
      report: undefined,
    }),
  };

  /** The page's address may say anything. */
  knows(kind: string): boolean {
    // Own keys only: "constructor" or "toString" would pass an "in" check, and find would then get
    // no usable entry.
    return Object.hasOwn(this.sources, kind);
  }

  /** The purchase, which counts as a sale the first time. */
  async find(kind: PurchaseKind, id: string): Promise<ConfirmationDetails> {
    // Taken out of their entry, the functions run without a "this".
    const { fetch, toDetails, report } = this.sources[kind];
    const record = await fetch(id);
    // The kind is part of the key, so an event and a gift card with the same number count
    // separately. If report throws, reportOnce logs it and the details are still returned.
    if (report) reportOnce(`${kind} ${id}`, () => report(record));
    return toDetails(record);
  }
}
