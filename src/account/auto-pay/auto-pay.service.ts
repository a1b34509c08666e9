/*
 * Stands between the AutoPay form and the invoice calls. Reading is a plain call, while both
 * changes go through sendOrFind, which pairs the change with a search that reads the settings anew
 * and tells whether they already are as wanted. The business and the receiver are worked out at
 * each call, so they follow the current customer and entity.
 */
import { Injectable, inject } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { CustomerManager } from '../../core/customer/customer-manager';
import type { AutoPayment } from '../../core/rest/answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { jsonText } from '../../shared/plain-data';
import { type AutoPayTerms, areSameTerms, readTerms, termsToSend } from './auto-pay-terms';

/** Reads and changes how the business that the customer acts for has its invoices paid by themselves. */
@Injectable({ providedIn: 'root' })
export class AutoPayService {
  private readonly vornNet = inject(VornNetService);
  private readonly config = inject(ConfigManagerService);
  private readonly customers = inject(CustomerManager);

  async read(): Promise<AutoPayment> {
    return this.vornNet.invoices.getAutoPaymentSettings(this.business, this.receiver);
  }

  /** The server flips whatever it has, which may have changed since this page was loaded. */
  async switchTo(enabled: boolean): Promise<AutoPayment> {
    const now = await this.read();
    // A toggle now would turn it the wrong way, so what was just read is the answer.
    if (now.enabled === enabled) return now;
    return this.sendOrFind(
      enabled,
      async () => this.vornNet.invoices.toggleAutoPaymentSettings(this.business, this.receiver),
      (found) => found.enabled === enabled,
    );
  }

  async save(terms: AutoPayTerms, before: AutoPayment): Promise<AutoPayment> {
    // Built once, so that the text naming this change and the fields sent are the same.
    const fields = { ...this.receiver, ...termsToSend(terms, before) };
    return this.sendOrFind(
      jsonText(fields),
      async () => this.vornNet.invoices.updateAutoPaymentSettings(this.business, fields),
      (found) => areSameTerms(readTerms(found), terms),
    );
  }

  private sendOrFind(
    what: string | boolean,
    change: () => Promise<AutoPayment>,
    isDone: (found: AutoPayment) => boolean,
  ): Promise<AutoPayment> {
    const search = async () => {
      const found = await this.read();
      // Gives false while the change is not in place, else the settings found, which then serve as
      // its answer.
      return isDone(found) && found;
    };
    return this.customers.sendOrFind(`auto pay ${what}`, change, search);
  }

  private get business() {
    const id = this.customers.getCustomer().merchant?.id;
    // Stays undefined as long as no business is chosen.
    return id === undefined ? undefined : { id, type: 'merchant' };
  }

  private get receiver() {
    return { payment_receiver: this.config.actualEntityStr };
  }
}
