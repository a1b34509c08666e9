/*
 * Drives the whole cart through the manager's buttons against a sample server, then compares what
 * the screen shows with what the server has. The server can hold its answers, lose a request or
 * its answer, or fail, so a test decides in which state a press is caught. Leaving, returning and
 * losing the line are played by events on the one window, and a second tab is another set of carts
 * inside it. Server and manager are made anew for each test, and the press under test has to come
 * after the hold or failure that it should meet.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { CustomerManager } from '../../customer/customer-manager';
import { Carts } from '../../models/carts';
import { Product } from '../../models/product';
import { openCart, sampleProduct, type SampleCartServer } from '../../testing';
import type { CartManager } from '../cart-manager';
import { openWindow } from '../testing/open-window';
import { CartReader } from './cart-reader';

/**
 * The option ids are the keys of what `shown` gives, so an expectation such as { r1: 3, g1: 1 }
 * means three of the first and one of the second.
 */
const shelf = [sampleProduct('Red', { option_id: 'r1' }), sampleProduct('Gin', { option_id: 'g1' })];
const [red, gin] = shelf.map((product) => new Product(product)) as [Product, Product];

let server: SampleCartServer;
let manager: CartManager;

const calm = () => server.calm();
/** What is on screen: the published carts, as elements show them. */
const shown = (content = manager.cartContent) =>
  Object.fromEntries(new Carts(content).products.map((product) => [product.currentOptionId, product.quantity]));

beforeEach(async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  ({ server, manager } = await openCart(shelf));
});

/** Another tab of the same shopper, with the carts of its own. Storage tells one window what another one has written. */
const openTab = async () => {
  // Has to be taken before the spy is in place, or the replacement would call itself without end.
  // Browsers fire the storage event just in the windows that did not write, and both tabs share
  // one window here, so it is dispatched by hand.
  const { setItem } = Storage.prototype;
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(function (this: Storage, key, value) {
    setItem.call(this, key, value);
    window.dispatchEvent(new StorageEvent('storage', { key, newValue: value }));
  });
  const { page: tab, carts: other } = openWindow();
  other.loadFromRemote(412, true);
  // A cart ignores changes until its first load is complete, so a test that pressed earlier would
  // lose its press.
  await vi.waitFor(() => expect(other.isCartReady).toBe(true));
  return { tab, other };
};

it('takes turns with another tab, so that neither loses what the other adds at the same time', async () => {
  const { tab, other } = await openTab();
  const both = async (contents: object) => {
    for (const each of [manager, other]) await expect.poll(() => shown(each.cartContent)).toEqual(contents);
    expect(server.quantities('412')).toEqual(contents);
  };
  // Neither press waits for the other. Each request carries a whole cart, so without turns the
  // later one would wipe out the earlier.
  manager.addToCart({ product: red, quantity: 1 });
  other.addToCart({ product: gin, quantity: 1 });
  await both({ r1: 1, g1: 1 });
  manager.increaseQuantity(red);
  other.increaseQuantity(red);
  // 1 + 1 from each tab makes 3. Had both counted from the same old cart, both would have sent 2.
  await both({ r1: 3, g1: 1 });
  manager.removeFromCart({ product: red });
  other.removeFromCart({ product: gin });
  await both({});
  tab.destroy();
});

it('gives its turn up when the page does away with the carts in the middle of a change', async () => {
  const { tab, other } = await openTab();
  // Counts the locks that are held, not those still waited for. With the answer held back the
  // change can't end, so just the tab's destruction can bring the count back to 0.
  const turns = async () => (await navigator.locks.query()).held!.length;
  server.hold();
  other.addToCart({ product: gin, quantity: 1 });
  await expect.poll(turns).toBe(1);
  tab.destroy();
  await expect.poll(turns).toBe(0);
});

it('reads the carts again when the line is back', async () => {
  manager.addToCart({ product: red, quantity: 1 });
  await calm();
  // Empties the server behind the page's back: the copy still says one bottle until something
  // makes the page read again.
  server.carts.clear();
  window.dispatchEvent(new Event('online'));
  await expect.poll(() => shown()).toEqual({});
});

it('reads the carts once for a window that one returns to, though the browser tells of that twice', async () => {
  // Carts told of within the last five seconds are not read again unless in doubt. The first
  // reading removes the doubt, so the second event finds nothing left to ask.
  TestBed.inject(CartReader).doubtCarts();
  const asked = server.requests.length;
  window.dispatchEvent(new Event('focus'));
  document.dispatchEvent(new Event('visibilitychange'));
  await calm();
  expect(server.requests.slice(asked)).toHaveLength(1);
});

it('tells of all that was changed without a line, as soon as it is known', async () => {
  manager.addToCart({ product: red, quantity: 1 });
  await calm();
  const errors = vi.fn();
  manager.onCartError(errors);
  server.objection = () => {
    throw new TypeError('The line is cut.');
  };
  manager.addToCart({ product: gin, quantity: 1 });
  manager.increaseQuantity(red);
  // Before the first press is given up, the carts are tried after pauses of 0, 500 and 1500 ms,
  // two seconds in all, which is more than `waitFor` allows by default. The second press then
  // fails after a single try.
  await vi.waitFor(() => expect(errors).toHaveBeenCalledTimes(2), { timeout: 4_000 });
  await expect.poll(() => document.body.textContent).toContain("We can't reach the store");
  expect([shown(), server.quantities('412')]).toEqual([{ r1: 1 }, { r1: 1 }]);
});

// To the page both losses look the same, so it reads the carts before it sends again. With a lost
// answer they already hold 3, and a blind repetition would make 4.
it.each(['update', 'answer'] as const)(
  'makes a change once when its %s got lost, and complains of nothing',
  async (lost) => {
    manager.addToCart({ product: red, quantity: 2 });
    await calm();
    const errors = vi.fn();
    manager.onCartError(errors);
    server.loses = lost;
    manager.increaseQuantity(red);
    manager.addToCart({ product: gin, quantity: 1 });
    await calm();
    const both = { r1: 3, g1: 1 };
    expect([shown(), server.quantities('412'), errors.mock.calls]).toEqual([both, both, []]);
    server.loses = lost;
    manager.removeFromCart({ product: red });
    await calm();
    expect([shown(), server.quantities('412'), errors.mock.calls]).toEqual([{ g1: 1 }, { g1: 1 }, []]);
  },
);

it.each([
  ['never reached the server', true],
  ['reached it all the same', false],
])('keeps what was changed right before the page was left, when that %s', async (_, isLost) => {
  manager.addToCart({ product: red, quantity: 2 });
  await calm();
  // Kept from before the changes: putting it back later makes it as if the request on its way had
  // never arrived.
  const kept = server.carts.get('412')!;
  const release = server.hold();
  manager.addToCart({ product: gin, quantity: 1 });
  manager.removeFromCart({ product: red });
  await calm();
  window.dispatchEvent(new Event('pagehide'));
  if (isLost) server.carts.set('412', kept);
  // Not awaited yet: it ends when the new page's carts are ready, while the server still holds its
  // answers. The release has to come in between.
  const nextPage = openTab();
  await release(1);
  const { tab, other } = await nextPage;
  server.goOn();
  await expect.poll(() => [shown(other.cartContent), server.quantities('412')]).toEqual([{ g1: 1 }, { g1: 1 }]);
  tab.destroy();
});

// The presses are functions because this table is built before `beforeEach` has set the manager.
// From 2, the increase on its way makes 3, and the last press makes that 4 or nothing.
it.each<[string, () => void, object]>([
  ['one bottle more', () => manager.increaseQuantity(red), { r1: 4 }],
  ['none at all', () => manager.removeFromCart({ product: red }), {}],
])(
  'ends with %s when a page was left right after that press, with the one before on its way',
  async (_, press, outcome) => {
    manager.addToCart({ product: red, quantity: 2 });
    await calm();
    const release = server.hold();
    manager.increaseQuantity(red);
    await calm();
    press();
    window.dispatchEvent(new Event('pagehide'));
    const nextPage = openTab();
    await release(1);
    const { tab, other } = await nextPage;
    server.goOn();
    await expect.poll(() => [shown(other.cartContent), server.quantities('412')]).toEqual([outcome, outcome]);
    await calm();
    tab.destroy();
  },
);

it('makes what the page before had not done for no other business of the same user', async () => {
  const buyFor = async (businessId: number) => {
    server.customer = { id: 5, name: 'Ann', merchant: { id: businessId, name: 'Bar' } };
    await TestBed.inject(CustomerManager).refreshCustomer();
    await calm();
  };
  await buyFor(70);
  server.hold();
  manager.addToCart({ product: red, quantity: 1 });
  await calm();
  window.dispatchEvent(new Event('pagehide'));
  server.goOn();
  await calm();
  // With the server emptied, a bottle that turns up later can come just from the press that was
  // kept for business 70. Business 71 has the same user id, so the id alone must not decide.
  server.carts.clear();
  await buyFor(71);
  expect(server.quantities('412')).toEqual({});
  await buyFor(70);
  expect(server.quantities('412')).toEqual({ r1: 1 });
});

it('makes what a visitor has pressed when his own sign-in overtakes it', async () => {
  const release = server.hold();
  manager.addToCart({ product: gin, quantity: 1 });
  await calm();
  manager.increaseQuantity(red);
  // The account starts empty, so the gin already sent as a visitor has to be made again, along
  // with the red that was still waiting.
  server.carts.clear();
  server.customer = { id: 5, name: 'Ann' };
  const signedIn = TestBed.inject(CustomerManager).refreshCustomer();
  await release(1);
  server.goOn();
  await signedIn;
  const both = { g1: 1, r1: 1 };
  await expect.poll(() => [shown(), server.quantities('412')]).toEqual([both, both]);
});

it('makes no click twice when Back brings the page up as it was, and the next one had made them', async () => {
  manager.addToCart({ product: red, quantity: 2 });
  await calm();
  server.hold();
  manager.increaseQuantity(red);
  await calm();
  manager.increaseQuantity(red);
  window.dispatchEvent(new Event('pagehide'));
  // Together with the quantity set below, this plays the next page: it has taken over both waiting
  // presses and made them, 2 + 1 + 1 = 4. The press after the return gives 5, while repeating the
  // old ones would give 7.
  sessionStorage.clear();
  const { id, lines } = server.carts.get('412')!;
  server.carts.set('412', { id, lines: [{ ...lines[0]!, quantity: 4 }] });
  window.dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true }));
  manager.increaseQuantity(red);
  server.goOn();
  await expect.poll(() => [shown(), server.quantities('412')]).toEqual([{ r1: 5 }, { r1: 5 }]);
});

it('shows at once what the next page has changed when Back brings this one up', async () => {
  manager.addToCart({ product: red, quantity: 2 });
  await calm();
  window.dispatchEvent(new Event('pagehide'));
  const { tab, other } = await openTab();
  server.hold();
  other.removeFromCart({ product: red });
  window.dispatchEvent(new Event('pagehide'));
  expect(shown()).toEqual({ r1: 2 });
  window.dispatchEvent(new PageTransitionEvent('pageshow', { persisted: true }));
  // Checked without waiting and with the server on hold, so the removal can't have been learnt
  // from an answer.
  expect(shown()).toEqual({});
  server.goOn();
  await calm();
  expect([shown(), server.quantities('412')]).toEqual([{}, {}]);
  tab.destroy();
});

it('complains of no lost answer after Back has brought the page up, when the change was handed to the next one', async () => {
  const errors = vi.fn();
  manager.onCartError(errors);
  server.objection = () => {
    // The page is left while its request is under way. The failure then belongs to an era that is
    // over, and `sendNext` ends without giving the press up.
    window.dispatchEvent(new Event('pagehide'));
    throw new TypeError('The line is cut.');
  };
  manager.increaseQuantity(red);
  // Waits for the end of the attempt, since a check that nothing was reported would otherwise pass
  // before anything could fail.
  await vi.waitFor(() => expect(manager.isCartUpdating).toBe(false), { timeout: 4_000 });
  expect(errors).not.toHaveBeenCalled();
});

it('adds nothing to a visitor’s cart for a customer whose session has ended, since signing in would add that to his own', async () => {
  const customers = TestBed.inject(CustomerManager);
  server.customer = { id: 5, name: 'Ann' };
  await customers.refreshCustomer();
  await calm();
  manager.addToCart({ product: red, quantity: 1 });
  await calm();
  const errors = vi.fn();
  manager.onCartError(errors);
  // The page still takes the customer for signed in, but the server answers with a cart of another
  // id. The sender then asks who is signed in, is refused, empties that cart and reports one
  // error, so the screen stays at 1.
  server.customer = undefined;
  server.carts.clear();
  manager.increaseQuantity(red);
  await calm();
  expect([server.quantities('412'), shown(), errors.mock.calls.length]).toEqual([{}, { r1: 1 }, 1]);

  // His own cart was emptied elsewhere: another one is nothing strange.
  server.customer = { id: 5, name: 'Ann' };
  manager.increaseQuantity(red);
  await calm();
  expect([server.quantities('412'), shown(), errors.mock.calls.length]).toEqual([{ r1: 2 }, { r1: 2 }, 1]);
});

it('lets other tabs go on when what the page before has left can not be made', async () => {
  const turns = async () => (await navigator.locks.query()).held!.length;
  server.hold();
  manager.increaseQuantity(red);
  await expect.poll(turns).toBe(1);
  window.dispatchEvent(new Event('pagehide'));
  await expect.poll(turns).toBe(0);
  server.carts.clear();
  server.goOn();
  // The first request gets through, so that the new tab becomes ready and shows the press left to
  // it. From the second on each fails, so the press is taken back and the lock has to be let go.
  let asked = 0;
  server.objection = () => {
    if (asked++) throw new TypeError('The line is cut.');
    return '';
  };
  const { tab, other } = await openTab();
  expect(shown(other.cartContent)).toEqual({ r1: 1 });
  await expect.poll(() => document.body.textContent).toContain("We can't reach the store");
  expect(shown(other.cartContent)).toEqual({});
  await expect.poll(turns).toBe(0);
  tab.destroy();
});
