/*
 * Runs the whole checkout page in a browser against a pretended server, for events and gift cards
 * alike. open() sets up the answers and shows the page; the tests then click as a buyer would,
 * switch the purchase through give(), and read the requests that reached the server. An order
 * counts as finished once the page tries to leave, which a spy catches before each test starts.
 * The server reckons totals from its own price tables, so a wrong item or quantity shows up as a
 * wrong sum.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { type SentRequest, STORE, show, success } from '../../../core/testing';
import { pageExit } from '../../../shared/leave-page';
import type { PurchaseKind } from '../../../shared/purchase-kinds';
import { CheckoutComponent } from '../../page/checkout.component';
import { card, openStore } from '../../testing/open-checkout';
// Loaded ahead: the first checkout would wait for them while they are compiled, which takes its time here.
import '../events';
import '../gift-cards';

/**
 * The keys are the event ids. The walk is free, and the gala has as many tickets counted as it has
 * available, 9 of 9, which makes it the one that is sold out.
 */
const EVENTS: Readonly<Record<string, object>> = {
  tasting: { title: 'Tasting', event_tickets_config: { ticket_price: 25, available_tickets: 12 } },
  dinner: { title: 'Dinner', event_tickets_config: { ticket_price: 60, available_tickets: 12 } },
  walk: { title: 'Walk', event_tickets_config: { ticket_price: 0, free_event: true } },
  gala: { title: 'Gala', tickets_count: 9, event_tickets_config: { ticket_price: 90, available_tickets: 9 } },
};
/**
 * One card of each kind. A test below asks for id 3 and relies on its absence here.
 */
const GIFT_CARDS = [
  { id: 1, type: 'fixed_price', price: 50 },
  { id: 2, type: 'price_range', min_price: 25, max_price: 200 },
];

/**
 * Only the parts of a sent order that the tests look at.
 */
interface Order {
  readonly payment_method_id?: string;
  readonly customer: object;
  readonly order_items: readonly {
    readonly item_id: string | number;
    readonly item_quantity: number;
    readonly item_price?: number;
    readonly item_metadata?: object;
  }[];
}

const button = (name: string | RegExp) => page.getByRole('button', { name });
/**
 * Exact, because a name otherwise matches any button that merely contains it.
 */
const pay = page.getByRole('button', { name: 'Pay', exact: true });
/**
 * The sum is taken to be the last definition on the page, after any other price lines.
 */
const total = page.getByRole('definition').last();
/**
 * The path is compared as a whole, since the one for the preview begins with the same words.
 */
const isOrder = ({ method, path }: SentRequest) => method === 'POST' && path === 'payments/customers/orders';

let leave: ReturnType<typeof vi.spyOn>;
// Really leaving would take the page of the running test away.
beforeEach(() => {
  leave = vi.spyOn(pageExit, 'leave').mockReturnValue(true);
});

/** What the server counts, from its own prices. */
const priceOf = ({ query }: SentRequest): number => {
  // The parameters are nested, so a key is recognized by its end, such as [item_id].
  const field = (name: string) => query.find(([key]) => key.endsWith(`[${name}]`))?.[1];
  const event = EVENTS[field('item_id')!] as { event_tickets_config: { ticket_price: number } } | undefined;
  const card = GIFT_CARDS.find(({ id }) => String(id) === field('item_id'));
  // The first price that exists counts, and 0 exists: the free walk stays at 0. Only the card with
  // a range has none of its own and takes the price that was sent. Two tickets for the dinner make
  // 60 × 2 = 120.
  const price = event?.event_tickets_config.ticket_price ?? card?.price ?? Number(field('item_price'));
  return price * Number(field('item_quantity'));
};

/**
 * Inputs beyond the two named ones go to the component as they are, such as a price brought along.
 */
async function open(inputs: {
  readonly context: PurchaseKind;
  readonly contextId: string;
  readonly [more: string]: unknown;
}) {
  const { server } = await openStore([card('4242', true), card('0054')]);
  // An event that is not in the table gets no answer here; the id "gone" below depends on that.
  Object.assign(server.answers, {
    ...Object.fromEntries(
      Object.entries(EVENTS).map(([id, event]) => [
        `merchants/${STORE}/events/${id}.json`,
        () => success({ event: { id, end_time: '2099-01-01', ...event } }),
      ]),
    ),
    'gifts/gift_cards/list.json': () => success({ gift_cards: GIFT_CARDS }),
    'payments/customers/orders/preview': (request: SentRequest) => {
      const value = `$${priceOf(request).toFixed(2)}`;
      return success({ payment_details: { price_descriptors: [{ key: 'total_amount', title: 'Total', value }] } });
    },
    'payments/customers/orders/sent.json': () => success([]),
    'payments/customers/orders': () => success({ id: '801' }),
  });
  // A function, so that each call sees the requests sent up to then.
  const orders = () => server.requests.filter(isOrder).map(({ body }) => body as unknown as Order);
  return { server, orders, ...show(CheckoutComponent, { merchantId: STORE, ...inputs }) };
}

it('counts tickets for each event anew, and charges as many as it shows', async () => {
  const { give, orders } = await open({ context: 'event', contextId: 'tasting' });
  // One click after the other, because each button is named after the count it leads to. Four
  // clicks from one ticket make five, at 25 each 125.
  for (const count of [2, 3, 4, 5]) await button(`Increase number of tickets to ${count}`).click();
  await expect.element(total).toHaveTextContent('$125.00');

  give({ contextId: 'dinner' });
  await expect.element(total).toHaveTextContent('$60.00');
  await button('Increase number of tickets to 2').click();
  // Between the click and the new total nobody may pay: the sum on the page would still be that
  // for one ticket.
  await expect.element(pay).toBeDisabled();
  await expect.element(total).toHaveTextContent('$120.00');
  await pay.click();
  await vi.waitFor(() => expect(leave).toHaveBeenCalledOnce());
  // One order with two tickets: the five for the tasting were neither ordered nor carried over.
  expect(orders()).toMatchObject([
    { payment_method_id: 'card-4242', customer: {}, order_items: [{ item_id: 'dinner', item_quantity: 2 }] },
  ]);
});

it('reserves a seat without a price, and pays for the next event with a card', async () => {
  const { give, orders } = await open({ context: 'event', contextId: 'walk' });
  await expect.element(page.getByText('FREE RSVP - payment is not required')).toBeVisible();
  await button('RSVP Now').click();
  await vi.waitFor(() => expect(leave).toHaveBeenCalledOnce());
  // A free seat shows no sum at all, not even one of zero.
  await expect.element(total).not.toBeInTheDocument();

  give({ contextId: 'tasting' });
  await pay.click();
  await vi.waitFor(() => expect(leave).toHaveBeenCalledTimes(2));
  // The token for free events must not stick to the next purchase, which is paid with the card
  // again.
  expect(orders().map(({ payment_method_id }) => payment_method_id)).toEqual(['free_token', 'card-4242']);
});

/**
 * An order as the list of sent ones returns it, cut down to its item and the recipient's address.
 */
const kept = (id: string, item_reference: string, email?: string) => ({
  id,
  order_items: [{ number_of_units: 1, item_reference }],
  order_item_metadata: { email },
});

// Order 8 is the right one in both rows. Order 9 differs by its event or its recipient, and order
// 7 is for the same event but was there before. Ann's address has a capital letter here that the
// buyer's own lacks, and still has to match.
it.each<[PurchaseKind, string, object[]]>([
  ['event', 'walk', [kept('9', 'lref_Event_gala'), kept('8', 'lref_Event_walk'), kept('7', 'lref_Event_walk')]],
  ['gift-card', '1', [kept('9', 'lref_Card_1', 'bo@shop.test'), kept('8', 'lref_Card_1', 'Ann@shop.test')]],
])('finds the %s whose answer got lost, and takes nothing else for it', async (context, contextId, orders) => {
  const { server } = await open({ context, contextId });
  // What is known before paying: order 7 for the event, nothing for the card.
  let sent = orders.slice(2);
  server.answers['payments/customers/orders/sent.json'] = () => success(sent);
  // The server keeps the order and only its answer is lost, so the page sees a failure although
  // the purchase went through.
  server.answers['payments/customers/orders'] = () => {
    sent = orders;
    throw new Error('The line is cut.');
  };
  await page.getByRole('button', { name: /^(Pay|RSVP Now)$/ }).click();
  // Longer than the usual second, as the lost order has to be looked up first.
  await vi.waitFor(() => expect(leave).toHaveBeenCalledOnce(), 5_000);
  expect(String(leave.mock.calls[0]![0])).toContain('order-id=8&');
});

// The gala loads but cannot be bought; the other two are not found at all.
it.each<[PurchaseKind, string, string]>([
  ['event', 'gala', 'Gala is sold out.'],
  ['event', 'gone', 'Event does not exist'],
  ['gift-card', '3', 'eGift card does not exist'],
])('says in the place of the steps why there is no such %s: %s', async (context, contextId, words) => {
  await open({ context, contextId });
  await expect.element(page.getByText(words)).toBeVisible();
  await expect.element(pay).not.toBeInTheDocument();
});

it('never takes the cart for a kind of purchase that it does not know', async () => {
  const complain = vi.spyOn(console, 'error').mockReturnValue();
  // The cast is needed because the type does not allow this kind, though a page could still pass
  // it.
  await open({ context: 'tour' as PurchaseKind, contextId: 'vineyard' });
  await expect.element(page.getByText('This can’t be bought here.')).toBeVisible();
  expect(complain).toHaveBeenCalledWith(expect.stringContaining('no context "tour"'));
});

it('sends a gift card to its buyer unless it has a recipient who can be reached', async () => {
  const { orders } = await open({ context: 'gift-card', contextId: '1' });
  await button(/^Is this order a gift/).click();
  await expect.element(page.getByLabelText(/First name/)).toBeVisible();
  // A browser that knows her fills in both at once.
  for (const [label, name] of Object.entries({ First: 'Ann', Last: 'Orr' })) {
    // Both values are set without a pause for the page between them, so neither field may
    // overwrite the other with its old state. fill() would wait in between.
    const field = page.getByLabelText(new RegExp(`${label} name`)).element() as HTMLInputElement;
    field.value = name;
    field.dispatchEvent(new Event('input'));
  }
  await page.getByRole('textbox', { name: /Email address/ }).fill('ann@');
  // Half an address does not reach anybody, so it holds the payment back.
  await expect.element(pay).toBeDisabled();
  await page.getByRole('textbox', { name: /Email address/ }).fill('ann@shop.test');
  await expect.element(button(/^Recipient is Ann Orr/)).toBeVisible();
  await expect.element(pay).toBeEnabled();

  // The second click takes the gift back, although the name and address have been filled in.
  await button(/^Is this order a gift/).click();
  await pay.click();
  await vi.waitFor(() => expect(leave).toHaveBeenCalledOnce());
  // The buyer is the recipient again. toEqual also rules out a leftover note and a price, which a
  // fixed card does not send.
  expect(orders()[0]!.order_items).toEqual([
    { item_type: 'gift_card', item_id: 1, item_quantity: 1, item_metadata: { to: 'Ann Lee', email: 'ann@shop.test' } },
  ]);
});

it('sells a gift card only at a price that it can have, and keeps the rest when that changes', async () => {
  // 5000 lies above the limit of 200, so the field starts empty, as if nothing had been brought.
  const { orders, give } = await open({ context: 'gift-card', contextId: '2', selectedGiftCardPriceValue: 5000 });
  const price = page.getByRole('textbox', { name: /eGift Card Price/ });
  await expect.element(price).toHaveValue('');
  await expect.element(pay).toBeDisabled();
  await price.fill('80');
  await expect.element(total).toHaveTextContent('$80.00');
  await expect.element(pay).toBeEnabled();
  // Too much again, this time typed: the valid 80 from before must not remain in force.
  await price.fill('250');
  await expect.element(pay).toBeDisabled();
  await price.fill('90');
  await button(/^Are you purchasing a gift/).click();
  await button(/^Is this order a gift/).click();
  await page.getByLabelText(/First name/).fill('Bo');
  await page.getByRole('textbox', { name: /Email address/ }).fill('bo@shop.test');

  // A price that the page brings along is the newer choice.
  give({ selectedGiftCardPriceValue: 75 });
  await expect.element(total).toHaveTextContent('$75.00');
  await pay.click();
  await vi.waitFor(() => expect(leave).toHaveBeenCalledOnce());
  // 75 has replaced the typed 90, while the recipient entered before the change is still there.
  expect(orders()[0]!.order_items).toMatchObject([
    { item_price: 75, item_metadata: { to: 'Bo', email: 'bo@shop.test' } },
  ]);
});
