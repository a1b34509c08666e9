/*
 * Checks what the cart widget passes on to its frame, and where it sends the page for an outside
 * checkout, without any frame that answers. A new widget is made before each test, and its
 * `makeCall` is replaced by a mock, so what reaches the mock is what the frame would have been
 * asked.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { installPageLayer } from '../../sdk';
import { pageExit } from '../../shared/leave-page';
import { CartWidget } from './cart-widget';

installPageLayer();

let cart: CartWidget;
const asked = vi.fn();

beforeEach(() => {
  asked.mockReset();
  const place = document.body.appendChild(document.createElement('section'));
  cart = new CartWidget(place, { disable_location_hash_sync: true });
  // The promise from the constructor resolves only once a frame reports ready; left in place,
  // `ask` would wait on it forever.
  Object.assign(cart, { whenReady: Promise.resolve(), makeCall: asked });
});

const bottle = { name: 'House Red' };

// A missing quantity and a quantity of 0 both end as 1, since `addToCart` fills in any falsy one.
it.each<[string, (widget: CartWidget) => unknown, unknown[]]>([
  ['a bare product', (widget) => widget.addToCart(bottle), ['addToCart', { product: bottle, quantity: 1 }]],
  ['several', (widget) => widget.addToCart(bottle, 3), ['addToCart', { product: bottle, quantity: 3 }]],
  [
    'a whole request without a quantity',
    (widget) => widget.addToCart({ product: bottle, quantity: 0 }),
    ['addToCart', { product: bottle, quantity: 1 }],
  ],
  ['the origin', (widget) => widget.setOrigin('app://cartPage.3101'), ['sourceURL', 'app://cartPage.3101']],
  ['its panel, which has opened', (widget) => widget.opened(), ['opened']],
  ['an offer type', (widget) => widget.offerTypeChanged('pick_up'), ['offerTypeChanged', 'pick_up']],
])('the frame hears of %s', async (_what, call, expected) => {
  // `opened` returns no promise, but its call is queued before this `await` resumes, so the mock
  // has it by then.
  await call(cart);
  expect(asked).toHaveBeenCalledWith(...expected);
});

it('sends no offer type that there is not', () => {
  const complaint = vi.spyOn(console, 'error').mockReturnValue(undefined);
  expect(cart.offerTypeChanged('pickup')).toBeUndefined();
  expect(complaint).toHaveBeenCalled();
  expect(asked).not.toHaveBeenCalled();
});

// Without a cart id the path stays as given; with one it becomes a full address, and `cart-id=7`
// joins the query already there.
it.each([
  [undefined, undefined, '/checkout'],
  ['/till', undefined, '/till'],
  ['/till?lang=en', { cartId: 7 }, `${window.location.origin}/till?lang=en&cart-id=7`],
])('leads to the checkout of the page at %s, of the cart %o', async (path, purchase, expected) => {
  const leave = vi.spyOn(pageExit, 'leave').mockReturnValue(true);
  await cart.enableExternalCheckout(path);
  (cart['goToExternalCheckoutCallback'] as (cart?: object) => void)(purchase);
  expect(leave).toHaveBeenCalledWith(expected);
});
