import { Injectable, computed, inject } from '@angular/core';
import { SellerConfig } from '../../../core/configuration/seller-config';
import type { CheckoutData } from '../../../kit/steps/checkout-status';
import { B2bPaymentSettingsService } from '../../../kit/supply-link/b2b-payment-settings.service';
import { storeDay, storeTime } from '../../../shared/store-time';
import { CheckoutChoices } from '../../framework/checkout-choices';
import type { OrderWords } from '../../framework/checkout-strategy';
import { CheckoutVisit } from '../../framework/checkout-visit';
import { StoredPayment } from '../items/stored-payment';

interface BillChoices {
  readonly order_note?: string;
  /** Of a payment on account. */
  readonly amount?: number;
  /** When that is made. Null once a date was taken back. */
  readonly charge_at?: string | null;
}

/** How a bill is paid, whatever it is for. */
@Injectable()
export class BillPayment {
  private readonly visit = inject(CheckoutVisit);
  private readonly config = inject(SellerConfig);
  private readonly settings = inject(B2bPaymentSettingsService);
  private readonly kept = inject(CheckoutChoices);

  readonly choices = computed(() => this.kept.of<BillChoices>(this.visit.purchase()));

  private readonly method = inject(StoredPayment).method;
  /** The end of its number. */
  readonly card = computed(() => this.method()?.last4);
  readonly data = computed<CheckoutData>(() => ({
    credit_card: this.method(),
    billingAddress: this.visit.customer().billing_address,
    order_note: this.choices().order_note,
  }));

  /** What a request for a payment says about this. */
  get fields() {
    return { payment_method_id: this.method()?.id, payment_note: this.choices().order_note ?? '' };
  }

  choose(patch: BillChoices): void {
    this.kept.change<BillChoices>(this.visit.purchase(), patch);
  }

  /** A date counts only where the store lets its customers choose one. */
  allowedDate(chargeAt: string | null | undefined): string | null | undefined {
    return this.settings.allowScheduledPayments ? chargeAt : undefined;
  }

  /** The day of the store's calendar. Text that is no date stays as it is. */
  dayOf(chargeAt: string | null | undefined): string {
    const date = new Date(chargeAt ?? '');
    return isNaN(date.getTime()) ? (chargeAt ?? '') : storeDay(date, this.config.merchantTimezone);
  }

  startOf(day: string): string {
    return new Date(storeTime(day, '00:00', this.config.merchantTimezone)).toISOString();
  }

  /** Business storefronts say on the button what it does. */
  wordsFor(button: string, chargeAt: string | null | undefined): OrderWords {
    if (!this.config.portfolioMode) return {};
    const date = new Date(chargeAt ?? '');
    if (isNaN(date.getTime())) return { button };
    const day = this.config.timeInMerchantTimezone(date, { dateStyle: 'medium' });
    return { button: `Schedule payment for ${day}` };
  }
}
