/*
 * Plays orders whose answer gets lost, late or overtaken, against the real placing code with a
 * pretended server and clock. A checkout is built from its own injector, an order is sent whose
 * promise rejects, hangs or resolves late, and the looks that follow end in an id, a refusal or
 * nothing. The cart cases go through the pretended server's order history and carts, the ticket
 * cases through a plain array that serves as its list. Checkouts opened one after the other share
 * the browser's storage, and share orders in memory where they are given the same page.
 */
import { Injector, runInInjectionContext } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { afterEach, expect, it, vi } from 'vitest';
import { Product } from '../../core/models/product';
import { STORE, openPage, recordRequests, sampleProduct, success } from '../../core/testing';
import { Merchant } from '../../kit/merchant/merchant';
import { CartToBuy } from '../strategies/cart/cart-to-buy';
import { OrderedCart } from '../strategies/cart/ordered-cart';
import { openStore } from '../testing/open-checkout';
import { CheckoutTotal } from './checkout-total';
import { CheckoutVisit, type CheckoutRequest } from './checkout-visit';
import { OrderPlacing } from './order-placing';
import { OrdersUnderWay } from './orders-under-way';
import { purchaseList } from './purchase-list';
import { SentOrder } from './sent-order';

// The last case leaves the fake clock running, and a case that fails inside a look does too. The
// next one would then wait for timers that nobody moves.
afterEach(() => vi.useRealTimers());

/** What a checkout has to place orders with. Each load of a page makes its own, unless the page is given. */
function openCheckout(contextId = '', page = new OrdersUnderWay()) {
  const underWay = { provide: OrdersUnderWay, useValue: page };
  // The providers stand here rather than in the TestBed, so each checkout gets its own instances,
  // and destroying this injector counts as leaving that checkout alone.
  const injector = Injector.create({
    providers: [CartToBuy, CheckoutTotal, CheckoutVisit, OrderPlacing, OrderedCart, SentOrder, underWay],
    parent: TestBed.inject(Injector),
  });
  const merchant = new Merchant({ id: STORE });
  injector.get(CheckoutVisit).request = {
    ...{ context: () => '', contextId: () => contextId, merchant: () => merchant, cartId: () => null },
    selectedGiftCardPriceValue: () => undefined,
  } as unknown as CheckoutRequest;
  return { injector, placing: injector.get(OrderPlacing) };
}

/**
 * A plain error and no Refusal: a refusal would be passed on at once, while this one starts the
 * search for the order.
 */
const LOST = new Error('The request got no answer.');

/** What the shopper is told in the end, which takes the time of all looks. */
async function outcomeOf(attempt: () => Promise<unknown>): Promise<unknown> {
  // The clock has to be faked before the attempt starts, or its first wait would be set on the
  // real one. Three looks in vain take 1 + 3 + 6 seconds, so about a hundred steps of the loop.
  vi.useFakeTimers();
  let isOver = false;
  // A failure becomes an ordinary result, so that ids, refusals and undefined can be compared in
  // the same way.
  const outcome = attempt()
    .catch((failure: unknown) => failure)
    .finally(() => (isOver = true));
  // In steps: what is loaded and asked meanwhile takes real time.
  while (!isOver) await vi.advanceTimersByTimeAsync(100);
  vi.useRealTimers();
  return outcome;
}

/**
 * Matched by its words, since the refusal itself is not exported.
 */
const NOT_PLACED = expect.objectContaining({
  message: expect.stringContaining('did not reach the store') as string,
}) as Error;

const order = (id: string, option_id: string) => ({
  id,
  single_product_orders: [{ option: { option_id }, quantity: 1 }],
});
const redIn = (id: number) => ({ id, lines: [{ option_id: 'Red', quantity: 1, product_modifiers: {} }] });

interface Course {
  /** The orders that the customer has in the end. Before, he had the last one of them. */
  readonly history?: readonly object[];
  readonly isGuest?: boolean;
  /** The cart in which the goods lie in the end. */
  readonly cart?: 'same' | number;
  /**
   * An id when the order is found, a refusal when it was not placed, undefined when nobody can
   * say.
   */
  readonly outcome: unknown;
}

it.each<[string, Course]>([
  [
    'passes for no earlier order of the same goods, once they are out of the cart',
    { history: [order('1', 'Red')], outcome: NOT_PLACED },
  ],
  [
    'is found although the same goods are in the cart again',
    { history: [order('2', 'Red'), order('1', 'Red')], cart: 77, outcome: '2' },
  ],
  [
    'was not placed while its goods wait in the cart, though the same were ordered from another one',
    { history: [order('2', 'Red'), order('1', 'Red')], cart: 'same', outcome: NOT_PLACED },
  ],
  ['was not placed by a guest while its goods wait in the cart', { isGuest: true, cart: 'same', outcome: NOT_PLACED }],
  ['is a question for the store once a guest’s cart is gone', { isGuest: true, cart: 77, outcome: undefined }],
])('an order whose answer gets lost %s', async (_what, { history, isGuest, cart, outcome }) => {
  const { server, manager } = await openStore([], isGuest);
  manager.addToCart({ product: new Product(sampleProduct('Red', { price: 20 })), quantity: 1 });
  await server.calm();
  // With the history 2, 1 the server lists just 1 before the order is sent, so 2 is what came of
  // it. With a history of one order the list stays the same, and nothing new can be found.
  let orders: readonly object[] | undefined = history?.slice(-1);
  server.answers[`merchants/${STORE}/order_history.json`] = () => success({ orders });
  const { injector, placing } = openCheckout();
  const placed = injector.get(OrderedCart);

  const found = await outcomeOf(() =>
    placing.place({
      placeOrder: () =>
        placed.place(() => {
          // History and cart change inside the sending, so whatever is read before it still shows
          // the old state. The answer above reads the variable anew at each request.
          orders = history;
          if (cart !== 'same') server.carts.clear();
          if (typeof cart === 'number') server.carts.set(String(STORE), redIn(cart));
          return Promise.reject(LOST);
        }),
      findPlacedOrder: placed.find,
    }),
  );
  expect(found).toEqual(outcome);
  // Looks that fail to the end give undefined as well, but leave the state at "unknown"; here
  // nothing could tell, however often it is asked.
  if (outcome === undefined) expect(placing.state()).toBe('untraceable');
});

/** Tickets, with the list that the server keeps of them. */
function openTickets(kept: { id: string; seats?: number }[], event = 'gala') {
  const { injector, placing } = openCheckout(event);
  const list = runInInjectionContext(injector, () =>
    purchaseList<{ seats: number }, { id: string; seats?: number }>({
      // A copy, because the cases add to the array later, and a list that was handed out before
      // must not grow with it.
      latest: () => Promise.resolve([...kept]),
      // A ticket without a number of seats counts as one seat: it fits an order for 1, and not one
      // for 2.
      isOf: ({ seats }, { seats: sold = 1 }) => seats === sold,
      isRepeatable: true,
    }),
  );
  const order = (send: () => Promise<string>, seats = 1) =>
    placing.place({ placeOrder: () => list.place({ seats }, send), findPlacedOrder: list.find });
  return { placing, list, order };
}

it('remembers an order without an answer while something else is bought, and over a load of the page', async () => {
  openPage();
  recordRequests(() => success());
  const kept = [{ id: '1' }];
  const { order: orderGala } = openTickets(kept);
  void orderGala(() => new Promise(() => undefined));
  // This checkout has a new, empty page, so it can know of the order from what was remembered in
  // storage alone. That is written a moment after the call, hence the waiting.
  await vi.waitFor(() => expect(openTickets(kept).placing.isUnanswered()).toBe(true));
  kept.unshift({ id: '2' });
  await openTickets(kept, 'tasting').order(() => Promise.resolve('3'));

  const { placing, list } = openTickets(kept);
  // Looking again does not call placeOrder. Without a beginNext the id that was found is handed
  // straight back.
  const again = { placeOrder: () => Promise.reject(LOST), findPlacedOrder: list.find };
  expect(await outcomeOf(() => placing.lookAgain(again))).toBe('2');
  expect(openTickets(kept).placing.isUnanswered()).toBe(false);
});

it('does not place an order again that comes late, after it was looked for in vain', async () => {
  openPage();
  recordRequests(() => success());
  const kept = [{ id: '1' }];
  const { order } = openTickets(kept);
  expect(await outcomeOf(() => order(() => Promise.reject(LOST)))).toEqual(NOT_PLACED);
  kept.unshift({ id: '2' });
  const send = vi.fn(() => Promise.resolve('3'));
  expect(await order(send)).toBe('2');
  expect(send).not.toHaveBeenCalled();
  expect(await order(send)).toBe('3');

  // The second lost order is for one seat, and so is ticket 4 that arrives late. An order for two
  // seats can't be it, and is sent.
  expect(await outcomeOf(() => order(() => Promise.reject(LOST)))).toEqual(NOT_PLACED);
  kept.unshift({ id: '4' });
  expect(await order(() => Promise.resolve('5'), 2), 'another order than the late one').toBe('5');
});

it('takes no ticket for its own that another tab has paid for', async () => {
  openPage();
  recordRequests(() => success());
  const kept = [{ id: '1' }];
  const { order } = openTickets(kept);
  const outcome = outcomeOf(() =>
    order(async () => {
      // Session storage belongs to one tab. Emptied, it lets the next checkout act as another tab,
      // and the copy is put back before this tab's order loses its answer.
      const ofThisTab = { ...sessionStorage };
      sessionStorage.clear();
      await openTickets(kept).order(() => Promise.resolve('2'));
      kept.unshift({ id: '2' });
      Object.assign(sessionStorage, ofThisTab);
      throw LOST;
    }),
  );
  // Ticket 2 is new and has the right number of seats, yet it was bought elsewhere, so it must not
  // answer for this order, nor for the next one.
  expect(await outcome).toEqual(NOT_PLACED);
  // One more is one more.
  expect(await order(() => Promise.resolve('3'))).toBe('3');
});

it('is asked for once when its checkout is left, and opened again before the answer has come', async () => {
  openPage();
  recordRequests(() => success());
  const page = new OrdersUnderWay();
  const [left, next] = [openCheckout('gala', page).placing, openCheckout('gala', page).placing];
  let answer!: (id: string) => void;
  const first = left.place({
    placeOrder: () => new Promise((resolve) => (answer = resolve)),
    findPlacedOrder: () => Promise.resolve(undefined),
  });
  // The order is entered before place first waits, so the second checkout sees it at once, and the
  // answer function is set by then.
  expect(next.isUnanswered()).toBe(true);
  const request = vi.fn(() => Promise.resolve(undefined));
  // The purchase is already under way, so this joins the waiting order instead of starting a
  // search, and takes over its answer as the latest receiver.
  const second = next.lookAgain({ placeOrder: () => Promise.reject(LOST), findPlacedOrder: request });
  answer('7');
  expect(await second).toBe('7');
  expect(await first, 'what nobody waits for any more').toBeUndefined();
  expect(request).not.toHaveBeenCalled();
});

it('gets the time that a payment takes, once its shopper has gone on', async () => {
  openPage();
  recordRequests(() => success());
  vi.useFakeTimers();
  const { injector, placing } = openCheckout('gala');
  const sentAt = Date.now();
  const answer = placing.place({
    placeOrder: () => {
      injector.get(SentOrder).remember({});
      return Promise.reject(LOST);
    },
    // The looks come after 1, 4 and 10 seconds, then every 6: 16, 22, 28, 34. The one at 34 is the
    // first past 30 and finds the order. For a shopper who had stayed, the search would have ended
    // at 10 with a refusal.
    findPlacedOrder: () => Promise.resolve(Date.now() - sentAt > 30_000 ? '7' : undefined),
  });
  // Left after the sending and before the first look, which is what lets the search go on beyond
  // its three looks.
  injector.destroy();
  await vi.advanceTimersByTimeAsync(40_000);
  expect(await answer).toBe('7');
});
