/*
 * Builds the welcome page for a subscription that belongs to the visitor. The order-id of the
 * query is looked up among the subscriptions of his session, and subscriptionRecord turns the
 * match into the plan name, price lines and billing date that the page prints. The markup goes to
 * liveElement along with the subscription's id.
 */
import { heading, html } from '../pages/html';
import type { Page, Visit } from '../pages/page';
import { liveElement } from '../pages/elements';
import { findStore } from '../stores/stores';
import { subscriptionRecord, subscriptionsOf } from './subscriptions';

/** What a new member reads. Nothing when the address names no subscription of his. */
export const joinedPage = ({ session, query, storeId }: Visit): Page | undefined => {
  // A missing order-id matches no subscription, and a visitor without an account has an empty
  // list; both end in undefined.
  const subscription = subscriptionsOf({ session, data: {} }).find(({ id }) => id === query.get('order-id'));
  if (!subscription) return undefined;
  const { plan_details: plan, invoice_for_current_period: invoice, ...record } = subscriptionRecord(subscription);
  const inputs = { orderId: subscription.id, orderContextType: 'wine-club' };
  const { club, terms } = subscription;
  // The store chosen in the terms goes first; the store of the visit stands in when none was
  // chosen.
  const store = findStore(terms.storeId || storeId)?.name;
  const where = record.offer_type === 'pick_up' ? `You pick it up at ${store}.` : `It comes to ${record.address}.`;
  return {
    title: 'Welcome to the club',
    main: html`${heading(`Welcome to ${plan.friendly_name}`)}
    ${liveElement(
      'checkout-confirmation',
      inputs,
      html`<p>${club.cycle_friendly_name}, ${terms.cycles ? `${terms.cycles} times` : 'until you cancel'}. ${where}</p>
        <section class="plain-cart" aria-label="Each time">
          ${invoice.payment_details.price_descriptors.map(
            ({ title, value }) => html`<p class="plain-cart-sum">${title} <strong>${value}</strong></p>`,
          )}
        </section>
        <p>The next bill comes on ${record.billing_details.next_bill_date}.</p>
        <p><a class="store-button" href="/profile?section=my_subscriptions">Your subscriptions</a></p>`,
    )}`,
  };
};
