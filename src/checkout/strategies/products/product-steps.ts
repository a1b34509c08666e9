/*
 * Turns the state of the order into the sections and steps that a products checkout shows. Steps
 * read their values from signals of the order and the cart, and their callbacks write the
 * shopper's choices back to the order. Such a write makes the computed steps that read it build
 * anew, so the list follows the order without being told. While the handover is unknown, the list
 * is cut down to what settles it; after that come payment, options, birthday and summary. Tips and
 * time windows may also move the shopper on, once the choice is stored.
 */
import { Injectable, computed, inject } from '@angular/core';
import { SellerConfig } from '../../../core/configuration/seller-config';
import { CountItemsPipe } from '../../../kit/display/count-items.pipe';
import { type CheckoutSection, type CheckoutStepConfig, checkoutStep } from '../../../kit/steps/checkout-step';
import type { CheckoutOfferType } from '../../../kit/steps/checkout-status';
import type { PaymentMethod } from '../../../shared/payment-method';
import { StepPosition } from '../../framework/step-position';
import { ContactDetailsComponent } from '../../steps/contact-details/contact-details.component';
import { CurbsidePickupComponent } from '../../steps/curbside/curbside-pickup.component';
import { DateHandlerComponent } from '../../steps/date/date-handler.component';
import { DeliveryTimesComponent } from '../../steps/delivery-times/delivery-times.component';
import { TransactionOptionsComponent } from '../../steps/options/transaction-options.component';
import { OrderNotesComponent } from '../../steps/order-notes/order-notes.component';
import { orderSummarySection } from '../../steps/order-summary/order-summary-section';
import { GuestPaymentMethodStepComponent } from '../../steps/payment-method/guest-payment-method-step.component';
import { PaymentMethodStepComponent } from '../../steps/payment-method/payment-method-step.component';
import { ShippingMethodComponent } from '../../steps/shipping-method/shipping-method.component';
import { PromotionalSmsOptInComponent } from '../../steps/sms-marketing/promotional-sms-opt-in.component';
import { TipComponent } from '../../steps/tip/tip.component';
import { isTipAllowed } from '../../steps/tip/tip-levels';
import { CartToBuy } from '../cart/cart-to-buy';
import { commonSteps } from '../common/common-steps';
import { ProductOrder } from './product-order';

/** The steps of a checkout of products, as far as they are known. */
@Injectable()
export class ProductSteps {
  private readonly order = inject(ProductOrder);
  private readonly cartToBuy = inject(CartToBuy);
  private readonly position = inject(StepPosition);
  private readonly config = inject(SellerConfig);
  /**
   * Called while the object is being built, so the order must be injected above this field: fields
   * are initialised from top to bottom.
   */
  private readonly common = commonSteps({
    handover: this.order.handover,
    choose: (patch) => this.order.choose(patch),
  });

  /**
   * The pipe is used as a plain object here, outside a template, to make the subtitle from the
   * same products that are listed.
   */
  readonly orderSummarySection = computed<CheckoutSection>(() =>
    orderSummarySection({
      context: 'products',
      items: this.cartToBuy.products(),
      subtitle: new CountItemsPipe().transform(this.cartToBuy.products(), 'Item'),
      warningMessage: this.order.availabilityMessage(),
    }),
  );

  private readonly isGuest = computed(() => this.order.status().customer.isGuestCustomerCheckout);

  /**
   * Reads fields that are declared further down. This works because a computed runs at its first
   * read, not when it is declared; reading it in a field initialiser above them would fail.
   */
  readonly sections = computed<readonly CheckoutSection[]>(() =>
    this.isGuest()
      ? [{ section: 'Your Contact Details', steps: [this.contactDetailsStep()] }, ...this.orderSections()]
      : this.orderSections(),
  );

  /**
   * Has two shapes, decided by whether the handover is known. Guests get no phone number,
   * marketing or birthday step in either of them.
   */
  private readonly orderSections = computed<readonly CheckoutSection[]>(() => {
    // Without a known handover there is nothing to choose times, shipping or payment for, so the
    // list ends early. A choice of 'delivery' gives offer type, address and summary; another
    // choice, or none, gives offer type and summary.
    if (!this.order.handover.isKnown()) {
      const isToBeDelivered = this.order.offerChoice() === 'delivery';
      // Spread into a new object, so that the address opens by itself only here. The shared step,
      // which handoverSteps uses later, stays as it is.
      const address = isToBeDelivered ? [{ ...this.common.address(), expandByDefault: true }] : [];
      return [{ section: 'Order Info', steps: [this.common.offerType(), ...address] }, this.orderSummarySection()];
    }
    // From here on the offer type is the one in the order's data, not the bare choice that the
    // branch above looks at.
    const offerType = this.order.data().offer_type;
    const isTipped = isTipAllowed(this.cartToBuy.merchant(), offerType);
    // A section without steps stays in the list with an empty array. A guest whose order has no
    // options still gets five sections here, with 'More Options' and 'Birthday' empty.
    return [
      {
        section: 'Order Info',
        steps: [
          this.common.offerType(),
          ...this.handoverSteps(offerType),
          ...(this.isGuest() ? [] : [this.common.phoneNumber(), this.smsMarketingStep()]),
        ],
      },
      { section: 'Payment Method', steps: [this.paymentMethodStep(), ...(isTipped ? [this.tipStep()] : [])] },
      { section: 'More Options', steps: this.order.options().length ? [this.transactionOptionsStep()] : [] },
      { section: 'Birthday', steps: this.isGuest() ? [] : [this.birthdayAtStep()] },
      this.orderSummarySection(),
    ];
  });

  /**
   * The details stored here carry the guest's token, which ProductPayment hands on when a guest
   * pays by wallet.
   */
  private readonly contactDetailsStep = computed(() =>
    checkoutStep({
      value: 'contact_details',
      component: ContactDetailsComponent,
      params: { onGuestCustomerTokenChanged: (guestCustomerDetails) => this.order.choose({ guestCustomerDetails }) },
      alwaysOpen: true,
      hideHeader: true,
    }),
  );

  private readonly smsMarketingStep = computed(() =>
    checkoutStep({
      value: 'sms_marketing',
      component: PromotionalSmsOptInComponent,
      params: { smsMarketingAdded: (sms_marketing) => this.order.choose({ sms_marketing }) },
      alwaysOpen: true,
      hideHeader: true,
    }),
  );

  /**
   * A missing date is passed as an empty string, so the component gets a string in either case.
   */
  private readonly birthdayAtStep = computed(() =>
    checkoutStep({
      value: 'date_of_birth',
      component: DateHandlerComponent,
      params: { initialDate: this.order.data().date_of_birth ?? '' },
      callbacks: { dateChanged: (date_of_birth) => this.order.choose({ date_of_birth }) },
    }),
  );

  private readonly orderNoteStep = computed(() =>
    checkoutStep({
      value: 'order_note',
      component: OrderNotesComponent,
      params: {
        titlePrefix: this.config.isDistributor ? '' : 'Add note to the store',
        notesAdded: this.addNote,
      },
    }),
  );

  /**
   * Shown only while the order has a curbside option, see handoverSteps.
   */
  private readonly curbsidePickupStep = computed(() =>
    checkoutStep({
      value: 'curbside_pickup',
      component: CurbsidePickupComponent,
      params: {
        curbsidePickup: this.order.curbsideOption(),
        // Only the fact is stored, not the option: null becomes false, anything else true.
        curbsidePickupClick: (option) => this.order.choose({ curbside_pickup: option !== null }),
      },
    }),
  );

  private readonly shippingMethodStep = computed(() =>
    checkoutStep({
      value: 'shipping_method',
      component: ShippingMethodComponent,
      params: {
        shippingOptions: this.order.shippingOptions(),
        // The order keeps the code alone; the option itself can be found again among
        // shippingOptions.
        optionSelected: ({ code }) => this.order.choose({ shipping_option: code }),
        notesAdded: this.addNote,
      },
    }),
  );

  /**
   * Both variants bear the value 'credit_card', and ProductPayment looks the shown step up by it.
   * For a new card it also demands the guest component: with another class there, the payment ends
   * in a refusal.
   */
  private readonly paymentMethodStep = computed(() => {
    // A method without an identifier clears the choice, since null becomes undefined.
    const creditCardAdded = ({ identifier }: PaymentMethod) => this.order.choose({ payment: identifier ?? undefined });
    return this.isGuest()
      ? checkoutStep({
          value: 'credit_card',
          component: GuestPaymentMethodStepComponent,
          params: { creditCardAdded },
          hideHeader: true,
          force_display: true,
        })
      : checkoutStep({
          value: 'credit_card',
          component: PaymentMethodStepComponent,
          params: { creditCardAdded, allowWalletPayments: true },
        });
  });

  private readonly tipStep = computed(() =>
    checkoutStep({
      value: 'tip',
      component: TipComponent,
      params: {
        currentSubtotal: this.cartToBuy.subtotal(),
        // The tip is stored before the step is left. Without advance it is stored too, but the
        // shopper stays where he is.
        tipSelected: (tip, advance) => {
          this.order.tipWith(tip);
          if (advance) this.position.moveOn('tip');
        },
      },
    }),
  );

  private readonly transactionOptionsStep = computed(() =>
    checkoutStep({
      value: 'transaction_options',
      component: TransactionOptionsComponent,
      params: {
        options: this.order.options(),
        // Reduces the options to their keys. Taking the last one away stores an empty list, not
        // undefined.
        optionsAdded: (options) => this.order.choose({ transaction_options: options.map(({ key }) => key) }),
      },
      alwaysOpen: true,
    }),
  );

  /**
   * Shared by the note step and the shipping method step. Both write the same field, so the later
   * text replaces the earlier one.
   */
  private readonly addNote = (order_note: string): void => this.order.choose({ order_note });

  /**
   * Picks the steps by offer type. Whatever is neither 'shipping' nor 'delivery', undefined
   * included, gets the steps of a pickup.
   */
  private handoverSteps(offerType: CheckoutOfferType | undefined): readonly CheckoutStepConfig[] {
    const [gift, note] = [this.common.gift(), this.orderNoteStep()];
    // The separate note step is left out because the shipping method step takes the note itself.
    if (offerType === 'shipping') return [this.common.address(), gift, this.shippingMethodStep()];
    if (offerType === 'delivery') return [this.common.address(), this.timesStep('delivery_times'), gift, note];
    const curbside = this.order.curbsideOption() ? [this.curbsidePickupStep()] : [];
    return [this.timesStep('pickup_dates'), ...curbside, gift, note];
  }

  /**
   * One component serves both kinds of times. The value is the name of the step and also the key
   * under which the choice is stored, so the two can't drift apart.
   */
  private timesStep(value: 'pickup_dates' | 'delivery_times'): CheckoutStepConfig {
    return checkoutStep({
      value,
      component: DeliveryTimesComponent,
      params: {
        options: this.order.terms()?.windows,
        gone: this.order.time().gone,
        windowSelected: (window, advance) => {
          // For 'pickup_dates' with advance set, this stores { pickup_dates: { window, isByHand:
          // false } } and moves on. Without advance, isByHand is true and the step stays open.
          this.order.choose({ [value]: { window, isByHand: !advance } });
          if (advance) this.position.moveOn(value);
        },
      },
    });
  }
}
