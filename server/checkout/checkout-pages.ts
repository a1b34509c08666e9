/*
 * Serves the checkout page. The query decides what is being bought, the live element receives that
 * as its inputs, and inside it stands plain text with a phone number to order by. The open carts
 * are shown only when the purchase is of products. The sample cards follow outside the live
 * element.
 */
import { askedPurchase } from '../../src/shared/purchase-kinds';
import { plainCart } from '../carts/cart-pages';
import { liveElement } from '../pages/elements';
import { heading, html } from '../pages/html';
import type { PageRoute } from '../pages/page';
import { SAMPLE_CARDS } from '../outside/processors/sample-cards';
import { findStore } from '../stores/stores';

const sampleCards = html`<details>
  <summary>Sample cards to type</summary>
  <ul>
    ${SAMPLE_CARDS.map(({ number, shows }) => html`<li><code>${number}</code> ${shows}</li>`)}
  </ul>
  <p>Any date to come and any three digits go with them. Never type a real card here.</p>
</details>`;

export const checkoutPages: readonly PageRoute[] = [
  {
    paths: ['/checkout'],
    page: (visit) => {
      const inputs = {
        merchantId: visit.storeId,
        ...askedPurchase((key) => visit.query.get(key)),
        cartId: visit.query.get('cart-id'),
      };
      // The store may not be found; the optional chaining below keeps the page from failing then.
      const store = findStore(visit.storeId);
      return {
        title: 'Checkout',
        main: html`${liveElement(
          'checkout',
          inputs,
          html`${heading('Checkout')} ${inputs.context === 'products' ? plainCart(visit) : ''}
            <p>
              Getting your checkout ready… You can also order by phone: call ${store?.nickname},
              <a href="tel:${store?.phone_number}">${store?.phone_number}</a>
            </p>`,
        )}
        ${sampleCards}`,
      };
    },
  },
];
