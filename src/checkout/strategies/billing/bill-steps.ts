/*
 * Builds the steps that do not depend on what a bill is for: how it is paid, when it is paid, and
 * the note that goes with it. The date step hands its result to the caller through `changed`,
 * while the note goes straight into the choices that `BillPayment` keeps and later sends.
 */
import { Injectable, inject } from '@angular/core';
import { type CheckoutSection, checkoutStep } from '../../../kit/steps/checkout-step';
import { B2bPaymentSettingsService } from '../../../kit/supply-link/b2b-payment-settings.service';
import { DateHandlerComponent } from '../../steps/date/date-handler.component';
import { OrderNotesComponent } from '../../steps/order-notes/order-notes.component';
import { StoredPayment } from '../items/stored-payment';
import { BillPayment } from './bill-payment';

/** A step that shows all it has at once. */
export const BARE = { alwaysOpen: true, hideIcon: true, hideHeader: true, hideNextButton: true } as const;

/** The steps that every bill has. */
@Injectable()
export class BillSteps {
  private readonly payment = inject(BillPayment);
  private readonly settings = inject(B2bPaymentSettingsService);

  /**
   * A copy, so that forcing it onto the page leaves the step of `StoredPayment` as it was.
   */
  readonly paymentMethodStep = { ...inject(StoredPayment).step, force_display: true };

  /** Where the store lets its customers say when they pay. */
  dateSteps(chargeAt: string | null | undefined, changed: (chargeAt: string | undefined) => void) {
    if (!this.settings.allowScheduledPayments) return [];
    // The step works with a day of the store's calendar, the caller with a moment: `dayOf`
    // converts on the way in, `startOf` on the way out. An empty day skips `startOf` and is passed
    // on as it is.
    return [
      checkoutStep({
        value: 'charge_at',
        component: DateHandlerComponent,
        params: { initialDate: this.payment.dayOf(chargeAt), dateHandlerType: 'invoice' },
        callbacks: { dateChanged: (day) => changed(day && this.payment.startOf(day)) },
        force_display: true,
        hideNextButton: true,
        panelDescriptionConfig: { withValue: 'Edit', withOutValue: 'Schedule' },
      }),
    ];
  }

  notesSection(placeholder: string): CheckoutSection {
    return {
      section: 'Reference Notes',
      steps: [
        checkoutStep({
          value: 'order_note',
          component: OrderNotesComponent,
          params: { placeholder, notesAdded: (order_note) => this.payment.choose({ order_note }) },
          ...BARE,
          force_display: true,
        }),
      ],
    };
  }
}
