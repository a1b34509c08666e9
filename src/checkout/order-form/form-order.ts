import { Injectable, computed, inject, linkedSignal, signal } from '@angular/core';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import { CartOrders } from '../../core/cart/order/cart-orders';
import { OrderDraft } from '../../core/cart/order/order-draft';
import { OrderState } from '../../core/cart/order/order-state';
import type { Identifier } from '../../core/models/product';
import type { OrderTotals, PlacedOrder } from '../../core/rest/answers';
import { Refusal, isEnvelope, isRefusal } from '../../core/rest/request-outcome';
import { jsonText } from '../../shared/plain-data';
import { API_ERROR, apiCodeMatch } from '../../shared/result-codes';
import { PurchaseEnd } from '../framework/purchase-end';
import { parseErrorMessage } from '../framework/checkout-errors';
import type { Orderable, Priced } from '../framework/checkout-strategy';
import { CheckoutTotal, TOTAL_CHANGED } from '../framework/checkout-total';
import { OrderPlacing } from '../framework/order-placing';
import { OrderSource } from '../framework/order-source';
import { CartToBuy } from '../strategies/cart/cart-to-buy';
import { orderLines } from '../strategies/cart/order-lines';
import { paymentData } from '../strategies/cart/payment-data';
import { OrderedCart } from '../strategies/cart/ordered-cart';
import { TermsLoader } from '../strategies/products/order-terms';
import { FormPayment } from './form-payment';
import { OrderForm } from './order-form';
import { OrderTimes } from './order-times';

/** What the customer has to settle before the order can go on. */
export type Concern =
  | { readonly kind: 'time' }
  | { readonly kind: 'coupon'; readonly reason: string }
  | { readonly kind: 'fee'; readonly reason: string; readonly amount: number };

const NO_TERMS = 'Failed retrieving checkout options, please try again';
const UNAPPLIED_CODE = 'You have an unapplied Promo Code. In order to apply it, press the Apply button.';

/** What the form's order costs, and how it is placed: with the total that is on the screen, and once. */
@Injectable()
export class FormOrder implements Priced, Orderable {
  private readonly analytics = inject(AnalyticsManager);
  private readonly cartToBuy = inject(CartToBuy);
  private readonly purchaseEnd = inject(PurchaseEnd);
  private readonly draft = inject(OrderDraft);
  private readonly form = inject(OrderForm);
  private readonly orders = inject(CartOrders);
  private readonly orderState = inject(OrderState);
  private readonly payment = inject(FormPayment);
  private readonly orderedCart = inject(OrderedCart);
  private readonly placing = inject(OrderPlacing);
  private readonly source = inject(OrderSource);
  private readonly termsLoader = inject(TermsLoader);
  private readonly times = inject(OrderTimes);
  private readonly total = inject(CheckoutTotal);

  /** Missing when the line broke, and the order was found later. */
  private answer?: PlacedOrder;

  readonly estimate = this.cartToBuy.estimate;
  /** About the way that is chosen: another one has none yet. */
  readonly concern = linkedSignal<unknown, Concern | undefined>({
    source: () => this.form.offerType(),
    computation: () => undefined,
  });
  /** Once he has agreed to pay it, nobody asks again. */
  readonly acceptsDeliveryFee = signal(false);
  /** The form shows what is missing once the shopper has tried to order. */
  readonly formSubmitted = signal(false);

  /** Only what the shopper and the cart decide: what an answer brings along must not ask for the next. */
  readonly priceQuestion = computed(() => {
    const { form } = this;
    const lines = orderLines(this.cartToBuy.products());
    if (this.cartToBuy.obstacle() || !form.customer().isLoggedIn) return undefined;
    const { start } = form.cart.deliveryWindow;
    // "Now" is what is meant without a time, too.
    const appointment = form.offerType() === 'delivery' && start && start !== 'Now' ? start : '';
    const { shipping_option, transaction_options } = form.choices();
    return jsonText([
      ...[lines, form.offerType(), form.address(), appointment],
      ...[form.tip()?.amount, form.cart.promo_code || '', form.usesStoreCredit()],
      ...[shipping_option, transaction_options],
    ]);
  });

  /** What the customer settles himself. The cart also changes without him. */
  private readonly decisions = computed(() => {
    const { form } = this;
    return jsonText([
      ...[
        form.offerType(),
        form.address()?.id,
        form.phone(),
        form.birthday(),
        form.payment()?.identifier,
        this.times.chosen(),
      ],
      ...[form.choices(), form.cart.promo_code, form.typedCode(), form.usesStoreCredit(), this.cartToBuy.isUpdating()],
    ]);
  });

  /** What the server, or the form, said to the latest attempt. It stays until the customer changes something. */
  readonly refusal = linkedSignal({ source: this.decisions, computation: () => '' });

  /** Whether the total of this very order is on the screen. */
  readonly isReady = computed(
    () =>
      this.total.isSettled() &&
      !this.placing.isUnread() &&
      !this.cartToBuy.isUpdating() &&
      !this.cartToBuy.tooFew() &&
      !this.times.isMissing() &&
      !this.total.answer()?.delivery_fee?.prevent_sale,
  );

  paymentSubmit(): Promise<void> {
    return this.placing.press(this, {
      mayOrder: () => this.mayOrder(),
      begin: () => this.refusal.set(''),
      finish: (orderId) => this.finish(orderId),
      refuse: (failure) => {
        this.analytics.trackEvent({ category: 'Payment', action: 'error' });
        this.refusal.set(parseErrorMessage(failure).message);
      },
    });
  }

  async askTotal(run: AbortSignal): Promise<OrderTotals> {
    this.concern.set(undefined);
    const terms = await this.askTerms();
    run.throwIfAborted();
    this.form.terms.set(terms);
    this.times.settle(terms.windows);
    try {
      const { credit, conditions } = this.settled();
      const total = await this.orders.getTotals(
        { address: this.form.address() && { ...this.form.address() } },
        credit,
        this.source.sourceURL,
        ...conditions,
      );
      run.throwIfAborted();
      // The only way to send it needs no choice, and is counted in before anybody orders.
      const [only, ...others] = total.shipping_options ?? [];
      if (only && !others.length && !total.shipping_option) this.form.choose({ shipping_option: only.code });
      this.concern.set(this.concernAbout(total));
      return total;
    } catch (failure) {
      if (!run.aborted) this.concern.set(this.concernOf(failure));
      throw failure;
    }
  }

  async placeOrder(): Promise<Identifier> {
    const payment = await this.payment.settle();
    // A refusal may mean that these no longer hold.
    this.termsLoader.forget();
    this.answer = undefined;
    const { id, default_address, billing_address, storeCredits } = this.form.customer();
    const customer = {
      id,
      phone_number: this.form.phone(),
      address: { ...default_address },
      billing_address,
      payment_method: paymentData(payment),
      storeCredits,
    };
    return this.orderedCart.place(async () => {
      // The cart may have changed in another window since the tap.
      if (!this.isReady()) throw new Refusal(TOTAL_CHANGED);
      const { credit, conditions } = this.settled();
      const answer = await this.orders.generateOrder(customer, this.source.sourceURL, credit, ...conditions);
      // Some refusals come as a success without an order.
      if (!(answer as Partial<PlacedOrder>).order) throw new Refusal(parseErrorMessage(answer).message);
      this.answer = answer as PlacedOrder;
      return this.answer.order.id;
    });
  }

  findPlacedOrder(): Promise<Identifier | undefined> {
    return this.orderedCart.find();
  }

  beginNext(): Promise<boolean> {
    return this.orderedCart.beginNext(() => this.form.finish());
  }

  private finish(orderId: Identifier): void {
    this.analytics.trackView({ title: 'Confirmation', path: 'confirmation' });
    this.analytics.trackEvent({ category: 'Confirmation', action: 'success', label: this.source.sourceURL });
    const found = { order: { id: orderId, payment_receiver: { id: this.form.merchant().id } } };
    this.form.finish();
    this.purchaseEnd.renewPage({ id: orderId, context: 'products' });
    if (!this.placing.isLeft) this.purchaseEnd.openOlder(this.answer ?? found);
  }

  /** Trackers learn what was missing, and the rows tell the customer. */
  private mayOrder(): boolean {
    this.formSubmitted.set(true);
    const [missing] = this.form.missing();
    if (missing) this.analytics.trackException({ description: `Order without ${missing}`, fatal: false });
    else if (this.form.typedCode().trim()) this.refusal.set(UNAPPLIED_CODE);
    else return this.isReady();
    return false;
  }

  /** Writes what was worked out to where the order is made of. */
  private settled() {
    const { form } = this;
    this.orderState.setTip(form.tip()?.amount);
    const product = this.cartToBuy.products()[0];
    return {
      credit: form.usesStoreCredit(),
      conditions: [form.shippingCode(), form.orderOptions(), false, product] as const,
    };
  }

  private async askTerms() {
    const { form } = this;
    const order = this.draft.generateCartStructure(false, this.cartToBuy.products()[0]);
    const question = { receiverId: form.merchant().id, offerType: form.offerType(), address: form.address(), order };
    try {
      return await this.termsLoader.load({ ...question, guestToken: undefined });
    } catch (failure) {
      throw isRefusal(failure) ? failure : new Refusal(NO_TERMS);
    }
  }

  private concernAbout({ delivery_fee: fee }: OrderTotals): Concern | undefined {
    if (this.form.offerType() !== 'delivery') return undefined;
    if (this.times.isMissing()) return this.times.wasAsked() ? undefined : { kind: 'time' };
    if (!fee || fee.force_delivery_fee) return undefined;
    const { amount, prevent_sale, reason = '' } = fee;
    if (prevent_sale) return { kind: 'fee', reason, amount: 0 };
    return amount > 0 && !this.acceptsDeliveryFee() ? { kind: 'fee', reason, amount } : undefined;
  }

  private concernOf(failure: unknown): Concern | undefined {
    const code = isEnvelope(failure) ? failure.result : undefined;
    if (apiCodeMatch(code, API_ERROR.couponMinimumNotReached)) {
      return { kind: 'coupon', reason: parseErrorMessage(failure).message };
    }
    return apiCodeMatch(code, API_ERROR.noDeliveryAttThisTime) && this.times.isMissing() ? { kind: 'time' } : undefined;
  }
}
