/*
 * Runs the cart through CartManager and CartService against a sample server and compares two
 * things: what the published carts show, and what the server holds. Each test gets a fresh server
 * and page from openCart(). A press changes the screen at once while its request follows later, so
 * tests await calm() before they look at the server. To try out an order of events, a test holds
 * the answers back with hold(), lets single ones through by their index, and ends the holding with
 * goOn(). Refusals and broken connections come from the function put in server.objection.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { CustomerManager } from '../../customer/customer-manager';
import { Carts } from '../../models/carts';
import { chooseModifiers } from '../../models/chosen-modifiers';
import { Product } from '../../models/product';
import { openCart, sampleProduct, type SampleCartServer, stockUnit } from '../../testing';
import type { CartManager } from '../cart-manager';
import { CartService } from '../cart.service';

/**
 * The fees of 10 and 4 come back in the subtotal that the test with modifiers expects, so the two
 * must change together.
 */
const engraving = { id: 7, title: 'Engraving', fee: 10, modifier_inputs: [{ key: 'text', title: 'Text', value: '' }] };
const wrapping = { id: 12, title: 'Gift wrap', fee: 4 };

/**
 * Several outcomes hang on these records: Red is sold by two stores under different options, r1
 * and r2, there are just 2 of Gin, and Rum belongs to store 413. Options without a merchant_id end
 * up in cart 412. Some tests take records by index, so the order matters as well.
 */
const shelf = [
  sampleProduct('Red', [{ option_id: 'r1' }, { option_id: 'r2', merchant_id: 413 }]),
  sampleProduct('Gin', { option_id: 'g1', quantity: 2 }),
  sampleProduct('Rum', { option_id: 'u2', merchant_id: 413 }),
  sampleProduct('Gift', { option_id: 'x1', product_modifiers: [engraving, wrapping] }),
];
/**
 * These products are shared by all tests. A test that sets a store, a unit or modifiers on a
 * product makes its own Product first, or the next tests would start from the altered one.
 */
const [red, gin, rum, gift] = shelf.map((product) => new Product(product)) as [Product, Product, Product, Product];

let server: SampleCartServer;
let manager: CartManager;
let service: CartService;

/**
 * A function of its own, because server is assigned anew before each test and has no value yet
 * when this line runs.
 */
const calm = () => server.calm();
/**
 * Resolves once the carts are ready. While the server holds their answer back that can't happen,
 * so a test that holds it keeps the promise and awaits it after the release.
 */
const signIn = async (customer?: object) => {
  // Has to be set before the refresh, which asks for the customer.
  server.customer = customer;
  await TestBed.inject(CustomerManager).refreshCustomer();
  await vi.waitFor(() => expect(manager.isCartReady).toBe(true));
  await calm();
};
/** What is on screen: the published carts, as elements show them. */
const shown = (content = manager.cartContent) =>
  Object.fromEntries(new Carts(content).products.map((product) => [product.currentOptionId, product.quantity]));

beforeEach(async () => {
  vi.spyOn(console, 'error').mockReturnValue();
  ({ server, manager } = await openCart(shelf));
  service = TestBed.inject(CartService);
});

describe('late and failed answers', () => {
  // Side by side, the server may carry out the older change last.
  it.each([
    ['of one store', gin, { r1: 3, g1: 1 }],
    ['of two stores', rum, { r1: 3, u2: 1 }],
  ])('sends one change at a time, the newest next, from the shelves %s', async (_, product, outcome) => {
    // From here on requests wait for their answers. The index given to release() counts the
    // requests made since this call, beginning with 0.
    const release = server.hold();
    manager.increaseQuantity(red);
    // Lets the first request leave, so that the next three presses meet one that is already on its
    // way.
    await calm();
    manager.increaseQuantity(product);
    manager.increaseQuantity(red);
    manager.increaseQuantity(red);
    await calm();
    // All four presses show already, red as 1 + 1 + 1 = 3, although just one request has left.
    expect([server.updates.length, shown()]).toEqual([1, outcome]);
    await release(0);
    expect([server.updates.length, shown()]).toEqual([2, outcome]);
    server.goOn();
    await calm();
    // Four presses made three requests, because what was pressed during the wait is partly sent
    // together.
    expect(server.updates).toHaveLength(3);
    // The quantities of both stores are laid together, so that one expected object serves both
    // rows. That works because no option id occurs in both stores.
    expect([shown(), { ...server.quantities('412'), ...server.quantities('413') }]).toEqual([outcome, outcome]);
  });

  it('keeps what is added while the cart is being emptied', async () => {
    manager.addToCart({ product: red, quantity: 2 });
    await calm();
    const release = server.hold();
    manager.increaseQuantity(red);
    await calm();
    // Not awaited, because the change before it is still held and the emptying has to come after
    // that.
    void manager.clearCart();
    manager.addToCart({ product: gin, quantity: 1 });
    await release(0);
    server.goOn();
    await calm();
    // Red had 2 and a third on its way, and all of it goes. Gin was pressed after the emptying and
    // stays.
    expect([shown(), server.quantities('412')]).toEqual([{ g1: 1 }, { g1: 1 }]);
  });

  it('keeps a change that is on its way while an earlier one is answered, and sends it along with the next', async () => {
    const release = server.hold();
    manager.addToCart({ product: red, quantity: 1 });
    manager.addToCart({ product: gin, quantity: 1 });
    await calm();
    await release(0);
    // Whatever the first answer contains, taking it over must not remove a line whose own request
    // is still open.
    expect(shown()).toEqual({ r1: 1, g1: 1 });

    manager.increaseQuantity(red);
    await calm();
    server.goOn();
    await calm();
    expect(server.quantities('412')).toEqual({ r1: 2, g1: 1 });
    expect(shown()).toEqual({ r1: 2, g1: 1 });
  });

  // Nothing is awaited between the clicks, so each has to count from the quantity on the page: 1,
  // 2, 3 and back to 2. Counting from the server's last answer would lose clicks.
  it('counts every click on a plus button, however quickly they follow', async () => {
    manager.increaseQuantity(red);
    manager.increaseQuantity(red);
    manager.increaseQuantity(red);
    manager.decreaseQuantity(red);
    await calm();
    expect([server.quantities('412'), shown()]).toEqual([{ r1: 2 }, { r1: 2 }]);
  });

  it('tells the shopper of a change that failed, and shows what the server confirmed last', async () => {
    manager.addToCart({ product: red, quantity: 2 });
    await calm();
    const errors = vi.fn();
    const changes = vi.fn();
    // Registered after the first change has settled, so that the first recorded error belongs to
    // the gin.
    manager.onCartError(errors);
    manager.onCartChange((content) => changes(shown(content)));
    server.objection = () => 'This store is closed.';
    manager.addToCart({ product: gin, quantity: 1 });
    await calm();

    expect(errors.mock.calls[0]![0]).toMatchObject({
      error: { message: 'This store is closed.' },
      detail: { params: { product: { name: 'Gin' }, quantity: 1 }, errorType: 'Error' },
    });
    // The gin showed at once when it was pressed. After the refusal the listeners are told again,
    // this time without it.
    expect(changes).toHaveBeenLastCalledWith({ r1: 2 });
    // The refused action does not count as the last one; that is still the red that the server
    // accepted.
    expect(manager.lastCartAction).toMatchObject({ action: 'addProduct', option_id: 'r1' });
    // Polled, because the message may reach the page later than the cart comes to rest.
    await expect.poll(() => document.body.textContent).toContain('This store is closed.');
  });

  it('takes back only what the server refuses, though others were pressed in the same moment', async () => {
    const errors = vi.fn();
    manager.onCartError(({ detail }) => errors(detail.params?.product.name));
    // Refuses any request that contains g1 as a whole. Red and the gift can therefore get through
    // just in a request without the gin, even if all three were first sent together.
    server.objection = (update) =>
      Object.values(update?.cart_content ?? {}).some(({ option_id }) => option_id === 'g1') ? 'Gin is sold out.' : '';
    for (const product of [red, gin, gift]) manager.increaseQuantity(product);
    await calm();
    const others = { r1: 1, x1: 1 };
    expect([shown(), server.quantities('412'), errors.mock.calls]).toEqual([others, others, [['Gin']]]);
  });

  // Each row gives a title, the press whose request gets lost, what is pressed meanwhile, and the
  // outcome. In the second row the outcome is 1 and not 3: the emptying still holds after its
  // request failed, and the later press counts from nothing.
  it.each<[string, () => unknown, () => void, object]>([
    [
      'a bottle was put in, which the shopper takes out again',
      () => manager.increaseQuantity(gift),
      () => {
        manager.removeFromCart({ product: gift });
        manager.increaseQuantity(gin);
      },
      { r1: 2, g1: 1 },
    ],
    ['the cart was emptied', () => manager.clearCart(), () => manager.increaseQuantity(red), { r1: 1 }],
  ])('keeps to what is pressed while it gets lost that %s', async (_what, press, pressMore, outcome) => {
    manager.addToCart({ product: red, quantity: 2 });
    await calm();
    // Fails one request and no more, since it replaces itself first. The further presses happen
    // inside the call, while the page can't know yet that the request is lost. Throwing a
    // TypeError, as fetch does when the network fails, differs from returning a message, which is
    // a refusal by the store.
    server.objection = () => {
      server.objection = () => '';
      pressMore();
      throw new TypeError('The line is cut.');
    };
    void press();
    await calm();
    expect([shown(), server.quantities('412')]).toEqual([outcome, outcome]);
  });

  it('lets nothing overtake: carts are read after the change that is on its way, and before the one that follows', async () => {
    const release = server.hold();
    manager.addToCart({ product: red, quantity: 1 });
    await calm();
    // The read has to wait its turn behind the held change. Read earlier, the carts would lack the
    // red.
    manager.loadFromRemote(412, true);
    await release(0);
    // Called without carts. The red that is there must survive this, as the next press has to make
    // it 2.
    manager.setCart();
    manager.increaseQuantity(red);
    await calm();
    // Still one update: request 1 is the read, and the second press waits until that is answered.
    expect([server.updates.length, shown()]).toEqual([1, { r1: 2 }]);
    await release(1);
    expect([server.updates.length, manager.isCartReady, shown()]).toEqual([2, true, { r1: 2 }]);
    server.goOn();
    await calm();
    expect([server.quantities('412'), shown()]).toEqual([{ r1: 2 }, { r1: 2 }]);
  });
});

describe('customers', () => {
  it('shows an empty cart to a customer who has none, after one with a full cart', async () => {
    await signIn({ id: 4, name: 'Ben' });
    manager.addToCart({ product: red, quantity: 2 });
    await calm();
    const release = server.hold();
    manager.addToCart({ product: gin, quantity: 1 });
    await calm();

    // Leaves Ann without a cart, while Ben's gin is still unanswered.
    server.carts.clear();
    const signedIn = signIn({ id: 5, name: 'Ann' });
    await calm();
    // The answers come in reverse order: first Ann's carts, then the one to Ben's change. That
    // late answer belongs to the former customer and must not bring his goods back on screen.
    await release(1);
    await signedIn;
    await release(0);
    expect(shown()).toEqual({});
  });

  it('keeps the lines on screen, and in what is sent, while the same customer is announced again', async () => {
    await signIn({ id: 5, name: 'Ann' });
    manager.addToCart({ product: red, quantity: 2 });
    await calm();
    server.hold();
    TestBed.inject(CustomerManager).updateCustomer();
    await calm();
    expect([manager.isCartReady, shown()]).toEqual([false, { r1: 2 }]);
    // The step counts from the line that is kept, 2 + 1 = 3, though the carts are not ready. Had
    // the lines been dropped during the reading, the server would get 1 and lose two bottles.
    expect(service.incrementQuantity(red)).toBe(3);
    server.goOn();
    await calm();
    expect([server.quantities('412'), shown()]).toEqual([{ r1: 3 }, { r1: 3 }]);
  });
});

describe('carts that could not be loaded', () => {
  const errors = vi.fn();

  /** The customer has goods in his cart, and a new page fails to read them. */
  const openPageInVain = async () => {
    manager.addToCart({ product: red, quantity: 2 });
    await calm();
    // A request that reads carries no update, so reading fails while changes would be accepted.
    server.objection = (update) => (update ? '' : 'Out for lunch.');
    // The mock is shared by the tests of this group, and calls from an earlier one would spoil the
    // counts.
    errors.mockClear();
    manager.onCartError(({ detail }) => errors(detail.params?.product.name, detail.errorType));
    await signIn({ id: 5, name: 'Ann' });
    // Being ready does not mean that the carts are known. The page shows nothing while the server
    // still has 2 of red, and a change sent on the strength of the empty page could wipe them out.
    expect([manager.isCartReady, manager.areCartsKnown, shown()]).toEqual([true, false, {}]);
    // Forgets the update that filled the cart, so that a test can check that nothing has been sent
    // since.
    server.updates.length = 0;
  };

  it('reads them before a change, and keeps what the customer had', async () => {
    await openPageInVain();
    const asked = server.requests.length;
    manager.increaseQuantity(red);
    manager.addToCart({ product: rum, quantity: 1 });
    manager.addToCart({ product: gin, quantity: 3 });
    // Waits until the presses have led to a new request before reading is allowed again.
    await vi.waitFor(() => expect(server.requests.length).toBeGreaterThan(asked));
    server.objection = () => '';
    // Red becomes 2 + 1 = 3, which proves that the press was applied to the carts as read. The 3
    // gins exceed the stock of 2 and are left out, without holding up the other two presses.
    await vi.waitFor(() => expect(shown()).toEqual({ r1: 3, u2: 1 }));
    await calm();
    expect([server.quantities('412'), server.quantities('413')]).toEqual([{ r1: 3 }, { u2: 1 }]);
    expect([manager.areCartsKnown, errors.mock.calls]).toEqual([true, [['Gin', 'OutOfStockError']]]);
  });

  it('sends nothing when they can not be read either then, and tells the shopper', async () => {
    await openPageInVain();
    manager.addToCart({ product: gin, quantity: 1 });
    manager.clearCart();
    // One call for the gin and one for the emptying. The failed reading at sign-in adds none of
    // its own.
    await vi.waitFor(() => expect(errors).toHaveBeenCalledTimes(2));
    expect(errors).toHaveBeenCalledWith('Gin', 'Error');
    // The emptying must not reach the server either: nobody has seen what would be thrown away.
    expect([server.updates, server.quantities('412'), shown()]).toEqual([[], { r1: 2 }, {}]);

    server.objection = () => '';
    manager.addToCart({ product: gin, quantity: 1 });
    await calm();
    expect(server.quantities('412')).toEqual({ r1: 2, g1: 1 });
  });

  it('lets a change wait for the carts of a customer who has just signed in', async () => {
    await openPageInVain();
    server.objection = () => '';
    // Keeps the new customer's carts unanswered, so that the gin is added before they are known.
    const release = server.hold();
    const signedIn = signIn({ id: 6, name: 'Ben' });
    await calm();
    void service.addProduct(gin, 1);
    await release(0);
    server.goOn();
    await signedIn;
    await calm();
    expect([manager.isCartReady, server.quantities('412')]).toEqual([true, { r1: 2, g1: 1 }]);
  });
});

describe('several carts', () => {
  it('sends a step in the second cart with its lines only, and its order with its id', async () => {
    manager.addToCart({ product: red, quantity: 1 });
    manager.addToCart({ product: rum, quantity: 1 });
    await calm();
    expect(Object.keys(manager.cartContent)).toEqual(['412', '413']);

    const line = new Carts(manager.cartContent).getCart(rum).products[0]!;
    service.incrementQuantity(line);
    await calm();
    const update = server.updates.at(-1)!;
    // The update gives the new quantity of the line, 2, and not the step of 1. The red from the
    // other cart is not in it.
    expect(Object.values(update.cart_content)).toEqual([expect.objectContaining({ option_id: 'u2', quantity: 2 })]);
    expect(update).toMatchObject({ cart_id: server.carts.get('413')!.id, cart_type: '413', merchant_id: 413 });

    service.offer_type = 'pick_up';
    // The line passed last decides which cart is ordered. The order bears the id of cart 413,
    // although 412 has goods too.
    await service.generateOrder({ id: 5, address: {} }, '', false, undefined, undefined, false, line);
    const order = server.requests.at(-1)!.body!;
    expect(order).toMatchObject({ cart_id: server.carts.get('413')!.id, customer: { id: 5 } });
    // The address given above is left out of an order that is picked up.
    expect(order['customer']).not.toHaveProperty('address');
    expect(shown()).toEqual({ r1: 1, u2: 2 });
  });

  it('finds a product that was taken from the second of its stores', async () => {
    const product = new Product(red);
    product.setMerchantId(413);
    manager.addToCart({ product, quantity: 1 });
    await calm();
    // Both products come from the same record and differ in their store alone, so a lookup that
    // ignored the store would count 1 for each.
    expect([manager.quantityInCart(product), manager.quantityInCart(new Product(red))]).toEqual([1, 0]);
    expect(product.cartType).toBe('413');
  });

  it('moves goods into storage and back, joining them with what is there', async () => {
    manager.addToCart({ product: red, quantity: 3 });
    await calm();
    const [line] = new Carts(manager.cartContent).products;
    // Whoever double-clicks means one click.
    const move = () => manager.moveProductToCart({ product: line!, storedItemType: 'put_in_storage' });
    // The second move starts before the first has finished. It must neither fail nor move the
    // goods twice, which would store 6.
    await Promise.all([move(), move()]);
    expect(server.quantities('412')).toEqual({});
    expect(server.quantities('412-put_in_storage')).toEqual({ r1: 3 });

    manager.addToCart({ product: red, quantity: 2 });
    await calm();
    const stored = new Carts(manager.cartContent).getCartFromType('412-put_in_storage')!.products[0]!;
    await manager.moveProductToCart({ product: stored, storedItemType: '' });
    expect([...server.carts.keys()]).toEqual(['412']);
    // The 3 that return join the 2 bought in the meantime on one line. The storage cart, empty
    // now, is gone from the server.
    expect(shown()).toEqual({ r1: 5 });
  });

  it('loses nothing when the server takes the goods out of one cart, but not into the other', async () => {
    manager.addToCart({ product: red, quantity: 3 });
    await calm();
    // Taking the goods out of 412 succeeds and storing them fails. In such a case giveUp() in
    // CartSync puts the part's back in place of the refused one, which returns the goods to their
    // cart.
    server.objection = (update) => (update?.cart_type === '412-put_in_storage' ? 'The storage is full.' : '');
    await manager.moveProductToCart({ product: red, storedItemType: 'put_in_storage' });
    expect([server.quantities('412'), shown()]).toEqual([{ r1: 3 }, { r1: 3 }]);
  });

  it('moves to the store that was chosen at the checkout, once that store has taken the goods', async () => {
    manager.addToCart({ product: red, quantity: 3 });
    await calm();
    const choose = () =>
      service.switchCartFromCheckoutOption(413, {
        items: [
          { product: shelf[0], option_id: 'r2', quantity: 3 },
          { product: shelf[2], option_id: 'u2', quantity: 1, out_of_stock: true },
        ],
      });
    server.objection = (update) => (update?.cart_type === '413' ? 'This store is closed.' : '');
    await expect(choose()).rejects.toThrow('could not be moved');
    // After the refusal nothing may have moved: the old cart, its 3 bottles and the chosen store
    // are as before.
    expect([[...server.carts.keys()], shown(), service.merchantId]).toEqual([['412'], { r1: 3 }, '412']);

    server.objection = () => '';
    await choose();
    // Red goes over under the other store's option, r2. The rum is marked as out of stock and is
    // not taken along.
    expect([[...server.carts.keys()], shown(), service.merchantId]).toEqual([['413'], { r2: 3 }, 413]);
  });
});

describe('lines', () => {
  it('refuses more than there is, and leaves the quantity', async () => {
    const errors = vi.fn();
    manager.onCartError(errors);
    manager.addToCart({ product: gin, quantity: 2 });
    manager.increaseQuantity(gin);
    await calm();
    expect(errors.mock.calls[0]![0]).toMatchObject({
      errorType: 'OutOfStockError',
      detail: { error: { message: 'Sorry! We only have 2 of Gin available in stock' } },
    });
    // The third gin is refused on the page itself: the one update is that of the first two.
    expect([manager.quantityInCart(gin), server.updates.length, manager.isCartReady]).toEqual([2, 1, true]);
    // The service throws the error to its caller, whereas the manager reports the same case
    // through onCartError().
    expect(() => service.incrementQuantity(gin)).toThrow('We only have 2');
  });

  it('reads an amount that a script passes on as text, and leaves the cart as it is when there is none', async () => {
    // The cast satisfies the compiler alone; at run time the value is still the text.
    const amount = (given: unknown) => given as number;
    manager.addToCart({ product: red, quantity: amount('10') });
    manager.increaseQuantityBy(red, amount('1'));
    manager.decreaseQuantityBy(red, amount(' 2 '));
    manager.processAddToCartAppAction({ product: red, quantity: amount('3') });
    void service.addProduct(gin, amount('1'));
    service.incrementQuantity(gin);
    for (const none of [undefined, null, '', 'two', NaN]) manager.increaseQuantityBy(red, amount(none));
    for (const none of [undefined, 'two']) manager.decreaseQuantityBy(red, amount(none));
    manager.addToCart({ product: red, quantity: amount('two') });
    await calm();
    // Red is 10 + 1 - 2 + 3 = 12 and gin 1 + 1 = 2. Joining texts instead of adding would turn the
    // first step into 101. The calls without a number change nothing.
    expect([shown(), server.quantities('412')]).toEqual(Array(2).fill({ r1: 12, g1: 2 }));
    await expect.element(page.getByText('Please enter a number.')).toBeVisible();
  });

  it('knows a product with its modifiers again after the server’s answer, and tells it from the same without', async () => {
    // The clone keeps the chosen modifiers out of the shelf's record, which the other tests use
    // too.
    const engraved = new Product(structuredClone(shelf[3]!));
    const inputs = [{ ...engraving.modifier_inputs[0]!, value: 'Happy' }];
    chooseModifiers(engraved, [wrapping, { ...engraving, modifier_inputs: inputs }]);
    manager.addToCart({ product: engraved, quantity: 1 });
    manager.addToCart({ product: gift, quantity: 2 });
    await calm();
    expect([manager.quantityInCart(engraved), manager.quantityInCart(gift)]).toEqual([1, 2]);
    expect(manager.numberOfItemsInCart(gift)).toBe(3);
    // One engraved and wrapped gift costs 20 + 10 + 4 = 34 and two plain ones 40, together 74.
    expect(manager.cartContent['412']!.sub_total).toBe(20 + 14 + 2 * 20);

    // Goes from 1 to 0, which removes the line. The plain gifts have the same option and must
    // stay.
    manager.decreaseQuantity(engraved);
    await calm();
    expect(manager.productsInCart(gift)).toHaveLength(1);
  });

  it('counts bottles and cases of one option as two lines', async () => {
    const inCases = new Product(red);
    inCases.stock_unit = stockUnit('Case', 12);
    // Quantities count bottles, also for cases: 12 is one case.
    manager.addToCart({ product: inCases, quantity: 12 });
    manager.addToCart({ product: red, quantity: 1 });
    await calm();
    // Asked of the manager and not through shown(), which has one entry per option id and would
    // merge the two lines.
    expect([manager.quantityInCart(inCases), manager.quantityInCart(red)]).toEqual([12, 1]);
    // With true as second argument the case's line is found, 12 and not 1, even though red itself
    // is a single bottle.
    expect(manager.isInCart(red, true)?.quantity).toBe(12);
    expect(manager.isCaseInCart(inCases)).toBe(true);
  });

  it('takes a product of which the page’s address names only the option', async () => {
    const named = { option: { option_id: 'r1', merchant_id: 412 } };
    manager.processAddToCartAppAction({ product: named, quantity: 1 });
    await calm();
    // The line now comes from the server's answer, and the option alone must suffice to find it: 1
    // + 2 = 3 on one line.
    manager.processAddToCartAppAction({ product: named, quantity: 2 });
    await calm();
    expect([manager.quantityInCart(named), shown()]).toEqual([3, { r1: 3 }]);
  });
});

it('shows one store’s carts in the app of a single store, before and after a change', async () => {
  manager.addToCart({ product: rum, quantity: 1 });
  manager.addToCart({ product: new Product({ ...gin, stored_item_action: 'release_from_storage' }), quantity: 1 });
  await calm();
  // Set after both stores have goods, so that the next reading has to leave out those of the other
  // store.
  Object.assign(window.qzGlobalConfig!, { isMobileApp: true, behaviorConfig: {} });
  manager.loadFromRemote(412, true);
  await vi.waitFor(() => expect(manager.isCartReady).toBe(true));
  manager.addToCart({ product: red, quantity: 2 });
  await calm();
  // The rum is off the screen but still on the server, so the change to the red has not deleted
  // it. The gin to be released from storage shows, yet the number of items is 2, the red alone.
  expect([shown(), service.numberOfItems(), server.quantities('413')]).toEqual([{ r1: 2, g1: 1 }, 2, { u2: 1 }]);
});

describe('the phone app’s shell, which sets the cart at every change', () => {
  beforeEach(() => {
    // Feeds each published cart straight back in. This does not go round in circles, as
    // fromCompressedCart() skips a cart whose lines are the same and announces nothing itself.
    service.onChange((cart) => manager.setCart(cart.getCompressedCart()));
    service.onLoading(() => manager.notifyLoading());
  });

  it('keeps the order that the shopper fills in until the cart is empty', async () => {
    manager.addToCart({ product: red, quantity: 1 });
    manager.useCoupon('SPRING');
    service.setTip('5');
    service.deliveryWindow.start = 'Now';
    await calm();
    manager.increaseQuantity(red);
    await calm();
    // The second press published the carts again, and the shopper's entries outlast that. The tip
    // was given as text and is kept as the number 5.
    expect([service.promo_code, service.order.tip, service.isForNow()]).toEqual(['SPRING', 5, true]);
    expect([manager.isCartReady, shown()]).toEqual([true, { r1: 2 }]);

    manager.clearCart();
    await calm();
    // Without goods the order starts afresh: coupon and tip are gone, and the server has no cart
    // left.
    expect([shown(), [...server.carts], service.promo_code, service.order.tip]).toEqual([{}, [], '', 0]);
  });
});
