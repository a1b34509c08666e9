import { Injectable, inject } from '@angular/core';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import type { ChargeRecord, Identifier } from '../../../core/rest/answers';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { errorText } from '../../../shared/error-text';
import { sessionStore } from '../../../shared/storage';
import { CheckoutVisit } from '../../framework/checkout-visit';
import { BusinessTerms } from './business-terms';

const KEY = 'qz_sentCharge';
/** Colleagues may pay at the same time. */
const LATEST = 25;
const IN_VAIN = ['failed', 'canceled'];

/** What a payment is for. */
interface Bill {
  /** None for a payment on account. */
  readonly invoiceIds: readonly string[];
  readonly cents: number;
}

interface SentBill extends Bill {
  readonly purchase: string;
  /** Payments that were there before. */
  readonly known: readonly string[];
}

const isFor = ({ invoiceIds, cents }: Bill, { invoices = [], payment_details: details }: ChargeRecord): boolean =>
  details?.total_amount?.cents === cents &&
  invoices.length === invoiceIds.length &&
  invoices.every(({ id }) => invoiceIds.includes(id));

/** Finds out whether a payment whose answer got lost was made, also when the page was loaded again meanwhile. */
@Injectable()
export class SentCharge {
  private readonly vornNet = inject(VornNetService);
  private readonly config = inject(ConfigManagerService);
  private readonly visit = inject(CheckoutVisit);
  private readonly terms = inject(BusinessTerms);

  get isUnanswered(): boolean {
    return this.sent !== undefined;
  }

  /** Comes before the payment is sent. Without it nothing may be sent. */
  async remember(bill: Bill): Promise<void> {
    const known = await this.latest().catch((failure: unknown) => {
      throw errorText(failure);
    });
    const sent: SentBill = { ...bill, purchase: this.visit.purchase(), known: known.map(({ id }) => id) };
    sessionStore.setJson(KEY, sent);
  }

  forget(): void {
    sessionStore.remove(KEY);
  }

  async find(): Promise<Identifier | undefined> {
    const { sent } = this;
    if (!sent) return undefined;
    const charges = await this.latest();
    return charges.find(
      (charge) =>
        !sent.known.includes(charge.id) && !IN_VAIN.includes(charge.charge_state ?? '') && isFor(sent, charge),
    )?.id;
  }

  private get sent(): SentBill | undefined {
    const sent = sessionStore.getJson<SentBill>(KEY);
    return sent?.purchase === this.visit.purchase() ? sent : undefined;
  }

  private async latest(): Promise<readonly ChargeRecord[]> {
    const { charges } = await this.vornNet.charges.fetchSentCharges(this.terms.businessId(), {
      skip: 0,
      limit: LATEST,
      order: 'created_at desc',
      receiver: this.config.actualEntityStr,
    });
    return charges;
  }
}
