/*
 * Builds the welcome to a club as a bare HTML fragment, with neither a page title nor a live
 * element around it. It finds the subscription by the order-id among those of the session and
 * prints the figures that subscriptionRecord works out.
 */
import { heading, html, type Html } from '../pages/html';
import type { Visit } from '../pages/page';
import { findStore } from '../stores/stores';
import { subscriptionRecord, subscriptionsOf } from './subscriptions';

/** What a new member reads. Nothing when the address names no subscription of his. */
export const joinedReceiptFor = ({ session, query, storeId }: Visit): Html | undefined => {
  const subscription = subscriptionsOf({ session, data: {} }).find(({ id }) => id === query.get('order-id'));
  if (!subscription) return undefined;
  // What is left in record after the plan and the invoice are taken out still holds offer_type,
  // address and billing_details, which the sentences below read.
  const { plan_details: plan, invoice_for_current_period: invoice, ...record } = subscriptionRecord(subscription);
  const { club, terms } = subscription;
  const store = findStore(terms.storeId || storeId)?.name;
  // Delivery and shipping share the second wording, since both end at an address.
  const where = record.offer_type === 'pick_up' ? `You pick it up at ${store}.` : `It comes to ${record.address}.`;
  return html`${heading(`Welcome to ${plan.friendly_name}`)}
    <p>
      ${[club.cycle_friendly_name, terms.cycles ? `${terms.cycles} times` : 'until you cancel'].filter(Boolean).join(', ')}.
      ${where}
    </p>
    <section class="plain-cart" aria-label="Each time">
      ${invoice.payment_details.price_descriptors.map(
        ({ title, value }) => html`<p class="plain-cart-sum">${title} <strong>${value}</strong></p>`,
      )}
    </section>
    <p>The next bill comes on ${record.billing_details.next_bill_date}.</p>
    <p><a class="store-button" href="/profile?section=my_subscriptions">Your subscriptions</a></p>`;
};
