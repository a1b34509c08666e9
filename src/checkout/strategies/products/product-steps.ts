import { Injectable, computed, inject } from '@angular/core';
import { AnalyticsManager } from '../../../core/analytics/analytics-manager';
import { type CheckoutSection, type CheckoutStepConfig, checkoutStep } from '../../../kit/steps/checkout-step';
import { StepPosition } from '../../framework/step-position';
import { DeliveryTimesComponent } from '../../steps/delivery-times/delivery-times.component';
import { OfferTypeSelectorComponent } from '../../steps/offer-type/offer-type-selector.component';
import { OrderSummaryStepComponent } from '../../steps/order-summary/order-summary-step.component';
import { PaymentMethodStepComponent } from '../../steps/payment-method/payment-method-step.component';
import { CartToBuy } from './cart-to-buy';
import { ProductOrder } from './product-order';

/** The steps of a checkout of products, as far as they are known. */
@Injectable()
export class ProductSteps {
  private readonly order = inject(ProductOrder);
  private readonly cartToBuy = inject(CartToBuy);
  private readonly position = inject(StepPosition);
  private readonly analytics = inject(AnalyticsManager);

  readonly orderSummarySection = computed<CheckoutSection>(() => ({
    section: 'Order Summary',
    subtitle: `${this.cartToBuy.products().length} Items`,
    warningMessage: this.order.availabilityMessage(),
    steps: [
      checkoutStep({
        value: 'order_summary',
        component: OrderSummaryStepComponent,
        params: { items: this.cartToBuy.products() },
        alwaysOpen: true,
        hideIcon: true,
        hideHeader: true,
      }),
    ],
  }));

  readonly sections = computed<readonly CheckoutSection[]>(() => {
    const isKnown = this.order.isHandoverKnown();
    return [
      { section: 'Order Info', steps: [this.offerTypeStep(), ...(isKnown ? this.handoverSteps() : [])] },
      { section: 'Payment Method', steps: isKnown ? [this.paymentMethodStep()] : [] },
      this.orderSummarySection(),
    ];
  });

  private readonly offerTypeStep = computed(() =>
    checkoutStep({
      value: 'offerType',
      component: OfferTypeSelectorComponent,
      params: {
        availableOfferTypes: this.order.availableOfferTypes(),
        offerTypeSelected: (offer_type) => {
          this.order.choose({ offer_type });
          // An address that is known needs no step of its own.
          this.position.moveOn(offer_type === 'delivery' && this.order.address() ? 'address' : 'offerType');
          this.analytics.trackEvent({ category: 'Checkout', action: 'OfferTypeChanged', label: offer_type });
        },
      },
    }),
  );

  private readonly handoverSteps = computed<readonly CheckoutStepConfig[]>(() =>
    this.order.data().offer_type === 'pick_up' ? [this.timesStep('pickup_dates')] : [this.timesStep('delivery_times')],
  );

  private timesStep(value: 'pickup_dates' | 'delivery_times'): CheckoutStepConfig {
    return checkoutStep({
      value,
      component: DeliveryTimesComponent,
      params: {
        options: this.order.terms()?.windows,
        windowSelected: (window, advance) => {
          this.order.choose({ [value]: { window, isByHand: !advance } });
          if (advance) this.position.moveOn(value);
        },
      },
    });
  }

  private readonly paymentMethodStep = computed(() =>
    checkoutStep({
      value: 'credit_card',
      component: PaymentMethodStepComponent,
      params: { creditCardAdded: ({ identifier }) => this.order.choose({ payment: identifier ?? undefined }) },
    }),
  );
}
