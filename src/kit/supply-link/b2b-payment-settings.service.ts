/*
 * Answers from the supply link in the configuration which ways of paying are open to the business.
 * Nothing is kept here, so each read follows the link held at that moment; without a link or its
 * payment settings, every flag reads as false.
 */
import { Injectable, inject } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { B2bPaymentSettings } from '../../core/configuration/global-config';

/** How a business customer may pay, by its supply link with the store. */
@Injectable({ providedIn: 'root' })
export class B2bPaymentSettingsService {
  private readonly config = inject(ConfigManagerService);

  get b2bPaymentSettings(): B2bPaymentSettings {
    return this.config.supplyLinkData?.b2b_payment_settings ?? {};
  }

  get allowOnAccountPayment(): boolean {
    return this.isSet('allow_on_account_payment');
  }

  get allowInvoiceAutoPayments(): boolean {
    return this.isSet('enable_invoice_auto_payments');
  }

  get allowPartialPayments(): boolean {
    return this.isSet('allow_partial_payments');
  }

  get allowScheduledPayments(): boolean {
    return this.isSet('allow_scheduled_payments');
  }

  get enabled(): boolean {
    return this.isSet('enabled');
  }

  /**
   * A flag that is absent counts as not allowed.
   */
  private isSet(name: keyof B2bPaymentSettings): boolean {
    return Boolean(this.b2bPaymentSettings[name]);
  }
}
