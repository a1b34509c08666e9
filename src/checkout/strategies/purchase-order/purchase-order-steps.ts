/*
 * Lists the sections and steps of a business's order and ties them to PurchaseOrder. Steps that
 * depend on signals are computed and build anew when those change, while steps that read none are
 * made once as plain objects. Input goes to the order through choose and comes back through its
 * data. Some callbacks then move the shopper on to the next step. Storage decides which sections
 * are filled: payment terms drop out when everything comes from storage, and the storage toggle
 * appears only if the goods can be stored.
 */
import { Injectable, computed, inject } from '@angular/core';
import { SellerConfig } from '../../../core/configuration/seller-config';
import { CountItemsPipe } from '../../../kit/display/count-items.pipe';
import { type CheckoutSection, checkoutStep } from '../../../kit/steps/checkout-step';
import { StepPosition } from '../../framework/step-position';
import { OrderNotesComponent } from '../../steps/order-notes/order-notes.component';
import { orderSummarySection } from '../../steps/order-summary/order-summary-section';
import { PaymentMethodStepComponent } from '../../steps/payment-method/payment-method-step.component';
import { EditPhoneNumberComponent } from '../../steps/phone-number/edit-phone-number.component';
import { BillAndStoreToggleComponent } from '../../steps/supply-terms/bill-and-store-toggle.component';
import { DistributorAddressComponent } from '../../steps/supply-terms/distributor-address.component';
import { DistributorDeliveryDayComponent } from '../../steps/supply-terms/distributor-delivery-day.component';
import { DistributorPaymentTermsComponent } from '../../steps/supply-terms/distributor-payment-terms.component';
import { MissingBusinessAddressComponent } from '../../steps/supply-terms/missing-business-address.component';
import { TipComponent } from '../../steps/tip/tip.component';
import { CartToBuy } from '../cart/cart-to-buy';
import { PurchaseOrder } from './purchase-order';

/** The steps of a business's order. Where and when it comes is settled: these steps only say so. */
@Injectable()
export class PurchaseOrderSteps {
  private readonly order = inject(PurchaseOrder);
  private readonly cartToBuy = inject(CartToBuy);
  private readonly config = inject(SellerConfig);
  private readonly position = inject(StepPosition);

  readonly orderSummarySection = computed<CheckoutSection>(() => {
    const items = this.cartToBuy.products();
    const subtitle = new CountItemsPipe().transform(items, 'Item');
    return orderSummarySection({ context: 'portfolio', items, subtitle });
  });

  /**
   * Sections are never left out, only emptied. The fields used here are declared below, which is
   * fine because the function first runs when somebody reads it.
   */
  readonly sections = computed<readonly CheckoutSection[]>(() => [
    {
      section: 'Order Info',
      steps: [this.addressStep(), this.deliveryDayStep(), this.orderNoteStep, this.phoneNumberStep],
    },
    { section: 'Payment Method', steps: [this.paymentMethodStep(), this.tipStep()] },
    {
      section: 'Payment Terms',
      steps: this.order.isAllFromStorage() ? [] : [this.paymentTermsStep(), this.poNumberStep],
    },
    { section: 'Bill and Store', steps: this.order.canBeStored() ? [this.storageStep()] : [] },
    this.orderSummarySection(),
  ]);

  /**
   * Two components share the value 'address'. A known address is merely stated and has no content
   * to open; an unknown one is asked for.
   */
  private readonly addressStep = computed(() =>
    this.order.isAddressKnown()
      ? checkoutStep({
          value: 'address',
          component: DistributorAddressComponent,
          params: { isStored: this.order.isSendToStorage() },
          noContent: true,
        })
      : checkoutStep({
          value: 'address',
          component: MissingBusinessAddressComponent,
          params: {
            // The address is stored before the step is left, so the order already holds it when
            // the position changes.
            addressGiven: (address) => {
              this.order.choose({ address });
              this.position.moveOn('address');
            },
          },
        }),
  );

  /**
   * Shows the same delivery_date that the checkout compares with the clock before it places the
   * order.
   */
  private readonly deliveryDayStep = computed(() =>
    checkoutStep({
      value: 'delivery_time',
      component: DistributorDeliveryDayComponent,
      params: { deliveryDate: this.order.data().delivery_date, isStored: this.order.isSendToStorage() },
      noContent: true,
    }),
  );

  /**
   * A plain object, built with the class: the config has to be injected above it, while the order
   * is touched only when a note arrives.
   */
  private readonly orderNoteStep = checkoutStep({
    value: 'order_note',
    component: OrderNotesComponent,
    params: {
      titlePrefix: this.config.isDistributor ? '' : 'Add note to the store',
      notesAdded: (order_note) => this.order.choose({ order_note }),
    },
  });

  private readonly phoneNumberStep = checkoutStep({
    value: 'phone_number',
    component: EditPhoneNumberComponent,
    params: {
      // A number that comes without advance is stored as well, but the step stays open.
      phoneNumberAdded: (phone_number, advance) => {
        this.order.choose({ phone_number });
        if (advance) this.position.moveOn('phone_number');
      },
    },
  });

  private readonly paymentMethodStep = computed(() => {
    const { paysElsewhere } = this.config.paymentMethodsConfig;
    // Shown only while no card is chosen. If payment happens elsewhere, the text is 'The store is
    // billed' and the step is disabled; otherwise it says what happens without a card.
    const billed = paysElsewhere ? 'The store is billed' : 'Without one, the store is billed';
    return checkoutStep({
      value: 'credit_card',
      component: PaymentMethodStepComponent,
      params: {
        isOptional: true,
        // Null becomes undefined, so a method without an identifier takes the earlier payment
        // back.
        creditCardAdded: ({ identifier }) => this.order.choose({ payment: identifier ?? undefined }),
      },
      description: this.order.data().credit_card ? undefined : billed,
      // A sales representative can't dispose of a store's money.
      isDisabled: this.order.status().customer.isDistributorUser || paysElsewhere,
    });
  });

  /**
   * Offered whatever the order is; there is no check of the offer type as in a checkout of
   * products.
   */
  private readonly tipStep = computed(() =>
    checkoutStep({
      value: 'tip',
      component: TipComponent,
      params: {
        currentSubtotal: this.cartToBuy.subtotal(),
        tipSelected: (tip, advance) => {
          this.order.choose({ tip });
          if (advance) this.position.moveOn('tip');
        },
      },
    }),
  );

  private readonly paymentTermsStep = computed(() =>
    checkoutStep({
      value: 'payment_terms',
      component: DistributorPaymentTermsComponent,
      params: { paymentTerms: this.order.paymentTerms() },
      expandByDefault: true,
      noContent: true,
    }),
  );

  /**
   * The note component again, under a field name and placeholder of its own. Its text goes to
   * po_number and so leaves order_note alone.
   */
  private readonly poNumberStep = checkoutStep({
    value: 'po_number',
    component: OrderNotesComponent,
    params: {
      placeholder: 'PO Number',
      fieldName: 'po_number',
      notesAdded: (po_number) => this.order.choose({ po_number }),
    },
  });

  private readonly storageStep = computed(() =>
    checkoutStep({
      value: 'put_in_storage',
      component: BillAndStoreToggleComponent,
      params: {
        isPutInStorage: this.order.data().put_in_storage,
        // The toggle shows what the order holds: the choice is written here and comes back through
        // put_in_storage in its data.
        putInStorageToggled: (put_in_storage) => this.order.choose({ put_in_storage }),
      },
      alwaysOpen: true,
      hideHeader: true,
    }),
  );
}
