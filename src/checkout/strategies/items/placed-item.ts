import { Injectable, inject } from '@angular/core';
import type { Identifier, SentOrder as OrderRecord } from '../../../core/rest/answers';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { errorText } from '../../../shared/error-text';
import { CheckoutVisit } from '../../framework/checkout-visit';
import { SentOrder } from '../../framework/sent-order';

interface Purchase {
  readonly quantity: number;
  /** What it comes to, where the server says so. */
  readonly cents: number | undefined;
}

interface SentPurchase extends Purchase {
  /** Orders that were there before. */
  readonly known: readonly string[];
}

const isOf = ({ quantity, cents }: Purchase, { order_items: items = [], payment_details }: OrderRecord): boolean =>
  items.some(({ number_of_units }) => number_of_units === quantity) &&
  (cents === undefined || payment_details?.total_amount?.cents === cents);

/** Finds out what became of an order whose answer got lost, also when the page was loaded again meanwhile. */
@Injectable()
export class PlacedItem {
  private readonly vornNet = inject(VornNetService);
  private readonly visit = inject(CheckoutVisit);
  private readonly sentOrder = inject(SentOrder);

  get isUnanswered(): boolean {
    return this.sentOrder.details() !== undefined;
  }

  /** Comes before the order: whoever could not look now could not tell later whether it was placed. */
  async remember(purchase: Purchase): Promise<void> {
    const orders = await this.latest().catch((failure: unknown) => {
      throw errorText(failure);
    });
    this.sentOrder.remember({ ...purchase, known: orders.map(({ id }) => id) });
  }

  forget(): void {
    this.sentOrder.forget();
  }

  /** Its id; nothing when there is no such order. */
  async find(): Promise<Identifier | undefined> {
    const sent = this.sentOrder.details<SentPurchase>();
    if (!sent) return undefined;
    const orders = await this.latest();
    return orders.find((order) => !sent.known.includes(order.id) && isOf(sent, order))?.id;
  }

  private async latest(): Promise<readonly OrderRecord[]> {
    const payment_receiver = `${this.visit.merchant().id}_merchant`;
    const answer = await this.vornNet.payments.getSentOrders({ payment_receiver, skip: 0, limit: 25 });
    return 'orders' in answer ? answer.orders : answer;
  }
}
