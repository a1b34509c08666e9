/*
 * Carries out the checkout of whatever ITEM_TO_BUY provides, and leaves to that item what is shown
 * and chosen. This class adds what does not depend on the kind of item: asking the server for the
 * total, placing the order and finding one that was placed before. The total asked for last leaves
 * its cents behind, and placeOrder() hands them on with the item.
 */
import { Injectable, computed, inject } from '@angular/core';
import type { Identifier, OrderPreview } from '../../../core/rest/answers';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { formatMoney } from '../../../kit/display/money.pipe';
import type { PaymentMethod } from '../../../shared/payment-method';
import { jsonText } from '../../../shared/plain-data';
import { CheckoutChoices } from '../../framework/checkout-choices';
import type { CheckoutStrategy } from '../../framework/checkout-strategy';
import { CheckoutVisit } from '../../framework/checkout-visit';
import { ITEM_TO_BUY } from './item-to-buy';
import { PlacedItem } from './placed-item';

/** One thing that is bought without a cart: tickets for an event, a gift card. */
@Injectable()
export class ItemCheckout implements CheckoutStrategy {
  private readonly vornNet = inject(VornNetService);
  private readonly visit = inject(CheckoutVisit);
  private readonly choices = inject(CheckoutChoices);
  private readonly placed = inject(PlacedItem).orders;
  private readonly item = inject(ITEM_TO_BUY);

  readonly isLoaded = this.item.isLoaded;
  readonly obstacle = this.item.obstacle;
  readonly status = this.item.status;
  readonly sections = this.item.sections;
  readonly orderSummarySection = this.item.orderSummarySection;
  readonly isComplete = this.item.isComplete;
  readonly words = this.item.words;

  /**
   * A text rather than an object: equal orders give the same value, and a computed signal that
   * yields the same value notifies nobody. A new note to the recipient therefore changes nothing
   * here, a second ticket does.
   */
  readonly priceQuestion = computed(() => {
    const { isLoggedIn, isReady } = this.visit.customer();
    const item = this.item.orderItem();
    // Whom it is for, and what he reads, costs nothing.
    return item && isLoggedIn && isReady ? jsonText({ ...item, item_metadata: undefined }) : undefined;
  });
  /**
   * No price yet means an empty list and no line without an amount.
   */
  readonly estimate = computed(() => {
    const value = formatMoney(this.item.price());
    return value ? [{ title: 'Estimated Subtotal', value }] : [];
  });

  /**
   * From the last total that was not aborted; undefined before that or if the answer lacks it.
   */
  private cents?: number;

  async askTotal(run: AbortSignal): Promise<OrderPreview> {
    const total = await this.vornNet.payments.previewOrder(this.visit.merchant().id, [this.item.orderItem()]);
    // Has to come before the assignment: an answer to an outdated question, say for one ticket
    // when two are wanted by now, must not overwrite the cents.
    run.throwIfAborted();
    this.cents = total.payment_details?.total_amount?.cents;
    return total;
  }

  async placeOrder(): Promise<Identifier> {
    // Must not be called before the item is loaded, as the assertion checks nothing at run time.
    const item = this.item.orderItem()!;
    const method = this.status().checkoutData.credit_card as Partial<PaymentMethod> | undefined;
    // Collected before place() is called, so the callback sends these values whenever it runs,
    // even if a choice changes meanwhile. An item without customerFields, such as a gift card,
    // sends undefined there.
    const request = [this.visit.merchant().id, method?.token, [item], this.item.customerFields?.()] as const;
    return this.placed.place(
      { ...item, cents: this.cents },
      async () => (await this.vornNet.payments.placeOrder(...request)).id,
    );
  }

  findPlacedOrder(): Promise<Identifier | undefined> {
    return this.placed.find();
  }

  /**
   * The choices lie outside this class and have to be dropped there.
   */
  finish(): void {
    this.choices.forget();
  }

  trackBeginCheckout(): void {
    this.item.trackBeginCheckout();
  }
}
