/*
 * Checks which requests the named calls of `VornNetService` put on the wire: method, path and
 * parameters. Each test opens a page for store 7 with distributor 30 as the entity, lets
 * `recordRequests` collect what is sent, makes its calls and compares. Calls whose code loads
 * lazily send later, so tests wait with `sent` before they look at the list. The last two tests
 * follow page addresses into the parameters and refusals back to the caller.
 */
import { TestBed } from '@angular/core/testing';
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { openPage, recordRequests, refusal, type SentRequest } from '../testing';
import { VornNetService } from './vorn-net.service';

let net: VornNetService;

/** Some calls load their code first. */
const sent = (requests: readonly SentRequest[], count = 1) => vi.waitFor(() => expect(requests).toHaveLength(count));

// The page has to be set up before the service is injected, because building it also builds
// `RequestRoad` and its configuration. The ids 7 and 30 come back in the expected paths below, as
// in `merchants/7` and `7_merchant`.
beforeEach(() => {
  openPage({ merchantId: 7, actualEntity: { id: 30, type: 'distributor' } });
  net = TestBed.inject(VornNetService);
});

// Columns: name, portfolio mode, stored user type, and the requests for signing out and for
// listing payment methods. Only `distributor_user` picks the distributor's calls; another type in
// portfolio mode gets the merchant's, and outside that mode the type isn't looked at.
it.each([
  ['consumer', false, '', ['POST users/customer/logout.json', 'GET payments/customers/payment_methods.json']],
  ['merchant', true, 'merchant_app_user', ['POST users/sign_out.json', 'GET payments/merchants/payment_methods.json']],
  [
    'distributor',
    true,
    'distributor_user',
    ['DELETE distributor_users/sign_out.json', 'GET payments/distributors/payment_methods.json'],
  ],
])('speaks to the server as a %s user', async (_, portfolioMode, userType, expected) => {
  const requests = recordRequests();
  // This can follow the injection because `Customer` and `PaymentMethods` are getters that choose
  // their calls anew at each access.
  window.qzGlobalConfig!.portfolioMode = portfolioMode;
  localStorage.setItem('qz_currentEntityUserType', userType);
  net.Customer.signOut();
  // Signing out must have been sent before the list is asked for, or the order of the two would be
  // open. The list itself needs no wait: its calls are imported statically, and a GET skips
  // `beforeChange`.
  await sent(requests);
  net.PaymentMethods.list('7_merchant');
  expect(requests.map(({ method, path }) => `${method} ${path}`)).toEqual(expected);
});

const entity = { id: 30, type: 'distributor' };
type Call = (service: VornNetService) => unknown;

// Columns: name, call, expected method and path, and the parameters that must be among those sent.
// `undefined` means that the key must be missing from the query. Values of GET and DELETE are
// text, as they are read back from the query, while a POST body keeps its numbers and nulls. The
// calls are functions because `net` is still unset when this table is built.
it.each<[string, Call, string, Record<string, unknown>]>([
  [
    'an account is deleted at the page’s store',
    () => net.CustomerUser.deleteAccount(),
    'DELETE users/customer/merchant/7.json',
    { id: '7' },
  ],
  [
    'a distributor’s marketplace shows its own customers',
    () => net.MerchantUser.getAssociatedMerchants(5, { limit: 3 }),
    'GET users/5/merchants.json',
    { limit: '3', 'marketplace_owner[node_id]': '30', 'marketplace_owner[node_type]': 'distributor' },
  ],
  [
    'a store keeps its own means of payment',
    () => net.makePaymentMethodsAPI('merchants').store({ merchant_id: 4, payment_receiver: '7_merchant' }),
    'POST merchants/4/payments/payment_methods.json',
    { merchant_id: 4, payment_receiver: '7_merchant' },
  ],
  [
    'one store is searched',
    () => net.getSearchPreview('7', 'gin'),
    'GET products/search_preview.json',
    { merchant_id: '7', merchant_ids: undefined, text: 'gin' },
  ],
  [
    'several stores are searched',
    () => net.getSearchPreview('7,8', 'gin'),
    'GET products/search_preview.json',
    { merchant_id: undefined, 'merchant_ids[]': '8' },
  ],
  [
    'a caller’s store wins in a search',
    () => net.productsSearch({ merchant_id: 9 }),
    'GET products/search.json',
    { merchant_id: '9', new_style: 'true' },
  ],
  [
    'given stores win over the criteria',
    () => net.products.merchantsSearch([9], { merchant_ids: [1, 2], skip: 0 }),
    'GET products/search.json',
    { 'merchant_ids[]': '9', skip: '0' },
  ],
  [
    'a blog post is found by its slug',
    () => net.getPageOrBlogPost({ merchantId: 7, pageId: 'use_slug', pageSlug: 'winter', isBlogPost: true }),
    'POST merchants/7/blog_posts_by_slug.json',
    { page_slug: 'winter' },
  ],
  [
    'a product leaves a list',
    () => net.updateProductListItem('distributor', 30, { id: 'p1' }, false, 'favorites'),
    'POST distributors/30/product_list/remove_product',
    { list_name: 'favorites', product_id: 'p1' },
  ],
  [
    'an answer to an invitation is sent as text',
    () => net.attendToEvent(entity, 3, false),
    'POST distributors/30/events/3/customer_attendance.json',
    { attendance_status: 'false' },
  ],
  [
    'a guest without a phone',
    () => net.getGuestCustomerSession({ emailAddress: 'a@b.test' }),
    'POST transactions/guest_customer_session.json',
    { payment_receiver: '30_distributor', guest_customer: { email_address: 'a@b.test', phone_number: '' } },
  ],
  [
    'a store is paid directly',
    () => net.payments.placeOrder(7, 'card', []),
    'POST payments/customers/orders',
    { payment_receiver: '7_merchant', customer: {} },
  ],
  [
    'a club’s price before the customer is known',
    () => net.getWineClubTotal(7, 'c1', 'delivery'),
    'POST wine_clubs/7/c1/get_total.json',
    {
      customer: { address_id: null, payment_token: null, phone_number: null },
      order: { offer_type: 'delivery' },
      plan_products: [],
    },
  ],
  [
    'the first invoices',
    () => net.invoices.fetchInvoices(entity),
    'GET distributors/30/payments/invoices/sent.json',
    { skip: '0', limit: '10', new_format: 'true' },
  ],
])('%s', async (_, call, expected, parameters) => {
  const requests = recordRequests();
  call(net);
  await sent(requests);
  const [{ method, path, body, query }] = requests as [(typeof requests)[0]];
  expect(`${method} ${path}`).toBe(expected);
  // Further keys such as `api_key` may be there too. A repeated query key keeps its last value in
  // `Object.fromEntries`, so a search in stores `7,8` shows `8` under `merchant_ids[]`. Keys
  // expected to be missing are left out here, since `toMatchObject` would demand that they exist.
  expect(body ?? Object.fromEntries(query)).toMatchObject(
    Object.fromEntries(Object.entries(parameters).filter(([, value]) => value !== undefined)),
  );
  // For example, a search in stores `7,8` must not send `merchant_id` as well.
  for (const [key, value] of Object.entries(parameters)) {
    if (value === undefined) expect(query.map(([name]) => name)).not.toContain(key);
  }
});

it('tells where a visitor signs in, and reports no page address with a secret in it', async () => {
  const { href } = window.location;
  // The tests of this file share one window, so the address is put back even when an expectation
  // fails.
  onTestFinished(() => window.history.replaceState(null, '', href));
  const requests = recordRequests();

  window.history.replaceState(null, '', '/login');
  net.CustomerUser.signIn('a@b.test', 'secret', 7);
  // The address may change only after the sign-in has gone out, because a call that is still
  // loading could read the later one.
  await sent(requests);
  window.history.replaceState(null, '', '/order-confirmation?order-id=5&guest-customer-token=abc');
  net.sendEventStat('cart', 'opened');

  // The path `login` is reported as `profile`, while `origin_url` keeps the real address.
  expect(requests[0]!.body).toMatchObject({ campaign: 'profile', origin_url: `${window.location.origin}/login` });
  // `order-id` stays in the reported address and `guest-customer-token` is dropped.
  expect(requests[1]!.body!['url_origin']).toBe(`${window.location.origin}/order-confirmation?order-id=5`);
});

it('gives a checkout the whole refusal, and refuses to store a method that pays nobody', async () => {
  recordRequests(() => refusal('Sold out', 12, { left: 1 }));
  // `next` resolves too, so an unexpected success fails the comparison below at once instead of
  // leaving the promise pending until the test times out.
  const failure = await new Promise((resolve) =>
    net.transactions.getTotal({}, {}).subscribe({ error: resolve, next: resolve }),
  );
  expect(failure).toEqual({ result: 12, description: 'Sold out', data: { left: 1 } });
  // The error is thrown by the call itself and not through the outcome, so nobody has to subscribe
  // to see it.
  expect(() => net.PaymentMethods.store({})).toThrow('payment method params must contain a payment_receiver');
});
