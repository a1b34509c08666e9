import { plainCart } from '../carts/cart-pages';
import { liveElement } from '../pages/elements';
import { heading, html } from '../pages/html';
import type { PageRoute, Visit } from '../pages/page';
import { SAMPLE_CARDS } from '../outside/processors/sample-cards';
import { findStore } from '../stores/stores';

const sampleCards = html`<details>
  <summary>Sample cards to type</summary>
  <ul>
    ${SAMPLE_CARDS.map(({ number, shows }) => html`<li><code>${number}</code> ${shows}</li>`)}
  </ul>
  <p>Any date to come and any three digits go with them. Never type a real card here.</p>
</details>`;

/** The kinds of purchase that the address can name, each with the key that names the thing itself. */
const THINGS: Readonly<Record<string, string>> = {
  'event-id': 'event',
  'gift-card-id': 'gift-card',
  'wine-club-id': 'wine-club',
};

const contextOf = ({ query }: Visit): string => {
  if (query.get('checkoutType') === 'invoices') return 'invoice';
  return query.get('payment-id') === 'on-account-payment' ? 'on-account-payment' : 'products';
};

export const checkoutPages: readonly PageRoute[] = [
  {
    paths: ['/checkout'],
    page: (visit) => {
      const [key, thing] = Object.entries(THINGS).find(([name]) => visit.query.has(name)) ?? [];
      const inputs = {
        merchantId: visit.storeId,
        context: thing ?? contextOf(visit),
        contextId: key && visit.query.get(key),
        cartId: visit.query.get('cart-id'),
      };
      const store = findStore(visit.storeId);
      return {
        title: 'Checkout',
        main: html`${liveElement(
          'checkout',
          inputs,
          html`${heading('Checkout')} ${inputs.context === 'products' ? plainCart(visit) : ''}
            <p>
              To order by phone, call ${store?.nickname}:
              <a href="tel:${store?.phone_number}">${store?.phone_number}</a>
            </p>`,
        )}
        ${sampleCards}`,
      };
    },
  },
];
