import { Injectable, inject } from '@angular/core';
import type { SentOrder } from '../../../core/rest/answers';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { CheckoutVisit } from '../../framework/checkout-visit';
import { purchaseList } from '../../framework/purchase-list';
import type { OrderItem } from './item-to-buy';

interface Purchase extends OrderItem {
  /** What it comes to, where the server says so. */
  readonly cents: number | undefined;
}

const emailIn = (metadata: unknown): string =>
  (metadata as { readonly email?: string } | null | undefined)?.email?.trim().toLowerCase() ?? '';

/** Whether the order is for that item. Lines name an event as "lref_Event_" with its id, and other things in their own way. */
function isForItem({ item_type, item_id }: OrderItem, reference = ''): boolean | undefined {
  const isTicket = item_type === 'event_ticket';
  if (reference && reference.startsWith('lref_Event_') !== isTicket) return false;
  if (reference.endsWith(`_${item_id}`)) return true;
  return reference && isTicket ? false : undefined;
}

/** Finds out what became of an order whose answer got lost. */
@Injectable()
export class PlacedItem {
  private readonly vornNet = inject(VornNetService);
  private readonly visit = inject(CheckoutVisit);

  readonly orders = purchaseList<Purchase, SentOrder>({
    latest: () => this.latest(),
    isOf: (purchase, { order_items: items, order_item_metadata, payment_details }) => {
      const { item_quantity, item_metadata, cents } = purchase;
      const line = items?.find(({ number_of_units }) => number_of_units === item_quantity);
      const isAsMuch = cents === undefined || payment_details?.total_amount?.cents === cents;
      // The same card may go to several friends.
      const [wanted, email] = [emailIn(item_metadata), emailIn(order_item_metadata)];
      const isForSame = !wanted || !email || wanted === email;
      return line && isAsMuch && isForSame ? isForItem(purchase, line.item_reference) : false;
    },
    isRepeatable: true,
  });

  private async latest(): Promise<readonly SentOrder[]> {
    const payment_receiver = `${this.visit.merchant().id}_merchant`;
    const answer = await this.vornNet.payments.getSentOrders({ payment_receiver, skip: 0, limit: 25 });
    return 'orders' in answer ? answer.orders : answer;
  }
}
