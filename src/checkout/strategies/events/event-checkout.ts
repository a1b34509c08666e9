/*
 * Loads the event that the visit names and joins it with the buyer's kept choices into what a
 * ticket checkout shows, charges and orders. The choices lie in CheckoutChoices under the current
 * purchase; whatever is written there through choose() runs on through computed signals to the
 * summary, the price and the order item. A free event takes the same path, with a fixed payment
 * token, a disabled payment step and other words on the button.
 */
import { Injectable, computed, inject } from '@angular/core';
import { AnalyticsManager } from '../../../core/analytics/analytics-manager';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { eventAddress, eventTimes } from '../../../content';
import { Event } from '../../../kit/sold/event';
import type { CheckoutData, CheckoutStatus } from '../../../kit/steps/checkout-status';
import { type CheckoutSection, checkoutStep } from '../../../kit/steps/checkout-step';
import { CheckoutChoices } from '../../framework/checkout-choices';
import type { Obstacle, OrderWords } from '../../framework/checkout-strategy';
import { CheckoutVisit } from '../../framework/checkout-visit';
import { StepPosition } from '../../framework/step-position';
import { orderSummarySection } from '../../steps/order-summary/order-summary-section';
import { EditPhoneNumberComponent } from '../../steps/phone-number/edit-phone-number.component';
import { type ItemToBuy, type OrderItem, loadItem } from '../items/item-to-buy';
import { StoredPayment } from '../items/stored-payment';

interface EventChoices {
  readonly eventTickets: number;
  readonly phone_number: string;
}

/** Tickets for an event, or a place at one that is free. */
@Injectable()
export class EventCheckoutService implements ItemToBuy {
  private readonly vornNet = inject(VornNetService);
  private readonly analytics = inject(AnalyticsManager);
  private readonly visit = inject(CheckoutVisit);
  private readonly kept = inject(CheckoutChoices);
  private readonly position = inject(StepPosition);
  private readonly payment = inject(StoredPayment);

  /**
   * An answer without an event gives undefined here instead of a wrapped nothing. Event is the
   * class imported above, which hides the browser's global of that name in this file.
   */
  private readonly found = loadItem(async () => {
    const store = { id: this.visit.merchant().id!, type: 'merchant' };
    const { event } = await this.vornNet.getEvent(store, this.visit.request.contextId());
    return event && new Event(event);
  }, 'Event does not exist');
  private readonly event = this.found.item;
  /**
   * False while the event is still loading, so until then it is treated like one that costs
   * something.
   */
  private readonly isFree = computed(() => Boolean(this.event()?.noPaymentRequired));

  readonly isLoaded = this.found.isLoaded;
  /**
   * The order decides which reason is told: an event that is sold out and whose sale has ended as
   * well is called sold out. Without an event both tests fail, and what the loading reports is
   * passed on.
   */
  readonly obstacle = computed<Obstacle | undefined>(() => {
    const event = this.event();
    if (event?.isSoldOut) return { text: `${event.title} is sold out.` };
    if (event?.hasSaleEnded) return { text: `The sale of tickets for ${event.title} has ended.` };
    return this.found.obstacle();
  });

  private readonly choices = computed(() => this.kept.of<EventChoices>(this.visit.purchase()));
  /**
   * Nothing is kept at first, and that counts as one ticket. As the choices belong to a purchase,
   * five tickets for one event do not carry over to the next.
   */
  private readonly tickets = computed(() => this.choices().eventTickets ?? 1);
  /**
   * A number chosen here wins over the customer's own, even an empty one, since ?? gives way only
   * to null and undefined.
   */
  private readonly data = computed<CheckoutData>(() => ({
    phone_number: this.choices().phone_number ?? this.visit.customer().phone_number,
    credit_card: this.isFree() ? { token: 'free_token' } : this.payment.method(),
    billingAddress: this.visit.customer().billing_address,
  }));
  readonly status = computed<CheckoutStatus>(() => ({
    order: this.event(),
    customer: this.visit.customer(),
    merchant: this.visit.merchant(),
    checkoutData: this.data(),
  }));

  /** The summary of the tickets names their day and place. */
  private readonly summary = computed(() => {
    const event = this.event();
    if (!event) return undefined;
    const { title, noPaymentRequired, availableTickets } = event;
    const { id } = this.visit.merchant();
    const place = event.online_event_url ? 'Online' : eventAddress(event, id);
    return { title, noPaymentRequired, availableTickets, times: eventTimes(event, id), place };
  });
  readonly orderSummarySection = computed<CheckoutSection>(() =>
    orderSummarySection({
      context: 'event',
      items: this.summary(),
      subtitle: '1 Item',
      currentQuantity: this.tickets(),
      onQuantityChange: (eventTickets) => this.choose({ eventTickets }),
    }),
  );
  private readonly phoneNumberStep = checkoutStep({
    value: 'phone_number',
    component: EditPhoneNumberComponent,
    params: {
      isOptional: true,
      // The number is stored before the position moves, so whatever opens next already finds it.
      phoneNumberAdded: (phone_number, advance) => {
        this.choose({ phone_number });
        if (advance) this.position.moveOn('phone_number');
      },
    },
  });
  /**
   * The payment step is copied with its flag, which leaves the step that StoredPayment holds as it
   * was.
   */
  readonly sections = computed<readonly CheckoutSection[]>(() => [
    { section: 'Order Info', steps: [this.phoneNumberStep] },
    { section: 'Payment Method', steps: [{ ...this.payment.step, isDisabled: this.isFree() }] },
    this.orderSummarySection(),
  ]);

  readonly orderItem = computed<OrderItem | undefined>(() => {
    const event = this.event();
    return event && { item_type: 'event_ticket', item_id: event.id, item_quantity: this.tickets() };
  });
  /** Only a number that the store does not have yet. */
  readonly customerFields = computed(() => {
    // Without a choice data() falls back to the customer's number; both sides are then equal and
    // nothing is sent. An emptied number is not sent either.
    const { phone_number } = this.data();
    return phone_number && phone_number !== this.visit.customer().phone_number ? { phone_number } : {};
  });
  readonly price = computed(() => {
    const price = this.event()?.price;
    // Compared with undefined because a price of 0 is a price: three free tickets cost 0, while
    // five at 25 cost 125.
    return price === undefined ? undefined : price * this.tickets();
  });
  /**
   * The phone number is optional and one ticket is the default, so the loaded event is all this
   * needs.
   */
  readonly isComplete = computed(() => this.event() !== undefined);
  readonly words = computed<OrderWords>(() => (this.isFree() ? { button: 'RSVP Now', noPaymentRequired: true } : {}));

  trackBeginCheckout(): void {
    const event = this.event();
    if (event) this.analytics.beginEventCheckout(event);
  }

  /**
   * The purchase is read at the moment of the change, so a click counts for the event that is
   * shown then.
   */
  private choose(patch: Partial<EventChoices>): void {
    this.kept.change<EventChoices>(this.visit.purchase(), patch);
  }
}
