/*
 * Carries a business's order from the first look at the cart to the placed order. It tells the
 * checkout what stands in the way, which words to show and what to ask the price for, mostly by
 * combining signals of the order, the cart and the supply link. Asking for the total first fetches
 * the supplier's current terms and puts them into the shared PurchaseOrder, so that the day shown
 * and the day sent agree. Before placing, the clock is looked at again, and a day that has shifted
 * stops the order. Sending, finding and following up an order go through OrderedCart.
 */
import { Injectable, computed, inject } from '@angular/core';
import { AnalyticsManager } from '../../../core/analytics/analytics-manager';
import { SellerConfig } from '../../../core/configuration/seller-config';
import { CustomerManager } from '../../../core/customer/customer-manager';
import type { Identifier } from '../../../core/models/product';
import type { OrderTotals } from '../../../core/rest/answers';
import { Refusal } from '../../../core/rest/request-outcome';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { costsAnything } from '../../../kit/price-lines/price-lines';
import { latestLoad } from '../../../kit/state/latest-load';
import { EntityMetadataService } from '../../../kit/supply-link/entity-metadata.service';
import { unlinkedStore } from '../../../kit/supply-link/unlinked-store';
import { CheckoutChoices } from '../../framework/checkout-choices';
import type { CheckoutStrategy, Obstacle, OrderWords } from '../../framework/checkout-strategy';
import { CheckoutTotal } from '../../framework/checkout-total';
import { CheckoutVisit } from '../../framework/checkout-visit';
import { OrderSource } from '../../framework/order-source';
import { inWords } from '../../steps/supply-terms/distributor-delivery-day.component';
import { CartToBuy } from '../cart/cart-to-buy';
import { CheckoutStore } from '../cart/checkout-store';
import { OrderedCart } from '../cart/ordered-cart';
import { PurchaseOrder } from './purchase-order';
import { PurchaseOrderSteps } from './purchase-order-steps';

/**
 * Serves both directions: as the terms of a release and as the end of the note when goods are sent
 * to storage.
 */
const STORAGE_FEES = 'All standard Bill and Store fees will apply.';
const MIXED =
  'You can either checkout the items that have been held on storage or the items you’ve just added to cart. Please update your cart accordingly.';

/** A business buys for one of its stores, from the supplier who owns the site. */
@Injectable()
export class PurchaseOrderCheckout implements CheckoutStrategy {
  private readonly vornNet = inject(VornNetService);
  private readonly analytics = inject(AnalyticsManager);
  private readonly config = inject(SellerConfig);
  private readonly customers = inject(CustomerManager);
  private readonly link = inject(EntityMetadataService);
  private readonly source = inject(OrderSource);
  private readonly visit = inject(CheckoutVisit);
  private readonly choices = inject(CheckoutChoices);
  private readonly cartToBuy = inject(CartToBuy);
  private readonly orderedCart = inject(OrderedCart);
  private readonly order = inject(PurchaseOrder);
  private readonly steps = inject(PurchaseOrderSteps);
  private readonly total = inject(CheckoutTotal);

  /** A sales representative who has not chosen a store yet gets the first of his stores. */
  private readonly buyer = latestLoad<unknown>();
  /**
   * Concerns logged-in customers only; for others the question of the buyer is passed over and the
   * cart's own obstacle counts.
   */
  private readonly lacksBuyer = computed(() => this.visit.customer().isLoggedIn && !this.order.buyer());

  /**
   * Waits for a buyer only while the load is running. A failed load counts as loaded, so that the
   * obstacle with its retry can be shown.
   */
  readonly isLoaded = computed(
    () => this.cartToBuy.isLoaded() && !(this.lacksBuyer() && this.buyer.state() === 'loading'),
  );
  /**
   * The first hit wins: a refused link, then a missing buyer, then whatever the cart reports.
   */
  readonly obstacle = computed<Obstacle | undefined>(() => {
    if (this.link.isRefused()) return unlinkedStore();
    if (!this.lacksBuyer()) return this.cartToBuy.obstacle();
    // There is something to retry only after a failure. If the load went well and brought no
    // buyer, the text stands alone.
    const retry = this.buyer.state() === 'failed' ? () => void this.buyer.retry() : undefined;
    return { text: 'Please choose the store that you are buying for.', retry };
  });
  readonly tooFew = this.cartToBuy.tooFew;
  readonly status = this.order.status;
  readonly sections = this.steps.sections;
  readonly orderSummarySection = this.steps.orderSummarySection;
  /** To a store that nobody knows, the answer would say once more what the obstacle does. */
  readonly priceQuestion = computed(() => (this.link.isRefused() ? undefined : this.order.priceQuestion()));
  readonly decisions = computed(() => String(this.cartToBuy.isUpdating()));
  readonly estimate = this.cartToBuy.estimate;
  /**
   * A mixed cart is never complete; its note in words tells the shopper to sort it out.
   */
  readonly isComplete = computed(() => !this.cartToBuy.isUpdating() && !this.order.isMixed());

  /**
   * The order of the cases matters: a mixed cart is dealt with before either storage case, and a
   * release returns before the delivery day comes into play.
   */
  readonly words = computed<OrderWords>(() => {
    if (this.order.isMixed()) return { button: 'Place Order', priceNote: MIXED };
    if (this.order.isReleaseFromStorage()) {
      return {
        button: 'Release from storage',
        terms: STORAGE_FEES,
        hidesPrices: !costsAnything(this.total.priceLines()),
      };
    }
    const [missed, day] = [this.order.missedDay(), this.order.data().delivery_date];
    // The space after the missed-day sentence belongs to the condition, so a note without that
    // sentence doesn't begin with a blank.
    const note = `${missed ? `${this.tooLate(missed, day)} ` : ''}The prices below are based on the expected delivery date.`;
    if (this.order.isSendToStorage()) return { button: 'Send To Storage', priceNote: `${note} ${STORAGE_FEES}` };
    return { button: 'Place Order', priceNote: note };
  });

  /**
   * The store is injected without being kept, which still makes the injector create it along with
   * this checkout.
   */
  constructor() {
    inject(CheckoutStore);
    // Looked at once, at construction. The promise can be let go because its outcome is read from
    // the state of the load.
    if (this.lacksBuyer()) void this.buyer.run(() => this.customers.maybeLoadAdditionalResources());
  }

  /**
   * Needs a buyer, whose id names the store in the first request. The steps can't be swapped:
   * terms are fetched, then stored, and only then is the order formatted for the total.
   */
  async askTotal(run: AbortSignal): Promise<OrderTotals> {
    const { actualEntity } = this.config;
    const link = await this.vornNet.Customer.getMerchantMetadata(actualEntity, this.order.buyer()!.id);
    // A run may be given up while the terms are on their way. Stopping here keeps its late answer
    // from overwriting the terms or the link.
    run.throwIfAborted();
    // From here on the day of the delivery is that of these terms, also in what is sent.
    this.order.latestTerms.set(link.entity_metadata ?? {});
    // Without a link nobody knows how this business may pay.
    if (!this.link.hasLinkMetadata) this.link.useLink(link);
    return this.vornNet.transactions.getTotal(
      this.order.formatCustomer(),
      this.order.formatOrder(),
      this.source.transactionData,
    );
  }

  /**
   * Compares the day before and after the clock is looked at, so the first read has to come first.
   * If it was 2027-03-09 and is now 2027-03-10, the order is refused and the sentence names both
   * days. Without an earlier day there is nothing to miss, and the check passes.
   */
  ensureCanInitiatePlaceOrder(): void {
    const read = this.order.data().delivery_date;
    this.order.lookAtClock();
    const day = this.order.data().delivery_date;
    if (read && day !== read) throw new Refusal(this.tooLate(read, day));
  }

  async placeOrder(): Promise<Identifier> {
    // What is on the screen now, whatever changes until it is sent.
    const request = [
      this.order.formatCustomer(),
      this.order.formatOrder(),
      this.source.transactionData,
      this.source.sourceURL,
      this.cartToBuy.cart()?.cartId,
    ] as const;
    // The request is already fixed when this function is handed over, so OrderedCart can start it
    // later without picking up newer choices.
    return this.orderedCart.place(async () => (await this.vornNet.transactions.placeOrder(...request)).order.id);
  }

  findPlacedOrder(): Promise<Identifier | undefined> {
    return this.orderedCart.find();
  }

  /**
   * Passes the clearing up along as a callback and leaves it to OrderedCart when to call it.
   */
  beginNext(): Promise<boolean> {
    return this.orderedCart.beginNext(() => this.finish());
  }

  /**
   * Clears the cart's side and the shopper's choices together, so neither is carried into the next
   * order alone.
   */
  finish(): void {
    this.cartToBuy.finish();
    this.choices.forget();
  }

  trackBeginCheckout(): void {
    this.analytics.beginCheckout(this.cartToBuy.products());
  }

  /**
   * Goods sent to storage aren't brought on that day, so only the prices are spoken of. Otherwise
   * the new day is added if there is one; without it the sentence ends after the missed day.
   */
  private tooLate(missed: string, day: string | undefined): string {
    if (this.order.isSendToStorage()) return `It is too late for the prices of ${inWords(missed)}.`;
    return `It is too late for ${inWords(missed)}${day ? `: your order would come on ${inWords(day)}` : ''}.`;
  }
}
