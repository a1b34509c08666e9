/*
 * Checks in a real browser page what content deployers do with requests from their widgets, and
 * how content takes its place among what a merchant has there. Most address tests go through one
 * helper, which hands a request to a widget's callback and reads the address from a spy on leaving
 * the page, so the test page itself stays. The other tests drive panels, side buttons, content
 * loading, the address hash and a cart that is there already. They share the document, the page
 * slots and the settings, so a test that changes a setting has to put it back.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { installPageLayer, sdkNamespace } from '../../sdk';
import type { ContentCalls, ContentRequest, Listeners } from '../../shared/frame-calls';
import { pageExit } from '../../shared/leave-page';
import { settings } from '../../shared/settings';
import { BaseWidget } from '../base/base-widget';
import { ContainersInlineWidget } from '../inline/containers-widgets';
import { NAVIGATION_MESSAGES } from '../inline/inline-widget';
import { pageSlots } from '../page/slots';
import { CartPage } from './cart-page';
import { Containers, type ContainersConfig } from './containers';
import { showContent } from './content-place';
import { type ContentDeployer, answerContent } from './content-requests';
import { ServerlessContainers } from './serverless-containers';
import { forgetProduct, nameProduct } from './shown-product';
import { addPanels } from './side-panels';

installPageLayer();

/**
 * The address has a query of its own, so what deployers add has to begin with an ampersand, not
 * with a second question mark.
 */
const SHOP = 'https://wines.test/shop?season=winter';

let place: HTMLElement;

beforeEach(() => {
  place = document.body.appendChild(document.createElement('section'));
  sdkNamespace().utils!.setSDKClientOrigin = () => Promise.resolve();
});

/** Where the page goes when the content in a deployer's widget asks for something. */
function followed(deployer: ContentDeployer, message: string, request: ContentRequest, storeFrontUrl = SHOP): unknown {
  // Replaces the whole config that the constructor made, but not initConfig. An option such as
  // enableInlineContainers, given when the deployer is made, therefore still counts.
  deployer.config = { storeFrontUrl };
  deployer.merchantId = '4101';
  const options = { name: 'Shelf', element: place, inline_widget: true };
  const widget = new BaseWidget(options) as BaseWidget & Listeners<ContentCalls>;
  widget.registerMessages(NAVIGATION_MESSAGES);
  answerContent(deployer, widget);
  // The spy outlives a call of this helper. Without the reset, a request that leads nowhere would
  // report the address of the one before it.
  const leave = vi.spyOn(pageExit, 'leave').mockReset().mockReturnValue(true);
  (widget[`${message}Callback`] as (request: ContentRequest) => void)(request);
  // Undefined when the page was never asked to leave, which is the expected result for a request
  // that does not say enough.
  return leave.mock.lastCall?.[0]?.toString();
}

const containers = (config: ContainersConfig = {}) => new Containers(place, config);
const serverless = () => new ServerlessContainers(place, {});

// Some rows also fix which detail wins: container 7 goes before the view "red", and group 5 before
// banner 6. A title alone names no category, so that row expects the page to stay.
it.each<[string, ContentRequest, string | undefined]>([
  ['openProductSearch', { text: 'rum & coke' }, '&qz-query=rum%20%26%20coke'],
  [
    'openCategory',
    { container_id: 7, title: 'Reds #1', query_params: { views: ['red'] } },
    '&container-id=7&title=Reds%20%231',
  ],
  ['openCategory', { query_params: { views: ['red', 'white'] } }, '&category=red%2Cwhite'],
  ['openCategory', { title: 'Nowhere' }, undefined],
  [
    'openProducts',
    { query_params: { filtered_group_id: 5, pb_id: 6 }, title: 'A & B' },
    '&group-id=5&title=A%20%26%20B',
  ],
  ['openProducts', { query_params: { pb_id: 6 } }, '&banner-id=6'],
  ['openEvent', { event_id: 3 }, '&event-id=3'],
  ['openBasicCategory', { basic_category: 'Beer & Cider' }, '&basic-category=Beer%20%26%20Cider'],
  ['openProduct', { merchant_id: '4101', product_id: 8, option_id: 9 }, '&product-id=8'],
])('%s %o leads to the storefront page, whatever its address says already', (message, request, query) => {
  expect(followed(containers(), message, request)).toBe(query && SHOP + query);
});

it('leads to an event by the name that the store’s content has for it', () => {
  // A slug leads to the event's own page and ignores the storefront address. Only an event_id
  // would go there.
  expect(followed(containers(), 'openEvent', { event_slug: 'tasting-8' })).toBe('/events/tasting-8');
});

it('writes a search so that it survives a page that decodes it twice, and as a route where content stands in a frame', () => {
  const request = { query_params: { text: '100% agave' }, title: 'Agave' };
  const address = new URL(followed(containers({ enableInlineContainers: true }), 'openProducts', request) as string);
  const written = address.searchParams.get('products-query')!;
  // Reading the parameter has decoded it once already. A bare percent sign before " agave" would
  // make the second decoding throw, so the written form must be valid JSON both before and after
  // it.
  for (const text of [written, decodeURIComponent(written)]) expect(JSON.parse(text)).toEqual(request.query_params);

  const { hash } = new URL(followed(containers(), 'openProducts', request) as string);
  const route = decodeURIComponent(hash.replace('#StoreFrontLocationHash=', ''));
  // One decoding gives back the route, while its parameters are still encoded. That is why
  // splitting at the question mark yields two parts, and URLSearchParams does the second decoding.
  const [path, query] = route.split('?');
  expect(path).toBe('#/widget/4101/search');
  expect(JSON.parse(new URLSearchParams(query).get('query_params')!)).toEqual(request.query_params);
});

it('a site with pages of its own opens products and shelves there', () => {
  const shelves = { query_params: { views: ['red', 'white'] } };
  // Each view gets a parameter of its own here, where Containers joins them into one with a comma.
  expect(followed(serverless(), 'openProducts', shelves)).toBe(`${SHOP}&category=red&category=white`);
  const product = { merchant_id: '4999', product_id: 8, option_id: 9 };
  // An empty address has to be passed explicitly, since leaving it out would bring in the default.
  // The shop is then looked for on the page's own origin.
  expect(followed(serverless(), 'openProduct', product, '')).toBe(`${location.origin}/shop?product-id=8`);
  Object.assign(settings, { optionLinkMerchantId: '4101' });
  // The option is named although the product belongs to 4999: it is the deployer's merchant, 4101,
  // that equals the setting.
  expect(followed(serverless(), 'openProduct', product)).toBe(`${SHOP}&product-id=8&option-id=9`);
  expect(followed(serverless(), 'openProduct', { ...product, productUrl: '/merlot' })).toBe('/merlot');
  Object.assign(settings, { optionLinkMerchantId: '' });
});

it('a site with pages of its own opens these from the buttons at the side, the cart too', () => {
  const leave = vi.spyOn(pageExit, 'leave').mockReset().mockReturnValue(true);
  const { provider } = serverless();
  for (const name of ['cart', 'customerProfile']) {
    provider.deployButton(place, { name, show: true });
    pageSlots()[`${name}Button`]!.onClickCallback!();
  }
  expect(leave.mock.calls.map(([address]) => String(address))).toEqual(['/cart', '/profile']);
});

it('a product opens in place of the panel that led to it', async () => {
  const deployer = containers({ openProductPopup: true });
  addPanels(deployer, ['productCard', 'events']);
  const { eventsContainer, productCardContainer } = pageSlots();
  eventsContainer!.open();
  deployer.showProductCard('4101', 8);
  // The card opens in a timeout after the call, so the test has to wait for it before it looks at
  // the events panel.
  await expect.poll(() => productCardContainer!.opened).toBe(true);
  expect(eventsContainer!.opened).toBe(false);
});

it("keeps the merchant's own words when no content comes, and offers another try where there are none", async () => {
  vi.spyOn(console, 'error').mockReturnValue(undefined);
  const fetchAPI = vi.fn().mockResolvedValue({ result: 4 });
  sdkNamespace().utils!.resource_storage = { fetchAPI };
  const show = () =>
    showContent(
      place,
      undefined,
      (inside, onReady) => new ContainersInlineWidget(inside, { merchant_id: '4101' }, onReady),
    );
  place.textContent = 'Come in and ask.';
  const widget = await show();
  // showContent ends when the widget is ready, which can be before its content has come or failed.
  await widget.contentLoaded;
  await expect.element(page.getByText('Come in and ask.')).toBeVisible();

  place.replaceChildren();
  await show();
  // Has to change before the click, because the click is what asks for the content again.
  fetchAPI.mockResolvedValue({ result: 0, data: { type: 'tiles' } });
  await page.getByRole('button', { name: 'Try again' }).click();
  // The dot is part of the tag name. Unescaped, it would select by a class.
  await expect.poll(() => place.querySelector('qz-elements\\.container')).toHaveProperty('container.type', 'tiles');
  expect(place.textContent).toBe('');
});

it('names the shown product in the address, unnoticed by a page that routes by its hash', async () => {
  // A new step would have no state. The length of the history also counts the steps of tests in other frames.
  window.history.replaceState('first', '', '#/tonight');
  const route = vi.fn();
  window.addEventListener('hashchange', route);
  nameProduct(7);
  expect(location.hash).toBe('#/tonight&product-id=7');
  forgetProduct();
  // The browser reports a changed hash in a later task. Counting the calls at once would give 0
  // even if the page had been notified.
  await new Promise((next) => setTimeout(next));
  expect([location.hash, history.state, route.mock.calls.length]).toEqual(['#/tonight', 'first', 0]);
});

it('takes a cart over that the page has in its place, and nothing else there', async () => {
  place.innerHTML = '<p>Loading</p><main><div></div></main>';
  const existingElement = place.querySelector('div')!;
  const deployer = new CartPage(place, {}, { existingElement });
  deployer.config = { merchantConfigs: [{ merchant: { id: 4101 } }] } as typeof deployer.config;
  await deployer._deploy();
  expect([existingElement.isConnected, place.textContent]).toEqual([true, '']);
  // Counting elements also finds leftovers without text, which the check of textContent cannot
  // see.
  expect(place.querySelectorAll('*')).toHaveLength(3);
});
