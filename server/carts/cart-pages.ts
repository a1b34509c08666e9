/*
 * Shows the visitor's open carts as plain HTML and handles the form that adds a product to them.
 * Both sides ask ownerOf with the session and empty data, so the form writes to the same owner's
 * carts that the page reads. For display, the kept carts are filtered by store, turned into priced
 * records and then into one section each, and the page puts the result inside the live element.
 */
import { keptCarts } from './cart-records';
import { addToCart, cartRecordWith, cartsAt, findLine } from './open-carts';
import { numberOf, textOf, type RequestData } from '../rest/request-data';
import { ownerOf } from '../accounts/who';
import { liveElement } from '../pages/elements';
import { heading, html, type Html } from '../pages/html';
import type { PageAction, PageRoute, Visit } from '../pages/page';
import { money } from '../checkout/order-total';
import { storageOf } from '../products/stored-goods';

/**
 * cartRecordWith takes the storage first and the cart second, so the record is the result of its
 * result.
 */
type Cart = ReturnType<ReturnType<typeof cartRecordWith>>;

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

/** Puts the sent pieces or cases of a product into the cart of the visitor's store. */
const addFromForm = (visit: Visit, data: RequestData): string => {
  const { session, storeId } = visit;
  // The quantity counts pieces: 2 sent with a case of 12 makes 24. Either factor counts as at
  // least 1, so 0 or a negative number can't shrink the cart.
  const line = {
    product_id: textOf(data['product_id']),
    option_id: textOf(data['option_id']),
    quantity: Math.max(1, numberOf(data['quantity'], 1)) * Math.max(1, numberOf(data['case'], 1)),
    product_modifiers: [],
  };
  const found = findLine(line, storeId);
  // An unknown product or option adds nothing, and the visitor still lands on the cart.
  if (found) {
    const { stock_unit, product_modifiers: extras } = found.option;
    // Only the id is taken from the form. Title and fee come from the option's own extras, so an
    // id the option doesn't have leaves the list empty.
    const product_modifiers = extras
      .filter(({ id }) => id === textOf(data['modifier_id']))
      .map(({ id, title, fee }) => ({ key: id, title, fee: String(fee ?? '') }));
    // The bare store id serves as the cart type, which keeps these lines apart from carts such as
    // "7100-release_from_storage".
    addToCart(session, ownerOf({ session, data: {} }), storeId, [{ ...line, stock_unit, product_modifiers }]);
  }
  return '/cart';
};

export const cartActions: readonly PageAction[] = [{ path: '/cart', act: addFromForm }];

/** The open carts as the server knows them, to read until the live cart is there. */
export const plainCart = ({ session, storeId }: Visit): Html => {
  const owner = ownerOf({ session, data: {} });
  const carts = cartsAt(storeId, keptCarts(session).get(owner) ?? []).map(cartRecordWith(storageOf(session, owner)));
  if (carts.length > 0) return html`${carts.map(cartSection)}`;
  return html`<p>There is nothing in your cart yet.</p>
    <p><a class="store-button" href="/shop">See what’s on the shelf</a></p>`;
};

export const cartPages: readonly PageRoute[] = [
  {
    paths: ['/cart'],
    page: (visit) => ({
      title: 'Your cart',
      main: liveElement('cart-page', { merchantId: visit.storeId }, html`${heading('Your cart')} ${plainCart(visit)}`),
    }),
  },
];
