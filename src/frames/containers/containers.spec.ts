/*
 * Drives the content controller through the action service and checks what reaches the page
 * around, with the remote call mocked on window. openFrame prepares what the controller depends
 * on: the parameters of the current state, the widget's name and the controller itself. The tests
 * cover opening products, a coupon followed by a link, and the storefront address.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { openPage } from '../../core/testing';
import { ActionsService } from '../../kit/actions/widget-actions.service';
import { BaseWidgetController, InitializationParamsService, States, screen } from '../../screens';
import { pageExit } from '../../shared/leave-page';
import type { RemoteFunctions } from '../../shared/window';
import { ContainersWidgetController } from './containers-widget-controller';

const call = vi.fn<RemoteFunctions['call']>();

/** The frame shows content whose products are searched by the given query. */
function openFrame(query_params?: object) {
  const states = TestBed.inject(States);
  // The promise of this screen never settles, so no component is loaded; the tests need only the
  // parameters of the state.
  states.register({
    name: 'widget',
    url: '/:merchant_id?{query_params:json}',
    screen: screen(() => new Promise<never>(() => undefined)),
  });
  states.go('widget', { merchant_id: '4101', query_params });
  // The name becomes the prefix of each call, as in 'Containers_openProduct'.
  TestBed.inject(BaseWidgetController).widgetName = 'Containers';
  // Getting the controller is enough, since its constructor registers the actions that the tests
  // perform.
  TestBed.inject(ContainersWidgetController);
  return TestBed.inject(ActionsService);
}

beforeEach(() => {
  openPage();
  // The mock is shared by the whole file, so calls left from one test would count in the next.
  call.mockReset().mockResolvedValue(undefined);
  window.ostrelWidget = { utils: { remote_function: { call, register: vi.fn() } } };
});

const asked = () => call.mock.calls.map(([name, data]) => [name, data]);

it('tells the page which product and which products, within what its own content is searched by', async () => {
  const actions = openFrame({ views: ['wine'] });
  await actions.performAction('product_page', { id: 7, name: 'Red', option: { option_id: 3 } });
  // For a key that both queries have, the frame's own value wins: views ['all'] becomes ['wine'],
  // while style 'Red' stays. The next request has no query_params and goes on unchanged.
  await actions.performAction('query_products', { title: 'Reds', query_params: { views: ['all'], style: 'Red' } });
  await actions.performAction('openProducts', { title: 'All' });
  expect(asked()).toEqual([
    ['Containers_openProduct', { merchant_id: '4101', product_id: 7, option_id: 3 }],
    ['Containers_openProducts', { title: 'Reds', query_params: { views: ['wine'], style: 'Red' } }],
    ['Containers_openProducts', { title: 'All' }],
  ]);
});

it('says that a coupon was added when the page has taken it, and else that it was not', async () => {
  const actions = openFrame();
  const leave = vi.spyOn(pageExit, 'leave').mockReturnValue(true);
  const chain = {
    actions: [
      { type: 'coupon', params: { coupon_name: 'TEN' } },
      { type: 'url', params: { url: '/deals' } },
    ],
  };
  // Only the next call fails. The controller shows the message and throws the failure again, which
  // ends the chain before its url action, so the page is not left.
  call.mockRejectedValueOnce('No cart');
  await expect(actions.performAction('performNestedActions', chain)).rejects.toBe('No cart');
  await expect.element(page.getByText('No cart')).toBeVisible();
  expect(leave).not.toHaveBeenCalled();
  // Now the coupon is taken and the chain goes on: '/deals' is completed with the frame's own
  // origin, and newWindow is true because the action gives no name.
  await actions.performAction('performNestedActions', chain);
  await expect.element(page.getByText('The coupon TEN was added to this order')).toBeVisible();
  const url = `${location.origin}/deals`;
  expect(leave).toHaveBeenCalledWith(url, { newWindow: true });
  expect(asked()).toContainEqual(['Containers_openUrl', { url }]);
});

// A relative page is completed with its site, an absolute one keeps its own, and a relative one
// without a site gives undefined.
it.each([
  ['/shop', 'https://cook.test', 'https://cook.test/shop'],
  ['https://wines.test/shop', 'https://cook.test', 'https://wines.test/shop'],
  ['/shop', undefined, undefined],
])('finds the storefront page %s of %s', (store_front_url, host_url, address) => {
  openFrame();
  TestBed.inject(InitializationParamsService).setParams({ store_front_url, host_url });
  expect(TestBed.inject(ContainersWidgetController).getStoreUrl()).toBe(address);
});
