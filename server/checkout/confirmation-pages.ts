import { ownerOf } from '../accounts/who';
import { sentCodes } from '../accounts/accounts';
import { paymentReceiptFor } from '../billing/receipt';
import { joinedPage } from '../clubs/joined-page';
import { keptOrders, type OrderRecord } from '../orders/order-records';
import { liveElement } from '../pages/elements';
import { heading, html, type Html } from '../pages/html';
import { missingPage, type PageRoute, type Visit } from '../pages/page';
import { itemReceiptFor } from '../payments/order-receipt';
import { listOf, recordOf, textOf } from '../rest/request-data';

/** What is shown of a purchase that is no order of products, by its kind. */
const RECEIPTS = new Map([
  ['event', itemReceiptFor],
  ['gift-card', itemReceiptFor],
  ['invoice', paymentReceiptFor],
  ['on-account-payment', paymentReceiptFor],
  ['wine-club', joinedPage],
]);

const findOrder = ({ session, query }: Visit): OrderRecord | undefined => {
  const isGuest = sentCodes(session).has(`guest-token:${query.get('guest-customer-token')}`);
  const orders = keptOrders(session).get(isGuest ? 'guest' : ownerOf({ session, data: {} }));
  return orders?.find(({ id }) => id === query.get('order-id'));
};

const plainOrder = (order: OrderRecord): Html => {
  const lines = listOf(order['single_product_orders']).map(recordOf);
  const prices = listOf(order['price_descriptors']).map(recordOf);
  return html`<section class="plain-cart" aria-label="Your order">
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
    <p>${textOf(order['message_from_payment_receiver'])}</p>
    <p><a class="store-button" href="/shop">Back to the shelves</a></p>`;
};

export const confirmationPages: readonly PageRoute[] = [
  {
    paths: ['/order-confirmation'],
    page: (visit) => {
      const receipt = RECEIPTS.get(visit.query.get('order-context-type') ?? '')?.(visit);
      if (receipt) return receipt;
      const order = findOrder(visit);
      if (!order) {
        const page = missingPage('We can’t find this order', 'To your account', '/profile');
        return visit.query.has('order-id') ? page : { ...page, status: 200 };
      }
      const inputs = { orderId: order.id, orderContextType: visit.query.get('order-context-type') };
      return {
        title: 'Thank you',
        main: html`${heading('Thank you for your order')}
          <p>Order ${order.id}, ${textOf(order['pretty_type']).toLowerCase()}.</p>
          ${liveElement('checkout-confirmation', inputs, plainOrder(order))}`,
      };
    },
  },
];
