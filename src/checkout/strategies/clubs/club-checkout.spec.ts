import { beforeEach, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import type { ClubRecord } from '../../../core/rest/answers';
import { type Answer, type SentRequest, STORE, refusal, sampleProduct, show, success } from '../../../core/testing';
import { pageExit } from '../../../shared/leave-page';
import { CheckoutComponent } from '../../page/checkout.component';
import { card, openStore } from '../../testing/open-checkout';
// Loaded ahead: the first checkout would wait for it while it is compiled, which takes its time here.
import '.';

const PLANS = [
  { id: 1, description: 'Reds', is_selectable: true },
  { id: 2, description: 'Rarities', is_selectable: true, subtotal_amount: '30.00' },
];
const DELIVERY = { id: 8, description: 'Van', is_delivery_fee: true };
const SHIPPING = { id: 9, description: 'Shipping Fee' };
/**
 * Two stores and two selectable plans, since the steps for choosing them appear only where there
 * is a choice. The name holds markup on purpose, for the last test.
 */
const CLUB: ClubRecord = {
  ...{ id: 'six', name: 'Six & <i>Friends</i>', total_amount: '50.00', cycle: 'month', cycle_friendly_name: 'Monthly' },
  ...{ allow_pickup: true, limited_cycle_enabled: true, limited_cycle_options: [3, 6] },
  addons: [...PLANS, DELIVERY],
  fulfillers: ['North', 'South'].map((name) => ({ name, address: { full_address: name }, entity_str: `${name}_1` })),
};

interface Membership {
  readonly order: { readonly offer_type: string };
  readonly addons?: readonly { readonly id: number }[];
  readonly limited_cycles?: number;
}

const button = (name: string | RegExp) => page.getByRole('button', { name });
const pay = page.getByRole('button', { name: 'Pay', exact: true });
const total = page.getByRole('definition').last();
const path = `wine_clubs/${STORE}/six`;

/**
 * The guid is overwritten with one fixed text, so that a question for the total and a subscription
 * can be compared as equal when all else in them agrees.
 */
const membershipIn = ({ body }: SentRequest) => ({ ...body, qz_request_guid: '' }) as unknown as Membership;

/** What the server counts, from its own prices. */
const totalOf = (request: SentRequest): Answer => {
  const { order, addons = [], limited_cycles = 0 } = membershipIn(request);
  // Only the second plan costs extra, so the total tells which plan was sent.
  const extra = addons.some(({ id }) => id === 2) ? 30 : 0;
  // The last digit carries the number of cycles. Plan 2 picked up for 3 cycles is 50 + 30 + 0, so
  // $80.03; any way but pickup adds 5 and gives $85.03.
  const value = `$${50 + extra + (order.offer_type === 'pick_up' ? 0 : 5)}.0${limited_cycles}`;
  return success({ price_descriptors: [{ key: 'total_amount', title: 'Total', value }] });
};

let leave: ReturnType<typeof vi.spyOn>;
beforeEach(() => {
  // The page must not really be left during a test. The spy also keeps the address it would have
  // gone to.
  leave = vi.spyOn(pageExit, 'leave').mockReturnValue(true);
});

/**
 * The first argument changes fields of the club as the server describes it; the second goes to the
 * store as the buyer's cards.
 */
async function open(club: Partial<ClubRecord> = {}, cards?: readonly object[]) {
  const { server } = await openStore(cards);
  Object.assign(server.answers, {
    // Reading the club and subscribing to it share one path, so the method decides: GET gets the
    // club, anything else the new subscription 77.
    [`${path}.json`]: ({ method }: SentRequest) =>
      success(method === 'GET' ? { ...CLUB, ...club } : { subscription: { id: '77' } }),
    [`${path}/get_total.json`]: totalOf,
  });
  show(CheckoutComponent, { merchantId: STORE, context: 'wine-club', contextId: 'six' });
  // Looks at the requests anew on each call, and only at POST, because reading the club uses the
  // same path as subscribing.
  const sent = (end: string) =>
    server.requests.filter((request) => request.method === 'POST' && request.path === path + end).map(membershipIn);
  return { server, sent };
}

it('keeps plan, store and period when the way changes, and subscribes to what it shows and counts', async () => {
  const { sent } = await open();
  await button(/^I'll pick it up/).click();
  await button(/^North/).click();
  await button(/^South/).click();
  await button(/^Selected plan: Reds/).click();
  await button('Rarities').click();
  await button(/^Subscription period/).click();
  await page.getByRole('button', { name: 'Until canceled', exact: true }).click();
  await button('3 Monthly cycles').click();
  await expect.element(total).toHaveTextContent('$80.03');

  // From here on only the way changes. The 5 for delivery is added, while the plan's 30 and the 3
  // cycles have to stay.
  await button(/^You're picking up/).click();
  await button(/^Deliver it/).click();
  await expect.element(total).toHaveTextContent('$85.03');
  await expect.element(button(/^From: South/)).toBeVisible();
  await expect.element(button(/^Selected plan: Rarities/)).toBeVisible();
  await expect.element(page.getByText('Monthly: you pay this amount 3 times.')).toBeVisible();
  await pay.click();
  await vi.waitFor(() => expect(leave).toHaveBeenCalledOnce());
  expect(leave.mock.calls[0]![0]).toMatch(/order-id=77&order-context-type=wine-club$/);
  // The subscription must equal the last question for a total, so the buyer pays for what was
  // counted. It also shows that just one was sent.
  expect(sent('.json')).toEqual([sent('/get_total.json').at(-1)]);
  expect(sent('.json')).toMatchObject([
    {
      customer: { address_id: 1, payment_token: 'card-4242', phone_number: '+19145550111' },
      order: { offer_type: 'delivery' },
      fulfiller: 'South_1',
      addons: [{ id: 2 }],
      limited_cycles: 3,
      plan_products: [],
    },
  ]);
});

it('sends a second product by a plan that sends another one already, and asks nobody who picks it up where he lives', async () => {
  // Set before the checkout opens, because ClubToJoin looks for a planned product as soon as it is
  // constructed.
  window.history.replaceState(null, '', '?wine-club-product-option-id=Rye');
  // The buyer is subscribed already, yet this is no obstacle while a single product is planned.
  const { server, sent } = await open({ subscribed: true });
  // The answer gets lost while another product is subscribed to on another device.
  let subscriptions: readonly object[] = [];
  // A function, so that each request sees the list as it is by then: empty at first, filled once
  // the subscription has been tried.
  server.answers['payments/customers/subscriptions'] = () => success(subscriptions);
  const product = sampleProduct('Old Rye', { price: 30, option_id: 'Rye' });
  server.answers['products/search.json'] = () => success({ products: [{ product }] });
  const readClub = server.answers[`${path}.json`]!;
  server.answers[`${path}.json`] = (request) => {
    if (request.method === 'GET') return readClub(request);
    // Both subscriptions have the same plan, so only the option tells them apart. The page has to
    // find by-Rye, although by-Gin comes first.
    subscriptions = ['Gin', 'Rye'].map((option_id) => {
      return { id: `by-${option_id}`, active: true, plan_id: 'six', plan_products: [{ option_id }] };
    });
    // Thrown after the list is filled: the subscription exists, only the answer is lost.
    throw new Error('The line is cut.');
  };
  await button(/^I'll pick it up/).click();
  // The club's own name says nothing of what comes.
  await expect.element(page.getByText('Old Rye')).toBeVisible();
  await pay.click();
  await vi.waitFor(() => expect(leave).toHaveBeenCalledOnce(), 5_000);
  expect(String(leave.mock.calls[0]![0])).toContain('order-id=by-Rye&');
  // A single entry shows that the lost answer did not lead to a second subscription. With pickup
  // no address is sent.
  expect(sent('.json')).toMatchObject([
    { customer: { address_id: null }, plan_products: [{ option_id: 'Rye', quantity: 1 }] },
  ]);
});

it.each([
  ['goes by parcel where its club has no van', { delivery: true, shipping: true }, 'shipping'],
  ['does not reach an address that only the van serves', { delivery: true, shipping: false }, undefined],
])('%s', async (_case, offer_types, expected) => {
  // The list replaces the plans and the van's fee, so this club can only ship.
  const { server, sent } = await open({ addons: [SHIPPING] });
  server.answers['merchants/preferred_merchants.json'] = () =>
    success({ merchants: [{ merchant: { id: 'another' }, offer_types }] });
  await button(/^Deliver it/).click();
  if (expected) {
    // 50 for the club and 5 for the way. The buyer chose delivery, but the request says shipping.
    await expect.element(total).toHaveTextContent('$55.00');
    expect(sent('/get_total.json').map(({ order }) => order.offer_type)).toEqual([expected]);
  } else {
    await expect.element(page.getByText('Address outside delivery range')).toBeVisible();
    await expect.element(pay).toBeDisabled();
    // An address out of reach must not even lead to a question for the total.
    expect(sent('/get_total.json')).toEqual([]);
  }
});

it('asks for no total, and takes no order, before there is a card', async () => {
  const { sent } = await open({}, [card('4242'), card('0054')]);
  await button(/^I'll pick it up/).click();
  await button(/^Choose payment method/)
    .first()
    .click();
  await expect.element(pay).toBeDisabled();
  // The way is chosen by now, so the missing card alone holds the question back.
  expect(sent('/get_total.json')).toEqual([]);
  await button(/ending in 0054/).click();
  await button('Save').click();
  await expect.element(total).toHaveTextContent('$50.00');
  await expect.element(pay).toBeEnabled();
});

it('tells a member that he is one, and others that there is no such club', async () => {
  const { server } = await open({ subscribed: true });
  // The tags in the name have to show up as plain characters.
  await expect.element(page.getByText('You are already subscribed to Six & <i>Friends</i>')).toBeVisible();
  await expect.element(pay).not.toBeInTheDocument();

  // The page shows its own words for a missing club, not the server's refusal.
  server.answers[`wine_clubs/${STORE}/gone.json`] = () => refusal('Nothing here');
  show(CheckoutComponent, { merchantId: STORE, context: 'wine-club', contextId: 'gone' });
  await expect.element(page.getByText('Wine club does not exist')).toBeVisible();
});
