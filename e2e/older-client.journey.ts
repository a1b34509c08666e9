/*
 * Drives the older client in a real browser and checks both what it sends and what it gives back.
 * An almost empty page loads its script, which puts its objects on window; the tests run calls
 * there and bring plain results back to compare. The first test holds the recorded requests
 * against tables of cases, with both sides brought to the same form of nested text. Two more play
 * whole sessions of a shopper, and the last puts the older client into the shop's own pages.
 */
import type { Page, Request } from 'playwright/test';
import { readBracketKeys, type RequestData } from '../server/rest/request-data';
import type { Customer, ObjectLayer, SearchPage, VornNetClient } from '../src/sdk/rest-client';
import { ACCOUNT_CASES, CATALOGUE_CASES, ORDER_CASES, STORE_CASES } from '../src/sdk/rest-client/testing/api-cases';
import { expect, test } from './store';

/**
 * The order counts: the calls are made in this order and the requests are compared in the same
 * one. An entry holds the dotted name of a method, its arguments, the expected request and, where
 * there is any, its data.
 */
const CASES = [...CATALOGUE_CASES, ...STORE_CASES, ...ACCOUNT_CASES, ...ORDER_CASES];
/**
 * Keys that go along with a request besides its own data. The comparison with the cases leaves
 * them out, while the last test demands all four in the older client's requests.
 */
const IDENTITY = ['api_key', 'sdk_guid', 'qz_request_guid', 'client_origin'];

/**
 * What the script leaves on window. As a type it is gone at run time, so functions handed to the
 * browser can use it, which they could not do with a value from this module.
 */
interface OlderPage {
  readonly VornNet: VornNetClient;
  readonly VornNetObjects: ObjectLayer;
}

interface SoldProduct {
  readonly id: string;
  readonly merchants: readonly { readonly product_options: readonly object[] }[];
}

interface PublishedServices {
  triggerStandaloneAction(request: { readonly action: string; readonly params: unknown }): void;
}

/** An empty page of the platform with nothing but the older screens' script. */
async function openOlderPage(page: Page): Promise<void> {
  // The script tag blocks, so the client's objects exist once goto has returned. The empty icon
  // spares the browser a request for one.
  const body =
    '<!doctype html><link rel="icon" href="data:,"><script src="/scripts/ostrel-widget-header.min.js"></script>';
  await page.route('**/older-page', (route) => route.fulfill({ contentType: 'text/html', body }));
  await page.goto('/older-page');
}

/** What is left of a value after its way through an address or a form: text, and no empty lists or records. */
function onTheWire(value: unknown): unknown {
  // The members of a list become text in their order; an empty list becomes undefined, which a
  // record around it drops. So { ids: [6101, 7], note: null, tags: [] } turns into { ids: ['6101',
  // '7'], note: '' }.
  if (Array.isArray(value)) return value.length ? value.map(onTheWire) : undefined;
  if (typeof value !== 'object' || value === null) return value == null ? '' : String(value);
  const members = Object.entries(value).map(([key, member]) => [key, onTheWire(member)] as const);
  const kept = members.filter(([, member]) => member !== undefined);
  return kept.length ? Object.fromEntries(kept) : undefined;
}

/**
 * Brings a recorded request into the form of a case: a GET carries its data in the query, anything
 * else in the body. A GET of /api/v1/merchants/4101?api_key=k&limit=1 gives the call 'GET
 * merchants/4101' and the data { limit: '1' }, as api_key is one of the identity keys.
 */
function received(request: Request): { call: string; data: RequestData } {
  const { pathname, search } = new URL(request.url());
  const isGet = request.method() === 'GET';
  const data = readBracketKeys(isGet ? search.slice(1) : (request.postData() ?? ''));
  const own = Object.entries(data).filter(([key]) => !IDENTITY.includes(key));
  return { call: `${request.method()} ${pathname.replace('/api/v1/', '')}`, data: Object.fromEntries(own) };
}

test('every call of the older client arrives as it was meant, and its answer comes back', async ({ page }) => {
  await openOlderPage(page);
  const requests: Request[] = [];
  page.on('request', (request) => requests.push(request));

  // The browser sees nothing of the test's scope but the argument at the end, which has to be
  // serialisable: names and arguments, without the expected requests.
  const answers = await page.evaluate(
    async (calls) => {
      const outcomes: unknown[] = [];
      // One call is finished before the next begins. Started together, their requests could leave
      // in another order than the cases stand in.
      for (const [member, args] of calls) {
        const names = member.split('.');
        const name = names.pop()!;
        // Walks to the object that holds the method: 'merchants.search' gives the owner
        // VornNet.merchants, and a name without a dot leaves VornNet itself. Applying the method
        // to that owner keeps its this right.
        const owner = names.reduce<object>(
          (part, key) => Reflect.get(part, key) as object,
          (window as unknown as OlderPage).VornNet,
        );
        const result = (Reflect.get(owner, name) as (...all: unknown[]) => { on?(): unknown }).apply(owner, [...args]);
        // A call may hand back an object with on() or something to await directly; both end here
        // as one outcome. A rejection is kept as a value, so the remaining cases still run.
        outcomes.push(await Promise.resolve(result.on?.() ?? result).catch((reason: unknown) => ({ reason })));
      }
      return outcomes;
    },
    CASES.map(([member, args]) => [member, args] as const),
  );

  // A question mark at the end of a case's call is no part of a recorded path, so it goes. An
  // empty record comes out of onTheWire as undefined, where a request without data is read as {}.
  const expected = CASES.map(([, , call, data = {}]) => ({
    call: call.replace(/\?$/, ''),
    data: onTheWire(data) ?? {},
  }));
  expect(requests.map(received)).toEqual(expected);

  const unknown = answers
    .map((answer) => (answer as { description?: string } | null)?.description ?? '')
    .filter((description) => description.startsWith('This platform has no call'));
  expect(unknown).toEqual([]);
});

test('a shopper signs in, changes the account and searches with the older objects', async ({ page, platform }) => {
  await openOlderPage(page);
  const seen = await page.evaluate(
    async ({ password, store }) => {
      const { VornNet, VornNetObjects } = window as unknown as OlderPage;
      const refused: unknown = await VornNetObjects.Customer.logIn(
        'user',
        { email: 'nora@pellworth.example' },
        store,
      ).catch((reason: unknown) => reason);
      await VornNetObjects.Customer.logIn('user', { email: 'nora@pellworth.example', password }, store);
      const customer: Customer = await VornNetObjects.Customer.fromCookie(store);
      const before = customer.deliveryAddresses.length;
      const address = { street_address: '12 Vine Street', city: 'Ellery Harbor', state: 'NY', zipcode: '10987' };
      await customer.addDeliveryAddress(address);
      const card = customer.creditCards[0]!;
      Object.assign(customer.cardChoice, { type: 'token', val: card.token });
      const order = VornNetObjects.Customer.generateCustomer(customer);

      const search = new VornNetObjects.Search(store);
      // Asks again until getItems gives something truthy; search keeps the results, which
      // getResults hands out below.
      while (!(await search.getItems()));
      // The same store's products in one request, as a measure for the search above. The limit has
      // to stay above their number, or the two counts would part.
      const all = await VornNet.merchants.search(store).skip(0).limit(500).on();
      await customer.logOut();
      return {
        refused,
        name: customer.name,
        added: customer.deliveryAddresses.length - before,
        paidWith: order.payment_method,
        found: search.getResults().length,
        inStore: (all.data as SearchPage).products!.length,
        afterwards: await VornNet.ifLoggedIn().catch((reason: unknown) => reason),
      };
    },
    { password: platform.platform.settings.samplePassword, store: '4101' },
  );

  expect(seen).toMatchObject({
    refused: { result: 10 },
    name: 'Nora Ashdown',
    added: 1,
    paidWith: { payment_method_token: 'card-701', payment_gateway: 'braintree' },
    afterwards: 'Please sign in first.',
  });
  // Without a lower bound, two empty answers would be equal as well and the next line would pass.
  expect(seen.inStore).toBeGreaterThan(20);
  expect(seen.found).toBe(seen.inStore);
});

test('a shopper joins a club, buys a ticket and sends gifts with the older client', async ({ page, platform }) => {
  await openOlderPage(page);
  const seen = await page.evaluate(
    async ({ password, store }) => {
      const { VornNet, VornNetObjects } = window as unknown as OlderPage;
      /** What a call gives, or the sentence with which it was refused. */
      const read = async <T = unknown>(call: PromiseLike<{ readonly data: unknown }>): Promise<T> => {
        // Promise.resolve gives any thenable a catch. An answer with data yields that data; an
        // answer without it, or a rejection, yields its description, so a refusal can be compared
        // as a plain sentence.
        const answer = await Promise.resolve(call).catch((reason: unknown) => reason as { description: string });
        return ('data' in answer && answer.data ? answer.data : (answer as { description: string }).description) as T;
      };
      const ticket = [{ item_type: 'event_ticket', item_id: '1201', item_quantity: 2 }];
      const bottle = [{ product_id: '6101', option_id: '610111', quantity: 1 }];
      // Nobody is signed in yet, so these four must end in the same sentence. The gift code tried
      // here has to stay unused, as it is redeemed below.
      const visitor = {
        redeemed: await read(VornNet.merchants.redeemGiftCard(store, 'FIRESIDE-25')),
        joined: await read(VornNet.wineClubs.subscribe(store, '1501', 'pick_up', '801', 'card-701')),
        order: await read(VornNet.corporateOrders.getCurrentOrder(store)),
        ticket: await read(VornNet.payments.placeOrder(store, 'card-701', ticket)),
      };

      await VornNetObjects.Customer.logIn('user', { email: 'nora@pellworth.example', password }, store);
      const redeemed: unknown[] = [];
      // One after the other, since the second code uses up what the third then asks for. The two
      // differ in case alone, so the last answer shows that both spellings mean one card.
      for (const code of ['WRONG', 'fireside-25', 'FIRESIDE-25'])
        redeemed.push(await read(VornNet.merchants.redeemGiftCard(store, code)));

      const notYet = await read(VornNet.wineClubs.getSubscriptionInfo(store, '1501'));
      const { subscription } = await read<{ subscription: { id: string } }>(
        VornNet.wineClubs.subscribe(store, '1501', 'delivery', '801', 'card-701'),
      );
      const clubs = await read<{ subscribed: boolean }[]>(VornNet.wineClubs.getWineClubs(store));

      const preview = await read<{ payment_details: object }>(VornNet.payments.previewOrder(store, ticket));
      const bought = await read<{ id: string }>(VornNet.payments.placeOrder(store, 'card-701', ticket));
      // Two tickets are bought by now and the answer speaks of 7 left, so asking for 8 is one too
      // many.
      const tooMany = await read(VornNet.payments.placeOrder(store, 'card-701', [{ ...ticket[0], item_quantity: 8 }]));

      const { id } = await read<{ id: string }>(VornNet.corporateOrders.getCurrentOrder(store));
      // One address is a single line and the other a record. The line is expected back in parts,
      // with '12 Weir Street' as the street, '3' as apt and '10988' as zipcode.
      const people = [
        { name: 'Ada', address: '12 Weir Street, Apt 3, Ellery Harbor, NY 10988' },
        {
          name: 'Ben',
          address: { street_address: '3 Quay Row', city: 'Ellery Harbor', state: 'NY', zipcode: '10987' },
        },
      ];
      const { recipients } = await read<{ recipients: { id: string }[] }>(
        VornNet.corporateOrders.uploadRecipients(store, id, people),
      );
      await read(VornNet.corporateOrders.updateRecipient(store, id, recipients[0]!.id, { name: 'Ada Lowe' }));
      await read(VornNet.corporateOrders.placeOrder(store, id, bottle as never));

      // The calls in this record run in the order they are written, after the gifts have been
      // ordered, so gifts shows the state of the placed order.
      return {
        visitor,
        redeemed,
        cards: await read(VornNet.merchants.getGiftCards(store)),
        notYet,
        isSameSubscription:
          (await read<{ id: string }>(VornNet.wineClubs.getSubscriptionInfo(store, '1501'))).id === subscription.id,
        subscribed: clubs.map((club) => club.subscribed),
        preview: preview.payment_details,
        sent: (await VornNet.payments.getSentOrders(store, 'lref_Event_1201'))!.map(
          (order) => order['id'] === bought.id,
        ),
        sentElsewhere: await VornNet.payments.getSentOrders('4102', 'lref_Event_1201'),
        tooMany,
        gifts: await read(VornNet.corporateOrders.get(store, id)),
        offers: await read(VornNet.merchants.offers({ zipcode: '11990' }, '6101', '610111', store)),
        below: await read(VornNet.products.getProductContainer('6101', store, {})),
      };
    },
    { password: platform.platform.settings.samplePassword, store: '4101' },
  );

  const signIn = 'Please sign in first.';
  expect(seen).toMatchObject({
    visitor: { redeemed: signIn, joined: signIn, order: signIn, ticket: signIn },
    redeemed: ['We don’t know this gift code.', '$25.00 is now in your store credit.', 'This gift code has been used.'],
    cards: { enabled: true, gift_cards: expect.arrayContaining([expect.objectContaining({ type: 'price_range' })]) },
    notYet: 'You are no member of this club.',
    isSameSubscription: true,
    subscribed: [true, false, false, true, false, false],
    preview: { total_amount: { units: 70 } },
    sent: [true],
    sentElsewhere: [],
    tooMany: 'There are only 7 tickets left for Smoke on the Water.',
    gifts: {
      state: 'pending',
      recipients: [
        { name: 'Ada Lowe', address: { street_address: '12 Weir Street', apt: '3', zipcode: '10988' } },
        { name: 'Ben', address: { city: 'Ellery Harbor' } },
      ],
      single_product_orders: [{ quantity: 1, product: { id: '6101' } }],
    },
    // Too far for the store's own drivers.
    offers: [{ type_html: '<b>Pick-up</b>' }, { type_html: '<b>Shipping</b>' }],
    below: {
      containers: [{ params: { title: 'You may also like' } }, { params: { title: 'On the shelves beside it' } }],
    },
  });
});

test('a shopper signs in, searches and fills the cart while the elements use the older client of the page', async ({
  page,
  platform,
}) => {
  // Rewrites documents on their way to the browser: the setting is turned off, and the older
  // script comes first in the head, so the client is there before later scripts run. replace
  // leaves a page as it is where its text is not found; for the setting, the check at the end
  // would then show requests of the other client.
  await page.route(`${platform.address}/**`, async (route) => {
    if (route.request().resourceType() !== 'document') return route.fallback();
    const answer = await route.fetch();
    const body = (await answer.text())
      .replace('UseStandaloneRequests: true', 'UseStandaloneRequests: false')
      .replace('<head>', '<head><script src="/scripts/ostrel-widget-header.min.js"></script>');
    await route.fulfill({ response: answer, body });
  });
  const requests: Request[] = [];
  page.on('request', (request) => {
    if (new URL(request.url()).pathname.startsWith('/api/v1/')) requests.push(request);
  });

  await page.goto('/shop');
  await expect(page.getByRole('link', { name: 'Login/Sign Up' })).toBeVisible();
  await page.evaluate(async (password) => {
    const { VornNetObjects } = window as unknown as OlderPage;
    await VornNetObjects.Customer.logIn('user', { email: 'nora@pellworth.example', password });
  }, platform.platform.settings.samplePassword);
  await page.reload();
  await expect(page.getByText('Nora')).toBeVisible();

  await page.getByRole('combobox', { name: 'Search for anything' }).fill('port');
  const suggestions = page.getByRole('dialog', { name: 'Suggestions' });
  await expect(suggestions.getByRole('link', { name: /^Salvarro Tawny Port/ })).toBeVisible();
  await page.keyboard.press('Enter');
  await expect(page).toHaveURL('/shop?qz-query=port');

  const card = page.locator('[data-hook=search-item]', { hasText: 'Salvarro Tawny Port' });
  // Waiting starts before the click, or a quick answer could be missed.
  const updated = page.waitForResponse(/update_carts/);
  await card.getByRole('button', { name: 'Add to Cart' }).click();
  expect(await (await updated).json()).toMatchObject({
    result: 0,
    data: [{ items: [{ quantity: 1, product: { name: 'Salvarro Tawny Port 10 Years' } }] }],
  });
  await page.reload();
  await expect(card).toBeVisible();
  await expect(card.getByRole('button', { name: 'Add to Cart' })).toHaveCount(0);

  // The page's own script can add what it found through the older client.
  const updatedAgain = page.waitForResponse(/update_carts/);
  const added = await page.evaluate(async () => {
    const { VornNet, ostrelElements } = window as unknown as OlderPage & { ostrelElements: PublishedServices };
    const { data } = await VornNet.merchants.search('4101', { text: 'gin' }).limit(1).on();
    const product = data.products![0] as unknown as SoldProduct;
    const option = product.merchants[0]!.product_options[0];
    ostrelElements.triggerStandaloneAction({
      action: 'addToCart',
      params: { product: { ...product, option }, quantity: 2 },
    });
    return product.id;
  });
  const cart = { items: expect.arrayContaining([expect.objectContaining({ quantity: 2 })]) as unknown };
  const answer = (await (await updatedAgain).json()) as unknown;
  expect(answer).toMatchObject({ result: 0, data: [cart] });
  expect(JSON.stringify(answer)).toContain(`"${added}"`);

  const calls = requests.map((request) => received(request).call).join();
  for (const call of ['search_preview', 'search_filters', 'open_carts', 'update_carts']) expect(calls).toContain(call);
  // The elements' own client sends JSON and says that it works alone.
  const others = requests.filter((request) => {
    // A request without a query is judged by its body. A JSON body read this way has none of the
    // identity keys, and so ends up among the others.
    const sent = new URLSearchParams(new URL(request.url()).search || request.postData() || '');
    return sent.has('local') || IDENTITY.some((key) => !sent.has(key));
  });
  expect(others.map((request) => request.url())).toEqual([]);
});
