/*
 * Renders a visitor's open carts as plain HTML. The carts that the session keeps for their owner
 * go through `cartRecord`, and each one becomes a section of its own, with its items and its
 * subtotal. Without any cart there is a short text and a link to the shop instead.
 */
import { cartRecord } from '../records/open-carts';
import { ownerOf } from '../who';
import { html, type Html } from './html';
import type { Visit } from './page';
import { money } from './plain-products';

type Cart = ReturnType<typeof cartRecord>;

const cartSection = (cart: Cart): Html =>
  html`<section class="plain-cart" aria-label="${cart.cart_friendly_type}">
    <h2>${cart.cart_friendly_type}</h2>
    <ul>
      ${cart.items.map(
        (item) =>
          html`<li>
            <img src="/pictures/thumbnail/${item.product.id}.svg" alt="" width="48" height="64" />
            <div>
              <a href="/shop${item.product.product_url_path}">${item.product.name}</a>
              <small>${item.product_modifiers.map((modifier) => modifier['title']).join(', ')}</small>
            </div>
            <span>${item.quantity} × ${money(item.estimated_price)}</span>
            <strong>${money(item.estimated_total_price)}</strong>
          </li>`,
      )}
    </ul>
    <p class="plain-cart-sum">Subtotal <strong>${money(cart.estimated_subtotal)}</strong></p>
  </section>`;

/** The open carts as the server knows them, to read until the live cart is there. */
export const plainCart = ({ session }: Visit): Html => {
  // The owner is worked out with empty request data, as a page visit has no API call behind it. An
  // owner without an entry counts as one with no carts.
  const carts = (session.records.carts.get(ownerOf({ session, data: {} })) ?? []).map(cartRecord);
  if (carts.length > 0) return html`${carts.map(cartSection)}`;
  return html`<p>There is nothing in your cart yet.</p>
    <p><a class="store-button" href="/shop">See what’s on the shelf</a></p>`;
};
