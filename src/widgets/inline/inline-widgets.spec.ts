/*
 * Tests which checkout an address asks for, how inline widgets carry out the actions of their
 * content, and what becomes of that content on failure or sign-in. The SDK's page layer is
 * installed once for the whole run and a fresh place is made before each test, while serve decides
 * what the store answers. The elements, the SDK namespace and the listeners on window are shared,
 * so a test that puts stubs on window.ostrelElements deletes them at its end.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { installPageLayer, remoteFunctions, sdkNamespace } from '../../sdk';
import { pageExit } from '../../shared/leave-page';
import { CartPageInlineWidget, CheckoutInlineWidget } from './cart-widgets';
import { checkoutContext } from './checkout-context';
import { ContainersInlineWidget } from './containers-widgets';

installPageLayer();

let place: HTMLElement;

// The place is not in the document. Only a test that needs a connected element appends it.
beforeEach(() => {
  place = document.createElement('section');
  place.textContent = 'Come in and ask.';
});

/**
 * The call resolves even for a bad answer, so a failing case runs through the check of result in
 * loadContent and not through a rejected request.
 */
const serve = (answer: unknown) => {
  sdkNamespace().utils!.resource_storage = { fetchAPI: vi.fn().mockResolvedValue(answer) };
};

it.each([
  ['/checkout?wine-club-id=&club-id=9', { context: 'wine-club', contextId: '9' }],
  ['/shop#!event-id=4&x', { context: 'event', contextId: '4' }],
  ['/account/invoices', { context: 'invoice' }],
  ['/checkout?checkoutType=invoices', { context: 'invoice' }],
  ['/checkout?payment-id=on-account-payment', { context: 'on-account-payment' }],
  ['/checkout?utm_campaign=invoice-mail', { context: 'products' }],
])('%s is a checkout for %o', (address, context) => {
  // The host itself contains "invoice", so the rows that expect another context also show that
  // only path and parameters count.
  expect(checkoutContext(`https://invoice.example${address}`)).toEqual(context);
});

it('does what the content on the page asks for, one action after the other and by any of their names', async () => {
  serve({ result: 0, data: { id: 7 } });
  const leave = vi.spyOn(pageExit, 'leave').mockReturnValue(true);
  const widget = new ContainersInlineWidget(place, { merchant_id: '4101', container_id: 7 });
  const opened = vi.fn().mockReturnValue({ title: 'Reds' });
  (widget['onOpenCategory'] as (callback: unknown) => void)(opened);
  // Both types are aliases: open_category ends at openCategoryCallback, url at the built-in
  // openURL, which opens a new window because openInSameWindow is not given.
  const actions = [
    { type: 'open_category', params: { container_id: 3 } },
    { type: 'url', params: { url: 'https://elsewhere.example' } },
  ];
  const answer = await remoteFunctions().call(
    `${sdkNamespace().__currentWidgetName}_performAction`,
    { action: 'performNestedActions', params: { actions } },
    true,
  );
  // What the callback returned, the title, is not passed on by the chain.
  expect(answer).toEqual({});
  expect(opened).toHaveBeenCalledWith({ container_id: 3 });
  expect(leave).toHaveBeenCalledWith('https://elsewhere.example', { newWindow: true });
});

it('has the shop do what nobody on the page has an answer for', async () => {
  serve({ result: 0, data: {} });
  const performStandAloneAction = vi.fn();
  window.ostrelElements = { load: () => Promise.resolve({ performStandAloneAction }) } as never;
  // Without a configManager, published() in elements.ts hides the stubbed elements, and
  // loadElements would add a real script and wait for it.
  sdkNamespace().configManager = {} as never;
  for (const Widget of [ContainersInlineWidget, CartPageInlineWidget, CheckoutInlineWidget]) {
    const widget = new Widget(place, { merchant_id: '4101' });
    await widget._performAction('add_to_cart', { id: 7 });
    await widget._performAction('openProduct', { id: 7 });
    // Taking the calls out empties the record, so each widget is compared with its own two calls
    // only.
    expect(performStandAloneAction.mock.calls.splice(0)).toEqual([
      ['addToCart', { id: 7 }],
      ['openProduct', { id: 7 }],
    ]);
  }
  delete window.ostrelElements;
  delete sdkNamespace().configManager;
});

it('leaves to the page what stood in the place when the content does not come', async () => {
  const complaint = vi.spyOn(console, 'error').mockReturnValue(undefined);
  // Neither null nor result 4 passes the check for result 0. The element is appended only after
  // that check, which is why the place keeps its text.
  for (const answer of [null, { result: 4, description: 'No such content' }]) {
    serve(answer);
    const widget = new ContainersInlineWidget(place, { merchant_id: '4101', container_id: 7 });
    expect(await widget.contentLoaded).toBe(false);
  }
  expect(place.innerHTML).toBe('Come in and ask.');
  expect(complaint).toHaveBeenCalledTimes(2);
});

it('shows the content anew to whoever signs in', async () => {
  serve({ result: 0, data: { id: 7 } });
  const getWebContainer = vi.fn().mockResolvedValue({ id: 8 });
  window.ostrelElements = { vornNet: { getWebContainer } } as never;
  const widget = new ContainersInlineWidget(place, { merchant_id: '4101', container_id: 7 });
  // showAnew gives up on an element that is not connected. Widgets left from earlier tests still
  // listen on window, but for this reason they ask for nothing.
  document.body.append(place);
  await widget.contentLoaded;
  // The first event only sets the known id, the second repeats it, the third changes it to 5 and
  // the fourth repeats 5: one request in all.
  for (const customer of [{}, {}, { id: 5 }, { id: 5 }])
    window.dispatchEvent(new CustomEvent('Customer_customerChanged', { detail: customer }));
  await vi.waitFor(() => expect(widget.customElement).toMatchObject({ container: { id: 8 } }));
  expect(getWebContainer.mock.calls).toEqual([['4101', 7, undefined]]);
  delete window.ostrelElements;
  place.remove();
});
