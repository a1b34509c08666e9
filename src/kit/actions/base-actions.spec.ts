/*
 * Exercises the shared actions through WidgetActionsService, the setting for frames. Three
 * operations are replaced by recorders before each test, so a chain can be followed by what
 * reached them. Requests and calls to the page around are recorded as well, which lets the tests
 * check what was sent and also what was not.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, vi } from 'vitest';
import { openPage, recordRequests, refusal, success } from '../../core/testing';
import { WidgetActionsService } from './widget-actions.service';

let performed: unknown[];
let actions: WidgetActionsService;

beforeEach(() => {
  openPage();
  vi.spyOn(console, 'debug').mockReturnValue();
  actions = TestBed.inject(WidgetActionsService);
  performed = [];
  // The recorders answer undefined, so performAction falls back to a copy of the parameters it was
  // given.
  for (const name of ['openURL', 'useCoupon', 'showMessage']) {
    actions.registerAction(name, (params) => void performed.push([name, params]));
  }
});

it('performs aliases, hands what an action left to the next one, and copies what came without an answer', async () => {
  const params = { url: '/shop' };
  const outcome = await actions.performAction('openInSameWindow', params);
  expect(outcome).toEqual(params);
  // The outcome is equal but not the same object, so a later action cannot change the caller's
  // parameters.
  expect(outcome).not.toBe(params);

  const nested = [
    { type: 'no_action', params: { a: 1, b: 2 } },
    { type: 'coupon', params: { b: 3 } },
  ];
  // noAction hands on { a: 1, b: 2 }; the coupon's own b: 3 goes on top, which gives { a: 1, b: 3
  // }.
  expect(await actions.performAction('perform_nested_actions', { actions: nested })).toEqual({ a: 1, b: 3 });
  // The first record is the openURL from above.
  expect(performed.slice(1)).toEqual([['useCoupon', { a: 1, b: 3 }]]);

  const log = vi.spyOn(console, 'error').mockReturnValue();
  // Aliases are case-sensitive: 'coupon' is known and 'Coupon' is not. An unknown action is logged
  // but still hands on its parameters, so it does not break a chain.
  expect(await actions.performAction('Coupon', { a: 1 })).toEqual({ a: 1 });
  expect(log).toHaveBeenCalledWith('Received unknown action Coupon, with params {"a":1}');
  expect(await actions.performAction('performNestedActions')).toEqual({});
});

it('leaves to the widget around the frame what the frame does not do itself', async () => {
  const call = vi.fn(() => Promise.resolve());
  window.ostrelWidget = { utils: { remote_function: { call, register: vi.fn() } } };
  actions.initializeForWidget('Containers');
  // The page answers undefined, so the parameters come back as the outcome.
  expect(await actions.performAction('product_page', { id: 7 })).toEqual({ id: 7 });
  // A widget name given with the action takes precedence over the one that was initialized.
  await actions.performAction('openEvent', {}, 'StoreLocator');
  expect(call.mock.calls.map(([name, data]: unknown[]) => [name, data])).toEqual([
    ['Containers_performAction', { action: 'openProduct', params: { id: 7 } }],
    ['StoreLocator_performAction', { action: 'openEvent', params: {} }],
  ]);
});

const FORM = `
  <input id="mail" value="ana@wines.test">
  <input id="password" type="password" value="secret">
  <input id="shown" autocomplete="section-a current-password" value="secret">
  <input id="card" autocomplete="billing cc-number" value="4111">`;

it('posts fixed values and fields of the page, but nothing secret, and fills the next action from the answer', async () => {
  document.body.insertAdjacentHTML('beforeend', `<form>${FORM}</form>`);
  const requests = recordRequests(() => success({ coupon: 'HELLO', person: { name: 'Ana' }, none: null }));
  // Beside the fields of the form, '#absent' matches no element and '!' is not a valid selector;
  // neither may stop the post.
  const selectors = ['#mail', '#password', '#shown', '#card', '#absent', '!'];
  const outcome = await actions.performAction('post_to_url', {
    endpoint_url: '/merchants/412/tastings.json',
    post_data: {
      list: { type: 'constant', value: 7 },
      odd: { type: 'script', value: 'alert(1)' },
      ...Object.fromEntries(selectors.map((value) => [value, { type: 'selector', value }])),
    },
    transform_success: {
      coupon_name: '{{response_data.coupon}}',
      message: 'Thank you, {{ response_data.person.name }}{{response_data.none}}{{response_data.person.constructor}}!',
      days: 3,
    },
  });
  expect(requests).toMatchObject([{ method: 'POST', path: 'merchants/412/tastings.json' }]);
  expect(requests[0]!.body).toMatchObject({ list: 7, '#mail': 'ana@wines.test' });
  // The key is wrapped in an array so that it is taken as one property name and not parsed as a
  // path.
  for (const key of ['odd', ...selectors.slice(1)]) expect(requests[0]!.body).not.toHaveProperty([key]);
  // A null and an inherited property such as constructor both fill in as empty text, so the
  // message ends right after the name. The number 3 passes through unchanged.
  expect(outcome).toMatchObject({ coupon_name: 'HELLO', message: 'Thank you, Ana!', days: 3 });
  // The document outlives the test, so the form is taken out again.
  document.querySelector('form')!.remove();
});

const BROKEN = 'Something bad happened, please try again.';

// The last column is the number of requests expected: a refusal comes from the server after one
// request, while the other addresses are turned down before any is sent.
it.each([
  ['a refusal', 'merchants/412/tastings.json', 'The list is full', 1],
  ['another site', 'https://evil.test/api/v1/x.json', BROKEN, 0],
  ['another host', '//evil.test/x.json', BROKEN, 0],
  ['a way out of the calls', 'merchants/..%2f../users/customer.json', BROKEN, 0],
])('says why a post failed and ends the chain: %s', async (_, endpoint_url, message, sent) => {
  vi.spyOn(console, 'error').mockReturnValue();
  const requests = recordRequests(() => refusal('The list is full'));
  const chain = actions.performActions([
    { type: 'postToURL', params: { endpoint_url } },
    { type: 'useCoupon', params: {} },
  ]);
  await expect(chain).rejects.toBe(`Failed posting the request: ${message}`);
  // The message is shown, and useCoupon is absent because the failed post ended the chain.
  expect(performed).toEqual([['showMessage', { type: 'error', message }]]);
  expect(requests).toHaveLength(sent);
});
