/*
 * Renders the receipt for one charge of the visiting business, read from the same kept list that
 * charge writes to. The heading depends on whether the charge has a planned date.
 */
import { actingFor, businessUserOf } from '../accounts/who';
import { heading, html, type Html } from '../pages/html';
import type { Visit } from '../pages/page';
import { keptCharges } from './charges';

/** What a business sees after it has paid. */
export const paymentReceiptFor = ({ session, query }: Visit): Html | undefined => {
  // The account helpers take a call's session and data; a page visit has no data to pass on.
  const visitor = { session, data: {} };
  const user = businessUserOf(visitor);
  const charges = keptCharges(session).get((user && actingFor(visitor, user)) ?? '') ?? [];
  const charge = charges.find(({ id }) => id === query.get('order-id'));
  // The search covers just this business's list, so another's charge number gives no receipt
  // either.
  if (!charge) return undefined;
  const invoices = (charge.invoices ?? []).map(({ id }) => id).join(', ');
  const prices = charge.payment_details?.price_descriptors ?? [];
  return html`${heading(charge.payment_scheduled_for ? 'Your payment is scheduled' : 'Thank you for your payment')}
    <p>Payment ${charge.id}, ${invoices ? `for ${invoices}` : 'onto your account'}.</p>
    <section class="plain-cart" aria-label="Your payment">
      ${prices.map(({ title, value }) => html`<p class="plain-cart-sum">${title} <strong>${value}</strong></p>`)}
    </section>
    <p><a class="store-button" href="/invoices">Back to your invoices</a></p>`;
};
