/*
 * Takes a cart of products from its price to the placed order. ProductOrder holds what was
 * decided; askTotal turns that into requests, puts the store's terms back into it and returns the
 * total, while placeOrder settles the payment first and lets OrderedCart do the sending. The
 * classes share their state through signals, so a new choice reaches the price question, the steps
 * and the completeness check without a call from here. finish clears what was kept for the
 * purchase.
 */
import { Injectable, computed, effect, inject } from '@angular/core';
import { AnalyticsManager } from '../../../core/analytics/analytics-manager';
import { CouponStoreService } from '../../../core/cart/order/coupon-store.service';
import type { Identifier, Product } from '../../../core/models/product';
import { sameId } from '../../../core/models/same-id';
import type { OrderTotals } from '../../../core/rest/answers';
import { isEnvelope } from '../../../core/rest/request-outcome';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { ShownSteps } from '../../../kit/steps/shown-steps';
import { jsonText } from '../../../shared/plain-data';
import { API_ERROR, apiCodeMatch } from '../../../shared/result-codes';
import { CheckoutChoices } from '../../framework/checkout-choices';
import type { CheckoutError } from '../../framework/checkout-errors';
import type { CheckoutStrategy } from '../../framework/checkout-strategy';
import { CheckoutTotal } from '../../framework/checkout-total';
import { OrderSource } from '../../framework/order-source';
import { CartToBuy } from '../cart/cart-to-buy';
import { CheckoutStore } from '../cart/checkout-store';
import { OrderedCart } from '../cart/ordered-cart';
import type { CheckoutData } from '../../../kit/steps/checkout-status';
import { formatCustomer, formatOrder } from './order-request';
import { TermsLoader } from './order-terms';
import { PriceReductions } from './price-reductions';
import { ProductOrder } from './product-order';
import { ProductPayment } from './product-payment';
import { ProductSteps } from './product-steps';

/** A cart of products that is picked up, delivered or shipped. */
@Injectable()
export class ProductCheckout implements CheckoutStrategy {
  private readonly vornNet = inject(VornNetService);
  private readonly analytics = inject(AnalyticsManager);
  private readonly source = inject(OrderSource);
  private readonly total = inject(CheckoutTotal);
  private readonly choices = inject(CheckoutChoices);
  private readonly coupons = inject(CouponStoreService);
  private readonly cartToBuy = inject(CartToBuy);
  private readonly termsLoader = inject(TermsLoader);
  private readonly orderedCart = inject(OrderedCart);
  private readonly order = inject(ProductOrder);
  private readonly payment = inject(ProductPayment);
  private readonly steps = inject(ProductSteps);
  private readonly shownSteps = inject(ShownSteps);

  readonly canSupportGuestCheckout = true;
  readonly isLoaded = this.cartToBuy.isLoaded;
  readonly obstacle = this.cartToBuy.obstacle;
  readonly tooFew = this.cartToBuy.tooFew;
  readonly status = this.order.status;
  readonly sections = this.steps.sections;
  readonly orderSummarySection = this.steps.orderSummarySection;

  readonly priceQuestion = this.order.priceQuestion;
  /**
   * Both values go into one text, so that readers are notified when one of them differs and not
   * merely because it was worked out again.
   */
  readonly decisions = computed(() => jsonText([this.order.coupon(), this.cartToBuy.isUpdating()]));
  readonly estimate = this.cartToBuy.estimate;

  readonly summaryActions = inject(PriceReductions);

  /**
   * Without a total yet, the delivery fee cannot hold the order back, as the optional chain gives
   * undefined. A time that the store no longer offers does hold it back, until the shopper chooses
   * another or the order goes a different way.
   */
  readonly isComplete = computed(
    () =>
      !this.summaryActions.isRedeeming() &&
      // A change that the server has not taken yet would be missing from the order.
      !this.cartToBuy.isUpdating() &&
      this.order.data().offer_type !== undefined &&
      !this.order.time().gone &&
      !this.total.answer()?.delivery_fee?.prevent_sale,
  );

  constructor() {
    // Injected for its construction alone: nothing here calls it.
    inject(CheckoutStore);
    // Each reading of the cart makes new lines of it.
    effect(() => this.tellAvailability(this.cartToBuy.products(), this.total.answer()?.products));
  }

  /**
   * The address is checked before anything is counted, since the outcome may decide how the order
   * is sent. An aborted run ends by throwing after each wait, so it returns no total.
   */
  async askTotal(run: AbortSignal): Promise<OrderTotals> {
    const { handover } = this.order;
    await handover.checkAddress();
    run.throwIfAborted();
    try {
      // The await is needed: without it a rejected count would leave the method without passing
      // through the catch below.
      return await this.count(run);
    } catch (failure) {
      // A run that was aborted must not change the way of the order, so this comes before delivery
      // is given up.
      run.throwIfAborted();
      const isTooFar = isEnvelope(failure) && apiCodeMatch(failure.result, API_ERROR.noDelivery);
      // When the server refuses delivery to the address and the handover can do without it, the
      // total is counted once more. That second count is outside the try, so its failure goes
      // straight to the caller.
      if (isTooFar && handover.giveUpDelivery()) return this.count(run);
      throw failure;
    }
  }

  private async count(run: AbortSignal): Promise<OrderTotals> {
    const { order, cartToBuy } = this;
    // For any way but delivery the address stays out of the question, so that choosing another one
    // does not make the loader ask for terms again.
    const address = order.offerChoice() === 'delivery' ? order.address() : undefined;
    const guestToken = order.data().guestCustomerDetails?.guestCustomerToken;
    // The order is formatted here for its products and again below for the total, because the
    // terms set in between can change its options and its time.
    const terms = await this.termsLoader.load({
      receiverId: cartToBuy.paymentReceiverId(),
      offerType: order.data().offer_type!,
      address,
      order: this.formatOrder(),
      guestToken,
    });
    // The terms must not be set by a run that was aborted while they were loading: they would
    // replace those of a later one.
    run.throwIfAborted();
    // From here on the defaults are those of these terms, also in what is sent.
    order.latestTerms.set(terms);
    const total = await this.vornNet.transactions.getTotal(
      this.formatCustomer(order.data()),
      this.formatOrder(),
      this.source.transactionData,
      this.source.sourceURL,
      cartToBuy.cart()?.cart_id,
      guestToken,
    );
    run.throwIfAborted();
    return total;
  }

  /** A guest has all his steps before him, and none of them kept him from going on. */
  ensureCanInitiatePlaceOrder(): void {
    // The check below concerns guests only; for other customers this returns at once.
    if (!this.order.status().customer.isGuestCustomerCheckout) return;
    // Every step is asked, since each marks what it lacks.
    const [incomplete] = this.steps
      .sections()
      .flatMap(({ steps }) => steps)
      .filter(({ value }) => this.shownSteps.find(value)?.reflectCheckoutError?.() === false);
    // Only an explicit false counts as incomplete. A step that is not shown, or that has no such
    // check, gives undefined and passes. The first one in the order of the sections supplies the
    // message and the value that the error carries.
    if (incomplete) {
      const { value } = incomplete;
      const message = this.shownSteps.find(value)?.mistake?.() ?? 'Please fill in all required information';
      const error: CheckoutError = { message, value };
      throw error;
    }
  }

  /** Only who answers the question about text messages in this checkout is signed up, or off: he may have answered elsewhere. */
  private formatCustomer(data: CheckoutData): ReturnType<typeof formatCustomer> {
    return { ...formatCustomer(data), sms_marketing: this.order.choices().sms_marketing };
  }

  /**
   * The payment is settled first, and its result replaces the card in the data, which is read
   * after that wait. If settling fails, nothing has been sent and the loaded terms are kept.
   */
  async placeOrder(): Promise<Identifier> {
    const credit_card = await this.payment.settle();
    const data = { ...this.order.data(), credit_card };
    // What is on the screen now, whatever changes until it is sent.
    const request = [
      this.formatCustomer(data),
      this.formatOrder(),
      this.source.transactionData,
      this.source.sourceURL,
      this.cartToBuy.cart()?.cartId,
      data.guestCustomerDetails?.guestCustomerToken,
    ] as const;
    // A refusal may mean that these no longer hold.
    this.termsLoader.forget();
    // The request is already built at this point; the callback only sends it and takes the id out
    // of the answer.
    return this.orderedCart.place(async () => (await this.vornNet.transactions.placeOrder(...request)).order.id);
  }

  findPlacedOrder(): Promise<Identifier | undefined> {
    return this.orderedCart.find();
  }

  /**
   * The clearing is handed over as a callback, so OrderedCart decides whether and when it runs.
   */
  beginNext(): Promise<boolean> {
    return this.orderedCart.beginNext(() => this.finish());
  }

  finish(): void {
    this.cartToBuy.finish();
    this.choices.forget();
    this.coupons.discardStowedCoupon();
  }

  trackBeginCheckout(): void {
    this.analytics.beginCheckout(this.cartToBuy.products());
  }

  /** Each line says whether it can be sent to where the order goes. */
  private tellAvailability(lines: readonly Product[], answers: OrderTotals['products'] = []): void {
    // The lines are changed in place. One that the total does not mention gets an empty text,
    // which also removes what an earlier total said about it.
    for (const line of lines) {
      const answer = answers.find(({ option_id }) => sameId(option_id, line.currentOptionId));
      line.shipping_availability = answer?.shipping_availability ?? '';
    }
  }

  /**
   * Takes the same lines as the price question of ProductOrder, productsInStock, so that what is
   * asked about and what is sent agree.
   */
  private formatOrder() {
    return formatOrder(this.order.data(), this.cartToBuy.productsInStock(), this.order.shippingCode());
  }
}
