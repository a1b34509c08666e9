/*
 * Combines the shopper's kept choices with defaults from the customer, the merchant, the store's
 * terms and the last total into one set of computed values. Choices go in through choose and come
 * back through the choices signal; the terms are set from outside once they are loaded. From these
 * follow data, which is shown and sent, and priceQuestion, which tells when a new total is due.
 * The two are kept apart, because data also depends on answers of the server and the question must
 * not.
 */
import { Injectable, computed, inject, linkedSignal, signal } from '@angular/core';
import { CouponStoreService } from '../../../core/cart/order/coupon-store.service';
import { SellerConfig } from '../../../core/configuration/seller-config';
import type { OrderOption } from '../../../core/rest/answers';
import type { CheckoutData, CheckoutOfferType, CheckoutStatus, TipLevel } from '../../../kit/steps/checkout-status';
import { jsonText } from '../../../shared/plain-data';
import { CheckoutChoices } from '../../framework/checkout-choices';
import { CheckoutTotal } from '../../framework/checkout-total';
import { CheckoutVisit } from '../../framework/checkout-visit';
import { StepsConfig } from '../../framework/steps-config';
import { offeredPayments, paymentInForce } from '../../steps/payment-method/offered-payments';
import { defaultTip, isTipAllowed, tipLevels } from '../../steps/tip/tip-levels';
import { CartToBuy } from '../cart/cart-to-buy';
import { orderLines } from '../cart/order-lines';
import { handover } from '../common/handover';
import { type OrderTime, type TimeQuestion, orderTime } from './chosen-window';
import type { OrderTerms } from './order-terms';
import type { ProductChoices } from './product-choices';

/** Under which name the time of an order is kept. A parcel has none. */
const TIMES: Partial<Record<CheckoutOfferType, 'delivery_times' | 'pickup_dates'>> = {
  delivery: 'delivery_times',
  pick_up: 'pickup_dates',
};

const isCurbside = ({ key }: OrderOption) => key.toLowerCase().includes('curbside');

/** The order as it stands: what the shopper chose and the defaults for the rest, as it is shown and as it is sent. */
@Injectable()
export class ProductOrder {
  private readonly visit = inject(CheckoutVisit);
  private readonly config = inject(SellerConfig);
  private readonly choicesKept = inject(CheckoutChoices);
  private readonly total = inject(CheckoutTotal);
  private readonly steps = inject(StepsConfig);
  private readonly cartToBuy = inject(CartToBuy);

  /**
   * Follows the stowed coupon but can be overwritten; a later change of the stowed one replaces
   * what was set here.
   */
  readonly coupon = linkedSignal(inject(CouponStoreService).stowed);
  /** What the store offers with this order; nothing until it has answered for the first time. */
  readonly latestTerms = signal<OrderTerms | undefined>(undefined);
  /**
   * Terms loaded for another way are held back. After a change from delivery to pick-up this is
   * undefined until the new terms arrive, so delivery windows do not appear as pick-up times.
   */
  readonly terms = computed(() => {
    const terms = this.latestTerms();
    return terms?.offerType === this.offerType() ? terms : undefined;
  });

  readonly choices = computed(() => this.choicesKept.of<ProductChoices>(this.visit.purchase()));

  readonly handover = handover({
    choices: this.choices,
    merchant: this.cartToBuy.merchant,
    canBePickedUp: () => this.cartToBuy.merchant().pickup,
    // Delivery and shipping are named together even if the merchant has just one of them.
    ways: () => {
      const { delivery, shipping } = this.cartToBuy.merchant();
      return delivery || shipping ? ['delivery', 'shipping'] : [];
    },
  });
  readonly offerChoice = this.handover.offerChoice;
  readonly address = this.handover.address;
  private readonly offerType = this.handover.offerType;

  /**
   * Starts from the stored choice and lets paymentInForce settle it against what is offered to
   * this customer, so the payment can differ from the choice.
   */
  private readonly payment = computed(() => {
    const customer = this.visit.customer();
    const methods = offeredPayments(customer, this.config);
    return paymentInForce(methods, this.choices().payment, customer.isGuestCustomerCheckout);
  });

  private readonly tip = computed<TipLevel | undefined>(() => {
    const merchant = this.cartToBuy.merchant();
    if (!isTipAllowed(merchant, this.offerType()) || !this.steps.isEnabled('tip')) return undefined;
    const tip = this.choices().tips?.[this.offerType()!];
    // A tip chosen for this way wins over the merchant's default for it.
    const key = tip?.key ?? defaultTip(merchant, this.offerType());
    // The level is looked up anew among those for the current subtotal, so of the kept tip only
    // the key and the amount count. A key that is not among them gives no tip.
    return tipLevels(merchant, this.cartToBuy.subtotal(), tip?.amount).find((level) => level.key === key);
  });

  readonly isStoreCreditOffered = computed(
    () =>
      !this.cartToBuy.cart()?.hasGiftCards() && this.visit.customer().enableStoreCreditUse(this.cartToBuy.merchant()),
  );

  /**
   * The wish alone is not enough: if the cart gets gift cards later, the credit is no longer used,
   * though the choice stays kept.
   */
  private readonly usesStoreCredit = computed(
    () => this.isStoreCreditOffered() && Boolean(this.choices().store_credit),
  );

  readonly options = computed(() => (this.terms()?.options ?? []).filter((option) => !isCurbside(option)));
  readonly curbsideOption = computed(() => this.terms()?.options.find(isCurbside));

  /**
   * Has three outcomes: the option if it was accepted, null if it was declined, undefined if
   * nobody has answered yet. In the request null and undefined both leave it out, but here the
   * answer "no" stays distinct from no answer.
   */
  private readonly curbside = computed(() => {
    const isChosen = this.choices().curbside_pickup;
    return isChosen ? this.curbsideOption() : isChosen === false ? null : undefined;
  });

  readonly shippingOptions = computed(() => this.total.answer()?.shipping_options ?? undefined);
  /** The method that was chosen, until the server has counted: from then on the one that it counted with. */
  readonly shippingCode = computed(() =>
    this.total.isOpen() ? this.choices().shipping_option : this.total.answer()?.shipping_option?.code,
  );
  /**
   * Falls back on the method that the total was counted with when the code is not in the list.
   */
  private readonly shippingOption = computed(
    () =>
      this.shippingOptions()?.find(({ code }) => code === this.shippingCode()) ??
      this.total.answer()?.shipping_option ??
      undefined,
  );

  /** What the store says about the way of these goods to this address. */
  readonly availabilityMessage = computed(() => this.total.answer()?.shipping_availability_message ?? undefined);

  /**
   * An undecided way is treated like shipping, which has no entry in TIMES, so the key is
   * undefined for both.
   */
  private readonly timesKey = computed(() => TIMES[this.offerType() ?? 'shipping']);
  /**
   * A linked signal, because orderTime needs its own previous result. If window A was in force and
   * the store's new list lacks it, the value becomes { gone: A } instead of the first window
   * offered, and ProductCheckout is not complete.
   */
  readonly time = linkedSignal<TimeQuestion, OrderTime>({
    source: () => {
      const key = this.timesKey();
      // Where the store has switched the step off, nobody reads the time, and none can be chosen.
      const isRead = key && this.steps.isEnabled(key);
      // The address is part of the text for delivery only. Another address therefore makes another
      // way, and a window read under the old one no longer binds; for pick-up the address changes
      // nothing.
      const way = isRead ? jsonText([key, key === 'delivery_times' && this.address()?.full_address]) : undefined;
      return { offered: this.terms()?.windows, chosen: isRead ? this.choices()[key] : undefined, way };
    },
    computation: orderTime,
  });

  /**
   * A choice comes before the customer's record, and the record before nothing at all. The time is
   * stored under the name that belongs to the way, so at most one of delivery_times and
   * pickup_dates is present.
   */
  readonly data = computed<CheckoutData>(() => {
    const choices = this.choices();
    const customer = this.visit.customer();
    const offerType = this.offerType();
    const key = this.timesKey();
    return {
      offer_type: offerType,
      address: this.address(),
      billingAddress: customer.billing_address,
      credit_card: this.payment(),
      store_credit: this.usesStoreCredit(),
      coupon: this.coupon(),
      phone_number: choices.phone_number ?? customer.phone_number,
      sms_marketing: choices.sms_marketing ?? customer.sms_marketing,
      order_note: choices.order_note,
      gift_data: choices.gift_data,
      tip: this.tip(),
      ...(key && { [key]: this.time().window }),
      shipping_option: offerType === 'shipping' ? this.shippingOption() : undefined,
      transaction_options: this.options().filter(
        ({ key, required }) => required || choices.transaction_options?.includes(key),
      ),
      curbside_pickup: offerType === 'pick_up' ? this.curbside() : undefined,
      // A birthday is a day of the calendar, whatever time the record gives it.
      date_of_birth: choices.date_of_birth ?? customer.date_of_birth?.split('T')[0],
      guestCustomerDetails: customer.isGuestCustomerCheckout ? choices.guestCustomerDetails : undefined,
    };
  });

  readonly status = computed<CheckoutStatus>(() => ({
    order: this.cartToBuy.products(),
    customer: this.visit.customer(),
    merchant: this.cartToBuy.merchant(),
    checkoutData: this.data(),
  }));

  /** Only what the shopper and the cart decide: what an answer brings along must not ask for the next. */
  readonly priceQuestion = computed(() => {
    const { customer } = this.visit;
    const products = orderLines(this.cartToBuy.productsInStock());
    const offerChoice = this.offerChoice();
    const address = offerChoice === 'delivery' ? this.address() : undefined;
    const isGuest = customer().isGuestCustomerCheckout;
    const token = this.choices().guestCustomerDetails?.guestCustomerToken;
    // A guest is known by his token, anyone else by being logged in with his record ready.
    const isKnown = isGuest ? token : customer().isLoggedIn && customer().isReady;
    // No question is asked while the cart has an obstacle, no way is chosen, the buyer is unknown
    // or a delivery lacks its address.
    if (this.cartToBuy.obstacle() || !offerChoice || !isKnown || (offerChoice === 'delivery' && !address))
      return undefined;
    const { delivery_times, pickup_dates, shipping_option, transaction_options, curbside_pickup, tips } =
      this.choices();
    // Read from the choices and not from time, whose default comes with the terms and would change
    // the question by its own answer.
    const window = offerChoice === 'delivery' ? delivery_times : pickup_dates;
    // As text, equal decisions make an equal question, so recomputing it does not notify readers.
    // The order note, the gift details and the phone number are not in it: changing them asks for
    // no new total.
    return jsonText([
      ...[products, offerChoice, address, token, window, shipping_option, transaction_options, curbside_pickup],
      ...[this.payment()?.identifier, this.usesStoreCredit(), this.coupon(), tips, this.cartToBuy.subtotal()],
    ]);
  });

  /** Each way of getting the order has a tip of its own, and a default. */
  tipWith(tip: TipLevel): void {
    // While no way is decided there is nothing to keep the tip under, and it is dropped. Otherwise
    // the tips of the other ways are copied along, since the patch replaces the whole record.
    const offerType = this.offerType();
    if (offerType) this.choose({ tips: { ...this.choices().tips, [offerType]: tip } });
  }

  /**
   * Changes are kept under the current purchase, the same key that choices reads from.
   */
  choose(patch: Partial<ProductChoices>): void {
    this.choicesKept.change<ProductChoices>(this.visit.purchase(), patch);
  }
}
