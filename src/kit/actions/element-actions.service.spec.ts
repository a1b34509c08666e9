/*
 * Checks the actions of page elements in two settings: performed by the page itself, and handed to
 * a host widget. Leaving the page is replaced by a record of addresses, so a test reads where the
 * browser would have gone. The service is created inside each test, after the settings it depends
 * on are in place.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, describe, expect, it, vi } from 'vitest';
import { pageExit, safeAddress } from '../../shared/leave-page';
import { Product } from '../../core/models/product';
import { openCart, openPage, recordRequests, refusal, sampleProduct, STORE, success } from '../../core/testing';
import { ElementActionsService } from './element-actions.service';

/** Where the browser would have gone; a new window is marked. */
let visited: string[];

const { origin } = window.location;

beforeEach(() => {
  visited = [];
  vi.spyOn(console, 'debug').mockReturnValue();
  vi.spyOn(pageExit, 'leave').mockImplementation((address, options) => {
    // The real safeAddress still decides, so an address that it turns down leaves no record and
    // answers false.
    const target = safeAddress(address);
    if (target) visited.push((options?.newWindow ? 'new: ' : '') + target.replace(origin, ''));
    return Boolean(target);
  });
  // This address makes wines.test the shop's own site, which the table below tells apart from
  // other.test.
  openPage({ storeFrontUrl: 'https://wines.test' });
});

/**
 * Injects the service only when called, so a test can first set the window's globals and open its
 * page.
 */
const start = () => TestBed.inject(ElementActionsService);

/** Actions of a page that performs them itself. */
const standAlone = () => {
  // Set before the service is created, so that it finds the flag from the start.
  window.ostrelWidgetLoaderConfig = { UseStandaloneRequests: true };
  return start();
};

describe('in the page', () => {
  // Each row holds a name or alias, its parameters and the address expected; undefined means that
  // the browser stays. A foreign site opens in a new window unless openInSameWindow is set. An id
  // of 'use_slug' points to page_slug, a slug wins over an event's id, and a container's id wins
  // over the query's views. The query of openProductsQuery is encoded twice, so '{' becomes '%7B'
  // and then '%257B'.
  it.each<[string, object, string | undefined]>([
    ['product_page', { id: 1, product_url_path: '/wine/1' }, new Product({ id: 1, product_url_path: '/wine/1' }).url],
    ['url', { url: '/shop' }, '/shop'],
    ['openURL', { url: 'https://wines.test/deals' }, 'https://wines.test/deals'],
    ['openURL', { url: 'https://other.test/' }, 'new: https://other.test/'],
    ['openURL', { url: 'https://other.test/', openInSameWindow: true }, 'https://other.test/'],
    ['openURL', { url: 'javascript:alert(1)' }, undefined],
    ['openURL', {}, undefined],
    ['event_page', { event_id: 5 }, '/events/5'],
    ['openEvent', { event_id: 5, event_slug: 'tasting' }, '/events/tasting'],
    ['openConsumerPage', { id: 'use_slug', page_slug: 'about' }, '/pages/about'],
    ['openBlogPost', { id: 'use_slug', page_slug: 'cold' }, '/blog/cold'],
    ['openProductSearch', { text: 'rum & coke' }, '/shop/?qz-query=rum+%26+coke'],
    ['basic_category_page', { basic_category: 'Beer & Cider' }, '/shop/?basic-category=Beer+%26+Cider'],
    [
      'query_products',
      { query_params: { filtered_group_id: 7, views: ['wine', 'beer'] }, title: 'Deals' },
      '/shop?group-id=7&category=wine&category=beer&title=Deals',
    ],
    ['openCategory', { container_id: 3, query_params: { views: ['wine'] } }, '/shop?container-id=3'],
    ['openProductsQuery', { query_params: { a: 1 } }, '/shop?products-query=%257B%2522a%2522%253A1%257D'],
  ])('performs %s with %o', async (name, params, target) => {
    await standAlone().performAction(name, params);
    // Recorded addresses have lost the page's origin, so the expected one has to lose it as well.
    const expected = target?.replace(origin, '');
    expect(visited).toEqual(expected === undefined ? [] : [expected]);
  });

  it('finds the address of pages and product groups that only their ids name', async () => {
    const actions = standAlone();
    recordRequests(({ path }) => {
      if (path === 'merchants/412/pages/4.json') return success({ page_slug: 'about' });
      if (path === 'merchants/412/blog_posts/4.json') return success({ page_slug: 'cold' });
      const isGroup = path === 'merchants/412/product_group_categories/8.json';
      // Only group 8 is known; other paths that reach this line are refused.
      return isGroup ? success({ params: { product_group: { group_name_slug: 'reds' } } }) : refusal('Unknown');
    });
    await actions.performAction('openConsumerPage', { id: 4 });
    await actions.performAction('openBlogPost', { id: 4 });
    await actions.performAction('openProductGroupPage', { id: 8 });
    // A refused group resolves without going anywhere, whereas a refused page in the next call
    // rejects with the server's message. Neither adds an address to the three expected.
    await actions.performAction('openProductGroupPage', { id: 1 });
    await expect(actions.performAction('openConsumerPage', { id: 1 })).rejects.toBe('Unknown');
    expect(visited).toEqual(['/pages/about', '/blog/cold', '/shop/product-groups/reds']);
  });

  it('keeps a coupon and says so', () => {
    const alert = vi.spyOn(window, 'alert').mockReturnValue();
    const actions = standAlone();
    // Neither call is awaited, so the expectations below hold only if both actions do their work
    // before they return.
    actions.performAction('coupon', { coupon_name: 'SUMMER' });
    actions.performAction('show_message', { type: 'error', message: 'Oh no' });
    expect(localStorage.getItem('coupon_code')).toBe('SUMMER');
    expect(alert.mock.calls.flat()).toEqual(['The coupon SUMMER was added to your order', 'Oh no']);
  });

  it('adds to the cart once, as soon as the cart is ready', async () => {
    const option = { option_id: 'r1', merchant_id: STORE };
    const { server, manager } = await openCart([sampleProduct('Merlot', option)]);
    // The cart is put back into loading, so the action has to wait.
    manager.notifyLoading();
    start().performAction('add_to_cart', { product: { id: 1, option }, quantity: 2 });
    await server.calm();
    // Nothing may reach the server while the cart is loading.
    expect(server.updates).toEqual([]);
    manager.notifyReady();
    // A second signal of readiness must not repeat the waiting action: a quantity of 4 instead of
    // 2 would show that it did.
    manager.notifyReady();
    await server.calm();
    expect(server.quantities(String(STORE))).toEqual({ r1: 2 });
  });

  it('opens products by the function that an element has put in place', () => {
    const actions = standAlone();
    // The function is put in after the service was created, so the action has to look it up when
    // it is performed.
    const open = (actions.openProduct = vi.fn());
    actions.performAction('open_product', { id: 1 });
    expect(open.mock.lastCall?.[0]).toEqual({ id: 1 });
  });

  it('performs a chain in order, handing fields on, and stops at a failure', async () => {
    const actions = standAlone();
    const open = (actions.openProduct = vi.fn());
    // Only the first call answers with fields; the second answers undefined.
    open.mockResolvedValueOnce({ id: 1, name: 'Merlot' });
    const list = [
      { type: 'unknown' },
      { type: 'openProduct', params: { id: 5 } },
      { type: 'openProduct', params: { id: 6 } },
    ];
    // The unknown action is passed over. The first product's answer, { id: 1, name: 'Merlot' },
    // then lies beneath the second one's own id, which gives { id: 6, name: 'Merlot' }.
    await actions.performAction('perform_nested_actions', { actions: list });
    expect(open.mock.calls.map(([product]) => product as unknown)).toEqual([{ id: 5 }, { id: 6, name: 'Merlot' }]);

    // The reset forgets the two earlier calls, so the count below covers this run alone. One call
    // means that the second product was not tried after the failure.
    open.mockReset().mockRejectedValueOnce(new Error('failed'));
    await expect(actions.performActions(list)).rejects.toThrow('failed');
    expect(open).toHaveBeenCalledOnce();
  });
});

describe('handed to the host', () => {
  const connect = (widget: string) => {
    const performed = vi.fn((..._asked: unknown[]) => Promise.resolve('done'));
    // The windows of a page speak of their carts in the same way.
    const call = (...asked: unknown[]) =>
      String(asked[0]).endsWith('_performAction') ? performed(...asked) : Promise.resolve(undefined);
    window.ostrelWidget = { __currentWidgetName: widget, utils: { remote_function: { call, register: vi.fn() } } };
    return performed;
  };

  // A storefront performs the action under its own name and in the same frame. SliderExternal
  // hands it to Containers, and in the app the target is App even though the widget is Cart.
  it.each([
    { widget: 'StoreFront', isMobileApp: false, target: 'StoreFront', sameFrame: true },
    { widget: 'SliderExternal', isMobileApp: false, target: 'Containers', sameFrame: false },
    { widget: 'Cart', isMobileApp: true, target: 'App', sameFrame: false },
  ])('by $widget, in the app: $isMobileApp', async ({ widget, isMobileApp, target, sameFrame }) => {
    const call = connect(widget);
    // Opens the page again over the one from beforeEach, this time with the row's setting for the
    // app.
    openPage({ isMobileApp });
    // The host's answer comes back as the outcome of the action.
    expect(await start().performAction('goToState', { state: 'home' })).toBe('done');
    const data = { action: 'goToState', params: { state: 'home' } };
    expect(call).toHaveBeenCalledExactlyOnceWith(`${target}_performAction`, data, sameFrame);
  });

  it('stays in the page when no widget hosts the elements', async () => {
    // An empty widget name means that there is no host, even though the means to call one exist.
    const call = connect('');
    const product = new Product({ id: 1, product_url_path: '/wine/1' });
    await start().openProduct(product);
    expect(visited).toEqual([product.url!.replace(origin, '')]);
    expect(call).not.toHaveBeenCalled();
  });

  it('sends a product with its chosen option and its address', async () => {
    const call = connect('StoreFront');
    const product = new Product({ id: 1, name: 'Merlot', product_url_path: '/wine/1' });
    // The option is chosen after the product was made, so the params must reflect its present
    // state and not just the record it came from.
    product.option = { option_id: 'o2' };
    await start().openProduct(product);
    const params = expect.objectContaining({ id: 1, option: { option_id: 'o2' }, url: product.url }) as unknown;
    expect(call).toHaveBeenCalledWith('StoreFront_performAction', { action: 'openProduct', params }, true);
    // The host opens the product, so the page itself must not leave as well.
    expect(visited).toEqual([]);
  });
});
