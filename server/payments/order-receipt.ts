/*
 * Builds the receipts for event tickets and gift cards. `receiptWith` holds what both share: it
 * finds the order named by `order-id` among those sent in this session and lists its items. The
 * function passed to it adds the closing words, read from the order's metadata. When no order
 * matches, the receipt is undefined, and the caller has to show something else.
 */
import { startText } from '../events/events';
import { heading, html, type Html } from '../pages/html';
import type { Visit } from '../pages/page';
import { recordOf, textOf } from '../rest/request-data';
import { sentOrdersOf, type SentOrder } from './sent-orders';

/**
 * Only a total of exactly 0 cents is free. An order without payment details counts as paid.
 */
const isFree = ({ payment_details }: SentOrder): boolean => payment_details?.total_amount?.cents === 0;

const ticketWords = (order: SentOrder): Html => {
  const event = recordOf(order.order_item_metadata);
  return html`<p>${startText(textOf(event['start_time']))}<br />${textOf(event['address'])}</p>
    <p>We have your name at the door. <a href="/events">More tastings</a></p>`;
};

const giftWords = (order: SentOrder): Html => {
  const { to, email, note } = recordOf(order.order_item_metadata);
  return html`<p>On its way by email to <b>${textOf(to)}</b>, ${textOf(email)}.</p>
    ${note ? html`<blockquote>${textOf(note)}</blockquote>` : ''}
    <p><a href="/gift-cards">Another gift card</a></p>`;
};

/** Confirms what was bought without a cart. */
const receiptWith =
  (words: (order: SentOrder) => Html) =>
  (visit: Visit): Html | undefined => {
    const order = sentOrdersOf({ session: visit.session, data: {} }).find(
      ({ id }) => id === visit.query.get('order-id'),
    );
    if (!order) return undefined;
    // May be missing, and then the words about payment are left out.
    const method = recordOf(order.payment_method)['friendly_info'];
    // The total shown is the last of the price descriptors, so their order matters.
    return html`${heading(isFree(order) ? 'See you there' : 'Thank you for your order')}
      <p>Order ${order.id}${method ? `, paid with ${textOf(method)}` : ''}.</p>
      <section class="plain-cart" aria-label="Your order">
        ${order.order_items.map(
          ({ description, number_of_units: units }) =>
            html`<p class="plain-cart-sum">${description} <span>× ${units}</span></p>`,
        )}
        ${
          isFree(order)
            ? ''
            : html`<p class="plain-cart-sum">
                Total <strong>${order.payment_details?.price_descriptors?.at(-1)?.value}</strong>
              </p>`
        }
      </section>
      ${words(order)}`;
  };

/**
 * Neither receipt checks what kind of order it was given, so the page has to pick the right one.
 */
export const ticketReceiptFor = receiptWith(ticketWords);
export const cardReceiptFor = receiptWith(giftWords);
