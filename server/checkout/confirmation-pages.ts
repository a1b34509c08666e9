/*
 * Shows the thank-you page after a purchase. The kind of purchase in the query picks a receipt
 * function, which returns HTML or undefined, and the general notice stands in whenever there is no
 * receipt. The receipt for products is built here from the kept order; the other kinds bring their
 * own functions.
 */
import type { PurchaseKind } from '../../src/shared/purchase-kinds';
import { ownerOf } from '../accounts/who';
import { sentCodes } from '../accounts/accounts';
import { paymentReceiptFor } from '../billing/receipt';
import { joinedReceiptFor } from '../clubs/joined-receipt';
import { keptOrders, type OrderRecord } from '../orders/order-records';
import { liveElement } from '../pages/elements';
import { heading, html, type Html } from '../pages/html';
import type { PageRoute, Visit } from '../pages/page';
import { cardReceiptFor, ticketReceiptFor } from '../payments/order-receipt';
import { listOf, recordOf, textOf } from '../rest/request-data';

const findOrder = ({ session, query }: Visit): OrderRecord | undefined => {
  // This key must have the same form as the one guestKey builds in buyers.ts, or guests lose their
  // receipt. A token known to the session goes before a signed-in account.
  const isGuest = sentCodes(session).has(`guest-token:${query.get('guest-customer-token')}`);
  const orders = keptOrders(session).get(isGuest ? 'guest' : ownerOf({ session, data: {} }));
  // Only this owner's orders are searched, so the id of somebody else's order finds nothing.
  return orders?.find(({ id }) => id === query.get('order-id'));
};

const orderReceiptFor = (visit: Visit): Html | undefined => {
  const order = findOrder(visit);
  if (!order) return undefined;
  const lines = listOf(order['single_product_orders']).map(recordOf);
  // Rows are dropped below by comparing their text with "$0.00", so another way of writing money
  // would bring the zero rows back.
  const prices = listOf(order['price_descriptors']).map(recordOf);
  return html`${heading('Thank you for your order')}
    <p>Order ${order.id}, ${textOf(order['pretty_type']).toLowerCase()}.</p>
    <section class="plain-cart" aria-label="Your order">
      <ul>
        ${lines.map((line) => {
          const product = recordOf(line['product']);
          return html`<li>
            <img src="/pictures/thumbnail/${textOf(product['id'])}.svg" alt="" width="48" height="64" />
            <div>${textOf(product['name'])}</div>
            <span>× ${textOf(line['quantity'])}</span>
          </li>`;
        })}
      </ul>
      ${prices
        .filter(({ value }) => value !== '$0.00')
        .map(
          ({ title, value }) => html`<p class="plain-cart-sum">${textOf(title)} <strong>${textOf(value)}</strong></p>`,
        )}
    </section>
    <p><a class="store-button" href="/shop">Back to the shelves</a></p>`;
};

type Receipt = (visit: Visit) => Html | undefined;

/**
 * The satisfies clause makes a purchase kind without a receipt fail to compile. The key type
 * includes null because the query may not name a kind.
 */
const RECEIPTS: ReadonlyMap<string | null, Receipt> = new Map(
  Object.entries({
    products: orderReceiptFor,
    'gift-card': cardReceiptFor,
    'wine-club': joinedReceiptFor,
    event: ticketReceiptFor,
    invoice: paymentReceiptFor,
    'on-account-payment': paymentReceiptFor,
  } satisfies Record<PurchaseKind, Receipt>),
);

/** Also for guests who come back: their token has left the address, and only their browser knows it. */
const plainNotice = html`${heading('Thank you')}
  <p>If you have just ordered, your order has reached us. There is no need to order again.</p>
  <p><a class="store-button" href="/profile">To your account</a></p>`;

export const confirmationPages: readonly PageRoute[] = [
  {
    paths: ['/order-confirmation'],
    page: (visit) => {
      const orderContextType = visit.query.get('order-context-type');
      const inputs = { orderId: visit.query.get('order-id'), orderContextType };
      // Both an unknown kind and a receipt function that finds nothing end in the notice.
      return {
        title: 'Thank you',
        main: liveElement('checkout-confirmation', inputs, RECEIPTS.get(orderContextType)?.(visit) ?? plainNotice),
      };
    },
  },
];
