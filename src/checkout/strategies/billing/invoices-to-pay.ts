import { Injectable, computed, effect, inject, signal, untracked } from '@angular/core';
import { SellerConfig } from '../../../core/configuration/seller-config';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { latestLoad } from '../../../kit/state/latest-load';
import { B2bPaymentSettingsService } from '../../../kit/supply-link/b2b-payment-settings.service';
import { wholeCents } from '../../../kit/utilities/money-util';
import { Invoice } from '../../../lines';
import type { InvoiceAmounts } from '../../steps/invoices/invoices-payment-breakdown.component';
import { AddressedInvoices } from './addressed-invoices';
import { BusinessTerms } from './business-terms';

/** More are never paid at once. */
export const MOST_INVOICES = 25;

/** An amount of the address. One that the invoice does not allow any more becomes the nearest that it does. */
function amountFor(invoice: Invoice, text: string | undefined): number {
  const amount = text?.trim() ? wholeCents(Number(text)) : NaN;
  if (Number.isNaN(amount)) return invoice.uncoveredAmount;
  return Math.min(Math.max(amount, invoice.minimumAmountToPay), invoice.maximumAmountToPay);
}

/** The invoices of this payment, with the amounts that are paid. */
@Injectable()
export class InvoicesToPay {
  private readonly vornNet = inject(VornNetService);
  private readonly config = inject(SellerConfig);
  private readonly settings = inject(B2bPaymentSettingsService);
  private readonly terms = inject(BusinessTerms);
  private readonly addressed = inject(AddressedInvoices);

  readonly loaded = latestLoad<readonly Invoice[]>();
  /** How many more were asked for than can be paid at once. */
  readonly leftOut = signal(0);
  /** Those that the shopper has not removed. */
  readonly all = computed(() => (this.loaded.value() ?? []).filter(({ id }) => this.addressed.amounts().has(id)));
  private readonly payable = computed(() => this.all().filter(({ canBePaid }) => canBePaid));

  readonly amounts = computed<InvoiceAmounts>(() => {
    const isPartAllowed = this.settings.allowPartialPayments;
    const texts = this.addressed.amounts();
    const amountOf = (invoice: Invoice): number => {
      if (!invoice.canBePaid) return 0;
      return isPartAllowed ? amountFor(invoice, texts.get(invoice.id)) : invoice.uncoveredAmount;
    };
    return new Map(this.all().map((invoice) => [invoice.id, amountOf(invoice)]));
  });
  /** Those of which something is paid. */
  readonly paid = computed(() => this.payable().filter(({ id }) => this.amounts().get(id) !== 0));
  /** As requests name them: invoices that can be paid, and no others. Anybody can write an address. */
  readonly charged = computed(() =>
    Object.fromEntries(this.payable().map(({ id }) => [id, String(this.amounts().get(id))])),
  );

  constructor() {
    effect(() => {
      const isKnown = this.terms.businessId() != null;
      untracked(() => {
        // Those of another business are not his, also when his own can't be had.
        this.loaded.clear();
        if (isKnown) void this.loaded.run(() => this.load());
      });
    });
  }

  private async load(): Promise<readonly Invoice[]> {
    const ransackCriteria = this.addressed.criteria;
    if (!ransackCriteria) return [];
    const answer = await this.vornNet.invoices.fetchInvoices(this.config.actualEntity, 0, MOST_INVOICES, {
      ransackCriteria,
      withFullData: true,
    });
    const invoices = answer.invoices.slice(0, MOST_INVOICES).map(Invoice.fromAPI);
    this.leftOut.set(answer.invoice_count - invoices.length);
    const texts = this.addressed.amounts();
    // From here on the address names what is on the screen.
    if (invoices.length) {
      this.addressed.keepAmounts(new Map(invoices.map((one) => [one.id, amountFor(one, texts.get(one.id))])));
    }
    return invoices;
  }
}
