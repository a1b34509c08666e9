/*
 * Loads the extras and the time windows for an order, and keeps the latest answer for as long as
 * the same question comes again within five minutes.
 */
import { Injectable, inject } from '@angular/core';
import type { Identifier } from '../../../core/models/product';
import type { OrderOption, ScheduleWindow } from '../../../core/rest/answers';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import type { CheckoutOfferType } from '../../../kit/steps/checkout-status';
import { jsonText } from '../../../shared/plain-data';

/** What the store offers with an order: extras, and times for its delivery or pick-up. */
export interface OrderTerms {
  readonly offerType: CheckoutOfferType;
  readonly options: readonly OrderOption[];
  readonly windows: readonly ScheduleWindow[];
}

export interface TermsQuestion {
  readonly receiverId: Identifier | undefined;
  readonly offerType: CheckoutOfferType;
  readonly address: unknown;
  readonly order: { readonly products: unknown };
  readonly guestToken: string | undefined;
}

/** Windows pass. */
const FRESH_MS = 5 * 60_000;

/** Asks for the terms of an order. Most changes of a checkout leave them as they are, and need no further request. */
@Injectable()
export class TermsLoader {
  private readonly vornNet = inject(VornNetService);
  private latest?: { readonly key: string; readonly until: number; readonly terms: OrderTerms };

  async load(question: TermsQuestion): Promise<OrderTerms> {
    const { receiverId, offerType, address, order, guestToken } = question;
    // Only what is listed here separates one question from another. Of the order that is its
    // products: a new tip or note in it brings no new request.
    const key = jsonText([receiverId, offerType, address, order.products, guestToken]);
    if (this.latest?.key === key && this.latest.until > Date.now()) return this.latest.terms;
    const calls = this.vornNet.transactions;
    // For a parcel this is false; Promise.all passes it through, and it ends as an empty list of
    // windows.
    const windows =
      offerType === 'delivery'
        ? calls.getDeliveryTimes(receiverId, address, order, guestToken)
        : offerType === 'pick_up' && calls.getPickupDays(receiverId, order, guestToken);
    const [options, times] = await Promise.all([
      calls.getOrderOptions(receiverId, offerType, order, guestToken),
      windows,
    ]);
    const terms = { offerType, options: options.order_options ?? [], windows: times || [] };
    // The time runs from the answer, not from the question. A failed request does not get here, so
    // the next call asks again.
    this.latest = { key, until: Date.now() + FRESH_MS, terms };
    return terms;
  }

  /**
   * Makes the next load ask the server even if the question is the same.
   */
  forget(): void {
    this.latest = undefined;
  }
}
