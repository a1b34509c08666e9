import { Injectable, inject } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { CustomerManager } from '../../core/customer/customer-manager';
import type { AutoPayment } from '../../core/rest/answers';
import { isRefusal } from '../../core/rest/request-outcome';
import { VornNetService } from '../../core/rest/vorn-net.service';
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
    if (now.enabled === enabled) return now;
    return this.orAsItIs(
      async () => this.vornNet.invoices.toggleAutoPaymentSettings(this.business, this.receiver),
      (found) => found.enabled === enabled,
    );
  }

  async save(terms: AutoPayTerms, before: AutoPayment): Promise<AutoPayment> {
    const fields = { ...this.receiver, ...termsToSend(terms, before) };
    return this.orAsItIs(
      async () => this.vornNet.invoices.updateAutoPaymentSettings(this.business, fields),
      (found) => areSameTerms(readTerms(found), terms),
    );
  }

  /** When the answer got lost, the change may have been made. */
  private async orAsItIs(
    change: () => Promise<AutoPayment>,
    isDone: (found: AutoPayment) => boolean,
  ): Promise<AutoPayment> {
    try {
      return await change();
    } catch (failure) {
      const found = isRefusal(failure) ? undefined : await this.read().catch(() => undefined);
      if (found && isDone(found)) return found;
      throw failure;
    }
  }

  private get business() {
    const id = this.customers.getCustomer().merchant?.id;
    return id === undefined ? undefined : { id, type: 'merchant' };
  }

  private get receiver() {
    return { payment_receiver: this.config.actualEntityStr };
  }
}
