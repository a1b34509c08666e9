import { Injectable, inject } from '@angular/core';
import type { SentOrder } from '../../../core/rest/answers';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { CheckoutVisit } from '../../framework/checkout-visit';
import { purchaseList } from '../../framework/purchase-list';

interface Purchase {
  readonly quantity: number;
  /** What it comes to, where the server says so. */
  readonly cents: number | undefined;
}

/** Finds out what became of an order whose answer got lost. */
@Injectable()
export class PlacedItem {
  private readonly vornNet = inject(VornNetService);
  private readonly visit = inject(CheckoutVisit);

  readonly orders = purchaseList<Purchase, SentOrder>({
    latest: () => this.latest(),
    isOf: ({ quantity, cents }, { order_items: items = [], payment_details }) =>
      items.some(({ number_of_units }) => number_of_units === quantity) &&
      (cents === undefined || payment_details?.total_amount?.cents === cents),
  });

  private async latest(): Promise<readonly SentOrder[]> {
    const payment_receiver = `${this.visit.merchant().id}_merchant`;
    const answer = await this.vornNet.payments.getSentOrders({ payment_receiver, skip: 0, limit: 25 });
    return 'orders' in answer ? answer.orders : answer;
  }
}
