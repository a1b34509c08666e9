/*
 * Checks what the analytics manager passes on to Google, Facebook, the phone's plugin, the page
 * around a frame and the platform's own statistics. The real trackers run and leave their calls in
 * queues on the window, which the helpers turn into plain arrays to compare. Tracker code is
 * loaded on demand, so a test awaits allSent before it reads those queues. Every test begins with
 * cleared globals and the same page address.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { openPage, recordRequests } from '../testing';
import { AnalyticsManager } from './analytics-manager';

beforeEach(() => {
  // The pixel code reuses a function that it finds on the window, so without this the calls of one
  // test would still be queued in the next.
  window.gtag = window.dataLayer = window.fbq = window._fbq = undefined;
  openPage({}, '/shop?a=1');
});

const start = () => TestBed.inject(AnalyticsManager);

type Call = [command: string, ...data: unknown[]];
/**
 * An entry may be an arguments object, which toEqual would not match with an array, hence
 * Array.from. A queue that doesn't exist yet counts as empty.
 */
const calls = (queue: unknown) => ((queue ?? []) as ArrayLike<unknown>[]).map((call) => Array.from(call) as Call);
const googleEvents = () =>
  calls(window.dataLayer)
    .filter(([command]) => command === 'event')
    .map(([, name, data]) => [name, data]);
/**
 * The init calls are left out, so expectations list what follows a pixel's introduction.
 */
const facebookCalls = () => calls(window.fbq?.queue).filter(([command]) => command !== 'init');

/** The trackers' code has come, and all reports that do not wait for the page are out. */
const allSent = () => import('./trackers').then(() => new Promise((resolve) => setTimeout(resolve)));

const wine = { id: 1, name: 'Merlot', option: { price: 12.5 } };
/**
 * What the manager makes of the wine: the price is taken from the option and becomes text, 12.5 to
 * '12.5', and the missing quantity becomes 1.
 */
const item = { id: 1, name: 'Merlot', price: '12.5', quantity: 1, list_position: 1, list_name: '' };

describe('to Google', () => {
  // Three views wait while no tracker is named. Afterwards each must appear once and in order, and
  // even the first must be addressed to both ids, although G-2 was added by a second call.
  it('sends what has waited once, in order, to the trackers that the page names', async () => {
    const analytics = start();
    ['One', 'Two', 'Three'].forEach((title) => analytics.trackView(title));
    await allSent();
    expect(googleEvents()).toEqual([]);
    analytics.addGoogleTrackers(['', 'G-1']);
    analytics.addGoogleTrackers(['G-2']);
    analytics.trackEvent({ action: 'open', category: 'Menu', label: 'x', additionalParams: { non_interaction: true } });

    const host = window.location.hostname;
    // The location keeps the query and the path drops it, which is why the page is opened with
    // one.
    const page = { page_location: `${host}/shop?a=1`, page_path: '/shop', send_to: ['G-1', 'G-2'] };
    await allSent();
    expect(googleEvents()).toEqual([
      ['page_view', { page_title: 'One', ...page }],
      ['page_view', { page_title: 'Two', ...page }],
      ['page_view', { page_title: 'Three', ...page }],
      ['open', { event_category: 'Menu', event_label: 'x', non_interaction: true, send_to: ['G-1', 'G-2'] }],
    ]);
    const configured = calls(window.dataLayer).filter(([command]) => command === 'config');
    expect(configured.map(([, id]) => id)).toEqual(['G-1', 'G-2']);
  });

  it('reports a sale, and the conversion of the advertisement', async () => {
    const analytics = start();
    analytics.addGoogleTrackers(['G-1']);
    // The entry without an id must lead to no conversion: the expected list has AW-1/sale alone.
    analytics.addGoogleAdsTrackers([{ sendTo: 'no id' }, { id: 'AW-1', sendTo: 'AW-1/sale' }]);
    analytics.purchase({ order_id: 5, affiliation: 9, total_amount: 20, tax: 2, items: [wine] });
    // A subscription counts as a sale too, so order 6 must give a purchase and a conversion just
    // as order 5 does.
    analytics.subscriptionSuccess({ order_id: 6 });
    await allSent();
    const sale = { transaction_id: 5, value: 20, currency: 'USD' };
    expect(googleEvents()).toEqual([
      [
        'purchase',
        expect.objectContaining({ ...sale, affiliation: 9, tax: 2, items: [expect.objectContaining(item)] }),
      ],
      ['conversion', { ...sale, send_to: 'AW-1/sale' }],
      ['purchase', expect.objectContaining({ transaction_id: 6 })],
      ['conversion', expect.objectContaining({ transaction_id: 6 })],
    ]);
  });

  // The view and the sale are reported before any tracker is named. With G-1 they arrive as
  // page_view and purchase, and the conversion comes last. With no Analytics id the conversion
  // must be all that Google hears.
  it.each<[string, readonly string[]]>([
    ['with Google Analytics', ['G-1']],
    ['alone', []],
  ])('tells advertisements %s of a sale that came before them', async (_, ids) => {
    const analytics = start();
    analytics.trackView('Thanks');
    analytics.purchase({ order_id: 5, total_amount: 20 });
    if (ids.length) analytics.addGoogleTrackers(ids);
    analytics.addGoogleAdsTrackers([{ id: 'AW-1', sendTo: 'AW-1/sale' }]);
    await allSent();
    const conversion = { send_to: 'AW-1/sale', transaction_id: 5, value: 20, currency: 'USD' };
    const heard = googleEvents();
    expect(heard.at(-1)).toEqual(['conversion', conversion]);
    expect(heard.slice(0, -1).map(([name]) => name)).toEqual(ids.length ? ['page_view', 'purchase'] : []);
  });

  it('goes through the phone in the phone app', async () => {
    const phone = { setUserId: vi.fn(), setCurrentScreen: vi.fn(), logEvent: vi.fn() };
    window.ostrelNativeBridge = { analytics: phone };
    const analytics = start();
    analytics.trackView('Home');
    analytics.productPage({ product: JSON.stringify(wine) });
    // The switch comes after the view, so the screen call below shows that waiting reports go to
    // the tracker that replaced the first one. The product page must cause no logEvent, and naming
    // G-1 must not bring Google's own events back.
    analytics.switchToMobile();
    analytics.addGoogleTrackers(['G-1']);
    analytics.trackRaw({ action: 'firebase_campaign', data: { source: 'push' } });
    await allSent();
    expect(phone.setCurrentScreen).toHaveBeenCalledExactlyOnceWith('Home');
    expect(phone.logEvent).toHaveBeenCalledExactlyOnceWith('firebase_campaign', { source: 'push' });
    expect(googleEvents()).toEqual([]);
  });
});

// The last value is how many purchases the frame's own tracker must report: none if the page
// answers that it has trackers, one if it answers that it has none.
it.each([
  ['the page, which has trackers', true, 0],
  ['its own trackers, where the page has none', false, 1],
])('leaves what is sold in a frame to %s', async (_, hasTrackers, own) => {
  const analytics = start();
  analytics.addGoogleTrackers(['G-1']);
  const tellPage = vi.fn(() => Promise.resolve(hasTrackers));
  analytics.tellPage = tellPage;
  // An empty checkout is dropped before the page is asked, so tellPage is still called exactly
  // once, for the purchase.
  analytics.beginCheckout([]);
  analytics.purchase({ order_id: 5, items: [wine] });
  // This is not among the shopping reports, so it goes to the frame's own tracker whatever the
  // page answers.
  analytics.trackEvent({ action: 'open' });
  await allSent();
  const data = expect.objectContaining({ order_id: 5, items: [expect.objectContaining(item)] });
  expect(tellPage).toHaveBeenCalledExactlyOnceWith({ name: 'purchase', data });
  expect(googleEvents().filter(([name]) => name === 'purchase')).toHaveLength(own);
  expect(googleEvents().filter(([name]) => name === 'open')).toHaveLength(1);
});

// The first answer is false because no tracker runs yet, but the sale stays in the queue. Once G-1
// is named it goes out together with the second, which makes two purchases. A name outside the
// shopping list is refused, so a frame can't add trackers to the page.
it('reports for its frames what was sold, and nothing else that they name', async () => {
  const heard = vi.fn();
  window.addEventListener('QZ_purchase', heard, { once: true });
  const analytics = start();
  const sale = { name: 'purchase', data: { order_id: 5 } };
  expect(analytics.reportFromFrame(sale)).toBe(false);
  analytics.addGoogleTrackers(['G-1']);
  expect(analytics.reportFromFrame(sale)).toBe(true);
  expect(analytics.reportFromFrame({ name: 'addGoogleTrackers', data: ['G-2'] })).toBe(false);
  await allSent();
  expect(googleEvents().map(([name]) => name)).toEqual(['purchase', 'purchase']);
  expect(heard).toHaveBeenCalledOnce();
});

describe('to Facebook', () => {
  // The generic addToCart event must vanish, as the cart has its own report. A page view goes out
  // once for all pixels, while the cart is sent to p1 and p2 separately. Both bridge calls come
  // first, since pixels are introduced before anything is reported.
  it('reports to each pixel, but not what has a report of its own', async () => {
    const analytics = start();
    analytics.trackView();
    analytics.trackEvent({ action: 'addToCart' });
    analytics.addToCart(wine);
    await allSent();
    expect(window.fbq).toBeUndefined();
    analytics.addFacebookPixels(['p1', 'p2'], 'app');
    await allSent();
    const cart = { content_name: 'Merlot', content_type: 'product', value: '12.5', currency: 'USD', content_ids: [1] };
    expect(facebookCalls()).toEqual([
      ['set', 'mobileBridge', 'p1', 'app'],
      ['set', 'mobileBridge', 'p2', 'app'],
      ['track', 'PageView'],
      ['trackSingleCustom', 'p1', 'AddToCart', cart],
      ['trackSingleCustom', 'p2', 'AddToCart', cart],
    ]);
  });
});

it('tells nobody the tokens that a page address holds', async () => {
  window.history.replaceState(null, '', '/order-confirmation?order-id=5&guest-customer-token=secret');
  const requests = recordRequests();
  const analytics = start();
  analytics.addGoogleTrackers(['G-1']);
  analytics.addFacebookPixels(['p1']);
  analytics.trackView('Thanks');
  analytics.trackView({ host: 'x.test', path: '/a', search: '?token=secret', realPath: '/a?reset_token=secret' });
  analytics.purchase({ order_id: 5 });
  analytics.productPage({ product: JSON.stringify(wine) });

  await allSent();
  // With a token in the address the pixel function must not even be created, whereas Google is
  // still told, with the tokens cut out and the order id kept.
  expect(window.fbq).toBeUndefined();
  const sent = JSON.stringify([calls(window.dataLayer), requests]);
  expect(sent).not.toContain('secret');
  expect(sent).toContain('order-id=5');

  // At a clean address the pixel may start. The earlier views, sale and product were dropped and
  // not saved up, so the view of the shop is all that it gets.
  window.history.replaceState(null, '', '/shop');
  analytics.trackView('Shop');
  await allSent();
  expect(facebookCalls()).toEqual([['track', 'PageView']]);
});

it('tells the page and the statistics at once', async () => {
  const requests = recordRequests();
  const heard: unknown[] = [];
  const hear = (event: Event) => heard.push([event.type, (event as CustomEvent).detail]);
  const names = ['QZ_addToCart', 'QZ_productPage', 'QZ_purchase'];
  names.forEach((name) => window.addEventListener(name, hear));

  const analytics = start();
  analytics.addToCart(wine);
  analytics.productPage({ product: JSON.stringify(wine), pageType: 'storefront' });
  // Text that is no JSON is logged and goes no further, so one QZ_productPage is expected from two
  // calls.
  analytics.productPage({ product: '{' });
  analytics.giftCardPurchase({ id: 3, price: 50 });
  // Removed before the expectations, so that a failing one leaves no listeners on the window.
  names.forEach((name) => window.removeEventListener(name, hear));

  const order = { order_id: 3, affiliation: 'GiftCard', items: [expect.objectContaining({ id: 3, price: '50' })] };
  // Nothing is awaited before this, so the events must have been dispatched during the calls
  // themselves. The gift card arrives as an order with its own id 3 and one item.
  expect(heard).toEqual([
    ['QZ_addToCart', expect.objectContaining(item)],
    ['QZ_productPage', { product: wine }],
    ['QZ_purchase', order],
  ]);
  await vi.waitFor(() => expect(requests).toHaveLength(1));
  expect(requests[0]).toMatchObject({
    path: 'widget_stat.json',
    body: { event_name: 'view_product', event_params: { product_id: 1, page_type: 'storefront' } },
  });
});
