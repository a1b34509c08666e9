/*
 * Plays a shopper who presses, changes pages and switches between two windows faster than the
 * server answers, while requests and answers get lost or come late. fast-check draws the deeds and
 * the fates of the requests; Shopper carries the deeds out on its pages and keeps its own count of
 * what the carts should hold. Time is faked and moves only inside pass, so a deed starts its
 * request and leaves the answer to a later pass. In the end both windows must show what the server
 * holds, and that must match the count, except for goods that are unsure.
 */
import fc from 'fast-check';
import { TestBed } from '@angular/core/testing';
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { Product } from '../models/product';
import { openPage, SampleCartServer, sampleProduct, STORE } from '../testing';
import { VornNetService } from '../rest/vorn-net.service';
import { CartMoves } from './contents/cart-moves';
import { CartSender } from './sync/cart-sender';
import { openWindow, tabStorage } from './testing/open-window';

const shelf = ['Red', 'Gin', 'Rum', 'Odd'].map((name) => sampleProduct(name, { option_id: name }));
const products = shelf.map((product) => new Product(product));
const CART = String(STORE);
const STORAGE = `${CART}-put_in_storage`;

/** What becomes of a request. Requests reach the server in the order in which they were sent. */
interface Fate {
  /**
   * With 'request' the server never gets it. With 'answer' and 'silence' it does the work, but the
   * page hears of a failure, or of nothing for 200 seconds.
   */
  readonly lost: 'request' | 'answer' | 'silence' | undefined;
  readonly late: number;
}

type Deed = 'plus' | 'minus' | 'bin' | 'type' | 'empty' | 'store' | 'go on' | 'go back' | 'other window';

interface Step {
  readonly deed: Deed;
  readonly place: number;
  readonly amount: number;
  /** How long he looks at it. */
  readonly pause: number;
}

/**
 * The same for all requests, which keeps them in order; only their answers can overtake each
 * other.
 */
const ON_THE_WAY_MS = 300;

const fate: fc.Arbitrary<Fate> = fc.record({
  lost: fc.oneof(
    { weight: 5, arbitrary: fc.constant(undefined) },
    { weight: 1, arbitrary: fc.constantFrom('request' as const, 'answer' as const, 'silence' as const) },
  ),
  late: fc.integer({ min: 0, max: 900 }),
});

/**
 * About half of the pauses are zero, so that the next deed comes while the last request is still
 * on its way.
 */
const step: fc.Arbitrary<Step> = fc.record({
  deed: fc.oneof(
    { weight: 6, arbitrary: fc.constant<Deed>('plus') },
    { weight: 6, arbitrary: fc.constantFrom<Deed>('minus', 'bin', 'type', 'store') },
    { weight: 1, arbitrary: fc.constant<Deed>('empty') },
    { weight: 4, arbitrary: fc.constant<Deed>('go on') },
    { weight: 2, arbitrary: fc.constantFrom<Deed>('go back', 'other window') },
  ),
  place: fc.nat({ max: products.length - 1 }),
  amount: fc.integer({ min: 1, max: 6 }),
  pause: fc.oneof(fc.constant(0), fc.integer({ min: 0, max: 1500 })),
});

/** Turns that depend on no other process. */
function locks(): Pick<LockManager, 'request'> {
  const waiting: (() => void)[] = [];
  let isHeld = false;
  const request = async (_: string, options: LockOptions, use: (lock: Lock | null) => unknown) => {
    if (isHeld && options.ifAvailable) return use(null);
    // A loop and not a single check: another request may take the lock between the wake-up and
    // this one's turn, and then it queues again.
    while (isHeld) await new Promise<void>((resolve) => waiting.push(resolve));
    isHeld = true;
    try {
      // Without await, the lock would be given back while its user is still at work.
      return await use({} as Lock);
    } finally {
      isHeld = false;
      waiting.shift()?.();
    }
  };
  return { request: request as LockManager['request'] };
}

/** One page, which hears only what the browser tells it, and nothing at all while another one has taken its place. */
function openPageIn(tab: ReturnType<typeof tabStorage>, told: (name: string | undefined) => void) {
  const heard: [string, (event: Event) => void][] = [];
  const spy = vi.spyOn(window, 'addEventListener');
  spy.mockImplementation((type: string, hear: unknown) => void heard.push([type, hear as (event: Event) => void]));
  let wake: () => void = () => undefined;
  let awake = Promise.resolve();
  // The variable awake is read when the call settles, not when it is made. So an answer that comes
  // after the page was left waits until the page is shown again.
  const heardAwake =
    <A extends unknown[]>(call: (...values: A) => Promise<unknown>) =>
    (...values: A) =>
      call(...values).finally(() => awake);
  const { cartSync } = TestBed.inject(VornNetService);
  const network = { cartSync: { get: heardAwake(cartSync.get), update: heardAwake(cartSync.update) } };
  const { page, carts } = openWindow(tab, [{ provide: VornNetService, useValue: network }]);
  page.get(CartSender);
  spy.mockRestore();
  carts.onCartError(({ detail }) => told(detail.params?.product.name));
  carts.loadFromRemote(STORE, true);
  return {
    carts,
    moves: page.get(CartMoves),
    tell: (event: Event) => {
      // The promise is replaced before the listeners run and resolved after them: what they send
      // on leaving stays unanswered, and a page that comes back hears pageshow before the held
      // answers.
      if (event.type === 'pagehide') awake = new Promise((resolve) => (wake = resolve));
      heard.forEach(([type, hear]) => type === event.type && hear(event));
      if (event.type === 'pageshow') wake();
    },
    close: () => page.destroy(),
  };
}

type OpenPage = ReturnType<typeof openPageIn>;

const isCalm = ({ carts }: OpenPage): boolean => carts.isCartReady && carts.areCartsKnown && !carts.isCartUpdating;

class Shopper {
  private readonly tabs = [0, 1].map(() => ({
    storage: tabStorage(),
    pages: [] as OpenPage[],
    open: new Set<string>(),
  }));
  private tab = 0;
  /** What he has pressed, by cart and product. */
  readonly wanted: Record<string, number> = {};
  /** Whatever he was told of, or what he pressed in two windows at once. */
  readonly unsure = new Set<string>();

  constructor() {
    for (const tab of this.tabs) this.open(tab);
  }

  private get here() {
    return this.tabs[this.tab]!;
  }

  private get page(): OpenPage {
    return this.here.pages.at(-1)!;
  }

  private open({ storage, pages }: (typeof this.tabs)[number]): void {
    pages.push(openPageIn(storage, (name) => this.unsure.add(name ?? 'all')));
  }

  /** The other window hears what this one writes. */
  hear(event: StorageEvent): void {
    for (const { pages } of this.tabs) pages.at(-1)?.tell(event);
  }

  async act({ deed, place, amount }: Step): Promise<void> {
    const product = products[place]!;
    const name = product.name!;
    if (deed === 'go on') {
      this.page.tell(new PageTransitionEvent('pagehide', { persisted: true }));
      return this.open(this.here);
    }
    if (deed === 'go back') {
      if (this.here.pages.length < 2) return;
      this.page.tell(new PageTransitionEvent('pagehide'));
      this.here.pages.pop()!.close();
      return this.page.tell(new PageTransitionEvent('pageshow', { persisted: true }));
    }
    if (deed === 'other window') {
      this.tab = 1 - this.tab;
      return this.page.tell(new Event('focus'));
    }
    const { carts } = this.page;
    // He sees none of it before the page knows the carts.
    if (deed !== 'plus') await this.until(() => this.page.carts.areCartsKnown);
    const shown = carts.quantityInCart(product);
    if (!shown && ['minus', 'bin', 'store'].includes(deed)) return;
    // A plus and most uses of minus only count, so their order doesn't matter. A minus on the last
    // bottle takes the line out and is not one of them.
    this.note(
      deed === 'empty' ? products.map((each) => each.name!) : [name],
      deed === 'plus' || (deed === 'minus' && shown > 1),
    );
    const now = this.wanted[name] ?? 0;
    // Emptying reaches the carts that the page showed at that moment, so only their goods leave
    // the count.
    const seen = Object.keys(carts.cartContent);
    if (deed === 'plus') carts.increaseQuantity(product);
    if (deed === 'minus') carts.decreaseQuantity(product);
    if (deed === 'bin') carts.removeFromCart({ product });
    if (deed === 'type') carts.addOrRemove({ product, quantity: amount });
    if (deed === 'empty') void carts.clearCart();
    if (deed === 'store') void this.page.moves.moveProductToCart({ product, storedItemType: 'put_in_storage' });
    if (deed === 'empty') {
      for (const key of Object.keys(this.wanted))
        if (seen.includes(key.startsWith('stored') ? STORAGE : CART)) delete this.wanted[key];
      return;
    }
    // Less than one bottle is none, also where another page has put in more.
    const by = { plus: 1, minus: shown > 1 ? -1 : -now, bin: -now, type: amount - shown, store: -now }[deed];
    if (deed === 'store') this.wanted[`stored ${name}`] = (this.wanted[`stored ${name}`] ?? 0) + shown;
    // Typing 5 over a shown 2 adds 3 to the count. A minus where another window has already
    // brought the count to 0 would give -1, hence the floor.
    this.wanted[name] = Math.max(now + by, 0);
  }

  /** Which of two windows comes first with the same bottle, nobody can say, unless both only count. */
  private note(names: readonly string[], counts: boolean): void {
    const [here, there] = [this.here, this.tabs[1 - this.tab]!];
    // A window at rest with nothing left in its tab's storage has no press open, so the other one
    // can no longer clash with it.
    for (const { open, pages, storage } of this.tabs) if (isCalm(pages.at(-1)!) && !storage.keys().length) open.clear();
    for (const name of names) {
      here.open.add(`${name} ${counts}`);
      // Two pluses make +2 in either order. A bin there and a plus here may end with 0 or 1, so
      // the name becomes unsure; two bins count as a clash as well.
      if (there.open.has(`${name} false`) || (!counts && there.open.has(`${name} true`))) this.unsure.add(name);
    }
  }

  /** He looks at his windows again and again. */
  async until(isSo: () => boolean): Promise<void> {
    for (let looks = 0; !isSo(); looks++) {
      // Ten looks of 100 ms and 91 of 3 s make 274 s, which outlasts a silence of 200 s.
      if (looks > 100) throw new Error('The cart never comes to rest.');
      await pass(looks < 10 ? 100 : 3000);
      if (looks % 10 === 9) for (const { pages } of this.tabs) pages.at(-1)!.tell(new Event('focus'));
    }
  }

  async leaveOff(): Promise<void> {
    const areCalm = () => this.tabs.every(({ pages }) => isCalm(pages.at(-1)!));
    // The first round empties the list of fates on its way, so the second runs wholly on the
    // default fate, where nothing is lost.
    for (let round = 0; round < 2; round++) {
      await this.until(areCalm);
      await pass(25_000);
      // The line has been mended by then.
      fates = [];
      for (const { pages } of this.tabs) pages.at(-1)!.tell(new Event('focus'));
      await pass(3000);
    }
    await this.until(areCalm);
  }

  get shown() {
    return this.tabs.map(({ pages }) => amountsIn((name, stored) => quantityShown(pages.at(-1)!, name, stored)));
  }

  close(): void {
    for (const { pages } of this.tabs) for (const page of pages) page.close();
  }
}

const quantityShown = ({ carts }: OpenPage, name: string, isStored: boolean): number =>
  (carts.cartContent[isStored ? STORAGE : CART]?.products ?? []).find((line) => line.name === name)?.quantity ?? 0;

/**
 * Names each product twice, in the cart and in storage, with 0 where there is none, so that the
 * amounts of a window, the server and the count compare key by key.
 */
const amountsIn = (quantityOf: (name: string, isStored: boolean) => number): Record<string, number> =>
  Object.fromEntries(
    shelf.flatMap(({ name }) => [
      [name!, quantityOf(name!, false)],
      [`stored ${name}`, quantityOf(name!, true)],
    ]),
  );

/** What the browser does by itself, such as giving code that it has already. */
async function idle(): Promise<void> {
  await import('./sync/cart-sender');
  // MessageChannel is not among the faked timers, so its message comes in a real turn of the event
  // loop, after the promise callbacks that are due.
  const { port1, port2 } = new MessageChannel();
  const turn = new Promise((over) => (port1.onmessage = over));
  port2.postMessage('');
  await turn;
  port1.close();
}

/** Lets that much time pass, which needs none. */
async function pass(ms: number): Promise<void> {
  let isOver = false;
  setTimeout(() => (isOver = true), ms);
  // Promises get their turn before each jump to the next timer; otherwise the clock could run past
  // a timer that a page is only about to set.
  while (!isOver) {
    await idle();
    await vi.advanceTimersToNextTimerAsync();
  }
  await idle();
}

let server: SampleCartServer;
let fates: Fate[];
let shopper: Shopper | undefined;

/** Opens two windows of a shop where nobody has been yet. */
function openShop(upcoming: readonly Fate[]): Shopper {
  // A copy, because fetch takes fates off the list and fast-check still needs the array as it was
  // drawn.
  fates = [...upcoming];
  server.carts.clear();
  const turns = locks();
  vi.spyOn(navigator, 'locks', 'get').mockReturnValue(turns as LockManager);
  return (shopper = new Shopper());
}

const held = () => amountsIn((name, isStored) => server.quantities(isStored ? STORAGE : CART)[name] ?? 0);

beforeEach(() => {
  vi.spyOn(console, 'error').mockReturnValue();
  localStorage.setItem('qz_currentMerchantId', CART);
  openPage();
  server = new SampleCartServer(shelf);
  server.objection = (update) =>
    Object.values(update?.cart_content ?? {}).some(({ option_id }) => option_id === 'Odd') ? 'No Odd today.' : '';
  const answer = vi.mocked(window.fetch).getMockImplementation()!;
  vi.mocked(window.fetch).mockImplementation(async (...request) => {
    const { lost, late } = fates.shift() ?? { lost: undefined, late: 400 };
    const wait = (ms: number) => new Promise((over) => setTimeout(over, ms));
    await wait(ON_THE_WAY_MS);
    if (lost === 'request') throw new TypeError('The line is cut.');
    const response = await answer(...request);
    await wait(lost === 'silence' ? 200_000 : late);
    if (lost === 'answer') throw new TypeError('The line is cut.');
    return response;
  });
  const { setItem } = Storage.prototype;
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(function (this: Storage, key, newValue) {
    setItem.call(this, key, newValue);
    // Told after the write, so that a listener finds the new value in storage.
    shopper?.hear(new StorageEvent('storage', { key, newValue }));
  });
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] });
});

afterEach(() => {
  shopper?.close();
  shopper = undefined;
});

it('gives a hurried shopper the cart that he has pressed last, or tells him', async () => {
  const steps = fc.array(step, { minLength: 2, maxLength: 12 });
  const way = fc.asyncProperty(steps, fc.array(fate, { maxLength: 25 }), async (deeds, upcoming) => {
    // The hooks run once for all 60 runs, so each run closes the pages of the last one and opens
    // its own shop.
    shopper?.close();
    const person = openShop(upcoming);
    for (const deed of deeds) {
      await person.act(deed);
      await pass(deed.pause);
    }
    await person.leaveOff();
    const { shown, unsure, wanted } = person;
    // This holds for unsure goods too: whichever press won, both windows have to agree with the
    // server.
    expect(shown).toEqual([held(), held()]);
    if (unsure.has('all')) return;
    const sure = (amounts: Record<string, number>) =>
      Object.fromEntries(Object.entries(amounts).filter(([name]) => !unsure.has(name.replace('stored ', ''))));
    expect(sure(held())).toEqual(sure({ ...amountsIn(() => 0), ...wanted }));
  });
  // A fixed seed draws the same 60 cases each time, so a failure can be repeated.
  await fc.assert(way, { seed: 61, numRuns: 60 });
});

it('makes what was pressed after something whose answer never comes', async () => {
  const answered = { lost: undefined, late: 0 };
  // The two answered fates are meant for the first reading of each window, so that the silence
  // falls on the request for Red.
  const person = openShop([answered, answered, { lost: 'silence', late: 0 }]);
  await pass(1000);
  for (const place of [0, 1]) await person.act({ deed: 'plus', place, amount: 1, pause: 0 });
  // Far less than the 200 s of silence: Gin has to arrive while the answer for Red is still out.
  // The server has made Red, though the page has not heard of it.
  await pass(25_000);
  expect(held()).toMatchObject({ Red: 1, Gin: 1 });
  expect(person.unsure.size).toBe(0);
});
