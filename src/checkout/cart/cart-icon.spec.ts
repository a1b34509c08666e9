/*
 * Drives the cart icon and its panel in a real browser page against a shop set up by `openShop`.
 * The tests change the cart through the manager, hold or release the server's answers, and then
 * look at the status text, the spinner and the number of open panels. The pause before opening is
 * either run on a fake clock or waited out in real time. The last test follows a checkout out of
 * the panel, with and without a cart container on the page.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
// Loaded ahead: what the first opening asks for is compiled only then, which takes its time here.
import '../../core/dialogs/dialog-kit';
import { show } from '../../core/testing';
import { pageExit } from '../../shared/leave-page';
import './cart-dropdown.component';
import { CartIconComponent } from './cart-icon.component';
import { openShop, shelf } from './testing/open-shop';

const { gin, red } = shelf;

const icon = () => page.getByRole('button', { name: 'Shopping Cart' });
const panel = () => page.getByRole('dialog', { name: 'Shopping Cart' });
const spinner = () => document.querySelector('[data-hook="qz-shopping-cart-spinner"]');
const openPanels = () => panel().elements().length;

beforeEach(() => void vi.spyOn(console, 'error').mockReturnValue());

/** The pause before the panel opens passes at the test's word, however slow the machine is. */
const holdTime = () => vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });

it('counts what is in the carts, and opens once a moment after the last of several adds', async () => {
  const { manager, server } = await openShop();
  show(CartIconComponent);
  await expect.element(page.getByRole('status')).toHaveAccessibleName('You have 0 items in your cart');
  // From here the pause moves on only through `advanceTimersByTime`, so the polls in between use
  // up none of it.
  holdTime();
  server.hold();
  manager.addToCart({ product: red, quantity: 1 });
  await expect.poll(spinner).not.toBeNull();
  server.goOn();
  await expect.poll(spinner).toBeNull();
  vi.advanceTimersByTime(600);
  expect(openPanels()).toBe(0);
  manager.addToCart({ product: red, quantity: 12 });
  // The second add sets the quantity of the line: 1 and then 12 give 12 items, not 13.
  await expect.element(page.getByRole('status')).toHaveAccessibleName('You have 12 items in your cart');
  await expect.poll(() => manager.isCartUpdating).toBe(false);
  vi.advanceTimersByTime(700);
  await expect.poll(spinner).toBeNull();
  // On the fake clock 600 + 700 = 1300 ms have passed since the first add was answered, but 700
  // since the second. A panel here would mean that the second add had not started the pause anew.
  expect(openPanels()).toBe(0);
  vi.advanceTimersByTime(1000);
  // The pause has to run out before this switch, because a fake timer that is still pending never
  // fires afterwards.
  vi.useRealTimers();
  await expect.element(panel()).toBeVisible();
});

it('stays closed when something is removed or refused, and ends its spinner', async () => {
  const { manager, server } = await openShop([[red, 2]]);
  show(CartIconComponent);
  manager.removeFromCart({ product: red });
  manager.addToCart({ product: gin, quantity: 3 });
  await server.calm();
  // An unwanted panel would come late, so the check for none means something only after a real
  // wait.
  await new Promise((resolve) => setTimeout(resolve, 1200));
  expect([spinner(), openPanels()]).toEqual([null, 0]);
});

it('does not open again for a change in the panel that the shopper has closed, nor when the carts are read again', async () => {
  const { manager, server } = await openShop();
  show(CartIconComponent);
  holdTime();
  manager.addToCart({ product: red, quantity: 1 });
  await icon().click();
  vi.useRealTimers();
  await expect.element(panel()).toBeVisible();
  // With the answer held back, the change of quantity is still open when the panel closes, and its
  // answer arrives at a closed panel.
  server.hold();
  await panel().getByRole('button', { name: 'Increase quantity' }).click();
  await panel().getByRole('button', { name: 'Close the cart' }).click();
  await expect.poll(openPanels).toBe(0);
  await expect.poll(() => document.activeElement).toBe(icon().element());
  server.goOn();
  await server.calm();
  manager.loadFromRemote(412, true);
  await new Promise((resolve) => setTimeout(resolve, 1200));
  expect(openPanels()).toBe(0);
});

it.each([
  ['where the page is about the cart', '/checkout', '', {}],
  ['where an element shows the cart', '/gifts', 'data-qz-shows-cart', {}],
  ['for whoever has gone on to sign in', '/', '', { customerProfileContainer: { opened: true } }],
])('stays closed %s', async (_what, path, mark, panels) => {
  const { manager, server } = await openShop();
  window.history.replaceState(null, '', path);
  const { element } = show(CartIconComponent);
  // The third case rests on this: `showNews` opens nothing while `customerProfileContainer` is
  // marked as opened.
  window.ostrelWidget = { ...window.ostrelWidget, ...panels };
  if (mark) element.setAttribute(mark, '');
  manager.addToCart({ product: red, quantity: 2 });
  await server.calm();
  await new Promise((resolve) => setTimeout(resolve, 1200));
  expect(openPanels()).toBe(0);
});

it('leads to the checkout where the configuration leaves that to the page: into its panel, or to the store', async () => {
  // Stubbed so that the test page stays where it is and the address can be checked.
  const leave = vi.spyOn(pageExit, 'leave').mockReturnValue(true);
  const { server } = await openShop([[red, 1]], { enableProductsCheckoutRedirection: false });
  const cartId = server.carts.get('412')!.id;
  show(CartIconComponent);
  const checkOut = async () => {
    await icon().click();
    await panel().getByRole('button', { name: 'Checkout' }).click();
    await expect.poll(openPanels).toBe(0);
  };
  await checkOut();
  // There is no `cartContainer` yet, so `checkOutOnPage` gives false and `checkOut` goes on to
  // leave the page.
  expect(leave).toHaveBeenCalledExactlyOnceWith(`/checkout?cart-id=${cartId}`);

  const [open, goToCheckout] = [vi.fn(), vi.fn()];
  window.ostrelWidget = { ...window.ostrelWidget, cartContainer: { open }, cart: { goToCheckout } };
  await checkOut();
  expect(open).toHaveBeenCalledBefore(goToCheckout);
  expect(goToCheckout).toHaveBeenCalledWith({ context: 'products', cartId, merchantId: 412 });
  // Still the one call from the first round: with a container present, the page is not left again.
  expect(leave).toHaveBeenCalledOnce();
});
