import { plainCart } from '../carts/cart-pages';
import { liveElement } from '../pages/elements';
import { heading, html } from '../pages/html';
import type { PageRoute } from '../pages/page';
import { findStore } from '../stores/stores';

/** Keys of the address that say what is being bought, beside a cart. */
const KINDS_OF_CHECKOUT: Readonly<Record<string, string>> = {
  'event-id': 'events',
  'wine-club-id': 'wine-club',
};

export const checkoutPages: readonly PageRoute[] = [
  {
    paths: ['/checkout'],
    page: (visit) => {
      const [key, context] = Object.entries(KINDS_OF_CHECKOUT).find(([name]) => visit.query.has(name)) ?? [];
      const inputs = {
        merchantId: visit.storeId,
        context: context ?? visit.query.get('checkoutType') ?? 'products',
        contextId: key && visit.query.get(key),
        cartId: visit.query.get('cart-id'),
      };
      const store = findStore(visit.storeId);
      return {
        title: 'Checkout',
        main: html`${heading('Checkout')}
        ${liveElement(
          'checkout',
          inputs,
          html`${plainCart(visit)}
            <p>
              To order by phone, call ${store?.nickname}:
              <a href="tel:${store?.phone_number}">${store?.phone_number}</a>
            </p>`,
        )}`,
      };
    },
  },
];
