import { Injectable, computed, effect, inject, signal, untracked } from '@angular/core';
import { CustomerService } from '../../account';
import { CouponStoreService } from '../../core/cart/order/coupon-store.service';
import { isWholeAddress } from '../../core/cart/order/order-draft';
import { OrderState } from '../../core/cart/order/order-state';
import { SellerConfig } from '../../core/configuration/seller-config';
import type { TipLevel } from '../../kit/steps/checkout-status';
import { isGiftCard } from '../../core/models/gift-card';
import { offerTypesOf } from '../../locations';
import { APPLE_PAY, ApplePayNativeService } from '../../payments';
import type { OfferType } from '../../shared/offer-types';
import { jsonText } from '../../shared/plain-data';
import { localStore } from '../../shared/storage';
import { CheckoutChoices } from '../framework/checkout-choices';
import { CheckoutTotal } from '../framework/checkout-total';
import { CheckoutVisit } from '../framework/checkout-visit';
import { offeredPayments, paymentInForce } from '../steps/payment-method/offered-payments';
import { defaultTip, isTipAllowed, tipLevels } from '../steps/tip/tip-levels';
import { CartToBuy } from '../strategies/cart/cart-to-buy';
import type { OrderTerms } from '../strategies/products/order-terms';
import type { ProductChoices } from '../strategies/products/product-choices';
import { OrderTimes } from './order-times';

/** The rows without which nothing can be ordered. */
export type Entry = 'address' | 'shipping' | 'phone' | 'birthday' | 'card' | 'billingAddress';

/** The app begins with it the next time. */
const LAST_OFFER_TYPE = 'lastPurchaseOfferType';

/**
 * The order as the app's own form shows it. What the shopper settles lies where all older screens have it, in the cart's
 * `OrderState`; what follows from it is worked out each time.
 */
@Injectable()
export class OrderForm {
  private readonly applePay = inject(ApplePayNativeService);
  private readonly choicesKept = inject(CheckoutChoices);
  private readonly config = inject(SellerConfig);
  private readonly coupons = inject(CouponStoreService);
  private readonly customers = inject(CustomerService);
  private readonly orderState = inject(OrderState);
  private readonly total = inject(CheckoutTotal);
  private readonly visit = inject(CheckoutVisit);
  private readonly cartToBuy = inject(CartToBuy);
  private readonly times = inject(OrderTimes);

  readonly cart = this.orderState.fields;
  readonly customer = this.visit.customer;
  readonly merchant = this.cartToBuy.merchant;
  readonly choices = computed(() => this.choicesKept.of<ProductChoices>(this.visit.purchase()));
  /** What the store offers with this order. */
  readonly terms = signal<OrderTerms | undefined>(undefined);

  readonly offerTypeOptions = computed(() => offerTypesOf(this.merchant()));
  /** The app may bring along what was chosen for another store. */
  readonly offerType = computed<OfferType>(() => {
    const open = this.offerTypeOptions();
    const wanted = [this.cart.offer_type as OfferType, 'delivery' as const, ...open];
    return wanted.find((type) => open.includes(type)) ?? 'pick_up';
  });
  /** Where the goods go. */
  readonly address = computed(() => (this.offerType() === 'pick_up' ? undefined : this.customer().default_address));
  readonly hasGiftCards = computed(() => this.cartToBuy.cart()?.hasGiftCards() ?? false);
  readonly onlyGiftCards = computed(() => this.hasGiftCards() && this.cartToBuy.products().every(isGiftCard));

  readonly allowsTip = computed(
    () => this.offerType() !== 'shipping' && isTipAllowed(this.merchant(), this.offerType()),
  );
  /** Each way of getting the order has a tip of its own; a share follows what the cart is worth. */
  readonly tip = computed<TipLevel | undefined>(() => {
    if (!this.allowsTip()) return undefined;
    const chosen = this.choices().tips?.[this.offerType()];
    const key = chosen?.key ?? defaultTip(this.merchant(), this.offerType());
    return this.tips(chosen?.amount).find((level) => level.key === key);
  });

  readonly tOptions = computed(() => {
    const terms = this.terms();
    return terms?.offerType === this.offerType() ? terms.options : [];
  });
  readonly orderOptions = computed(() => {
    const chosen = this.choices().transaction_options ?? [];
    return this.tOptions().filter(({ key, required }) => required || chosen.includes(key));
  });

  /** The latest answer may be about a parcel, and the present question about a delivery. */
  readonly shippingOptions = computed(
    () => (this.offerType() === 'shipping' && this.total.answer()?.shipping_options) || [],
  );
  /** The method that was chosen, until the server has counted: from then on the one that it counted with. */
  readonly shippingCode = computed(() => {
    if (this.offerType() !== 'shipping') return undefined;
    return this.total.isOpen() ? this.choices().shipping_option : this.total.answer()?.shipping_option?.code;
  });
  readonly shippingOption = computed(() => this.shippingOptions().find(({ code }) => code === this.shippingCode()));

  readonly showUserDefStoreCredit = computed(() => {
    const rules = this.merchant().storeCreditConfig;
    const isOffered = rules.user_defined_store_credit === true && this.customers.canPayWithStoreCredits(rules);
    return isOffered && this.customers.canUseStoreCredits(rules) && !this.hasGiftCards();
  });
  /** Nobody pays with credit whose switch he can't see. */
  readonly usesStoreCredit = computed(() => {
    const rules = this.merchant().storeCreditConfig;
    const isSettled = this.showUserDefStoreCredit() || !rules.user_defined_store_credit;
    return isSettled && this.customers.shouldUseStoreCredit(rules);
  });

  /** Apple Pay or the chosen card, as long as it is stored; else the default one. */
  readonly payment = computed(() => {
    const chosen = this.customers.cardChoice()?.val;
    if (chosen === APPLE_PAY) return this.applePay.placeholderFor(this.customer());
    return paymentInForce(offeredPayments(this.customer(), this.config, false), chosen);
  });
  /** As it was typed for this order; empty while it is no number. */
  private readonly typedPhone = signal<string | undefined>(undefined);
  readonly phone = computed(() => this.typedPhone() ?? this.customer().phone_number ?? '');
  private readonly hasBegun = signal(false);
  /** A day of the calendar, which his account keeps. */
  readonly birthday = computed(() => this.customer().date_of_birth?.slice(0, 10) ?? '');
  /** A code in the field that was not applied. */
  readonly typedCode = signal('');

  readonly missing = computed<readonly Entry[]>(() => {
    const isThere: Readonly<Record<Entry, boolean>> = {
      address: this.offerType() === 'pick_up' || isWholeAddress({ ...this.address() }),
      shipping: this.offerType() !== 'shipping' || this.shippingOption() !== undefined,
      phone: this.phone() !== '',
      birthday: !this.merchant().validate_date_of_birth_on_checkout || this.birthday() !== '',
      card: this.payment() !== undefined,
      billingAddress: isWholeAddress({ ...this.customer().billing_address }),
    };
    return (Object.keys(isThere) as Entry[]).filter((entry) => !isThere[entry]);
  });

  constructor() {
    // The order is made of what the cart says.
    effect(() => {
      if (this.cart.offer_type !== this.offerType()) this.cart.offer_type = this.offerType();
    });
    const addressNote = computed(
      () => {
        const { id, delivery_note } = this.customer().default_address ?? {};
        return { id, text: delivery_note ?? '' };
      },
      { equal: (one, other) => jsonText(one) === jsonText(other) },
    );
    effect(() => {
      const { text } = addressNote();
      if (!this.hasBegun()) return;
      // How to find the door comes with the address.
      untracked(() => this.orderState.setOrderNote(text, text !== ''));
    });
  }

  /** Another cart begins without the tip, the coupon and the gift of the one before. */
  begin(): void {
    if (this.choicesKept.begin(this.visit)) this.orderState.reset();
    this.hasBegun.set(true);
    this.cart.promo_code ||= this.coupons.getStowedCoupon();
  }

  changeOfferTypeTo(type: OfferType): void {
    this.choose({ shipping_option: undefined, transaction_options: undefined });
    this.times.begin();
    this.cart.offer_type = type;
    localStore.set(LAST_OFFER_TYPE, type);
  }

  /** All tips on offer, with what they come to. */
  tips(typed?: string | number): readonly TipLevel[] {
    return tipLevels(this.merchant(), this.cartToBuy.subtotal(), typed);
  }

  selectTip(tip: TipLevel): void {
    this.choose({ tips: { ...this.choices().tips, [this.offerType()]: tip } });
  }

  applyCoupon(): void {
    this.cart.promo_code = this.typedCode().trim();
    this.typedCode.set('');
  }

  removeCoupon(): void {
    this.cart.promo_code = '';
    this.typedCode.set('');
    this.coupons.discardStowedCoupon();
  }

  useStoreCredit(useCredit: boolean): void {
    this.customers.setStoreCredit(useCredit);
  }

  enterPhone(number: string | undefined): void {
    this.typedPhone.set(number ?? '');
  }

  /** A number that was typed for this order is the customer's from now on. */
  savePhone(): void {
    const number = this.typedPhone();
    if (number && number !== this.customer().phone_number) {
      void this.customers.changePhoneNumber(this.customer(), number);
    }
  }

  choose(patch: Partial<ProductChoices>): void {
    this.choicesKept.change<ProductChoices>(this.visit.purchase(), patch);
  }

  /** The order stands: the next one begins afresh. */
  finish(): void {
    this.cartToBuy.finish();
    this.choicesKept.forget();
    this.coupons.discardStowedCoupon();
    this.orderState.reset();
  }
}
