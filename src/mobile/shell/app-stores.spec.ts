/*
 * Plays the app's store handling against faked server answers, from reading the configuration to
 * switching between stores. The services come from TestBed and hand over their results through
 * shared state: the global record `window.qzGlobalConfig`, the side menu and the signals of the
 * store and its shelves. The checks therefore look at those after each step and not only at what a
 * call returns. Several tests hold answers back or let requests fail, because the order in which
 * records arrive must not decide which store is shown.
 */
import { TestBed } from '@angular/core/testing';
import { expect, it, vi } from 'vitest';
import { recordRequests, refusal, success } from '../../core/testing';
import { ElementColorScheme } from '../../core/style/element-color-scheme';
import { SideMenuService } from '../navigation/menus';
import { AppConfigService } from './app-config.service';
import { InitAppService } from './init-app.service';
import { MerchantsService } from './merchants.service';

/**
 * `more` goes into the merchant and not beside it. The two ids differ in their prefix, so that a
 * test can tell which of them ends up as `appId`: for store 2 it is `ping-2`, not `app-2`.
 */
const store = (id: number, more: object = {}) => ({
  merchant: { id, name: `Store ${id}`, ...more },
  app_id: `app-${id}`,
  ping_stat_id: `ping-${id}`,
  colors: { alt_color: id === 1 ? '#111111' : '#222222' },
});
const CONFIGURATION = {
  app_configs: [store(1), store(2, { current_payment_gateway_name: 'adyen' })],
  colors: { alt_color: '#111111' },
  opt_for_ce_login: true,
  behavior_config: { search: false, filter: 'no', product_page_display_config: { show_rating: false } },
};

/** Answers come when the test says so, in whatever order. */
function heldServer() {
  // Keyed by path alone, so a second request for the same path would replace the first one's
  // resolver and leave that promise pending for good.
  const waiting = new Map<string, (answer: ReturnType<typeof success>) => void>();
  const requests = recordRequests(({ path }) => new Promise((answer) => waiting.set(path, answer)));
  // A path can be answered only after it has been asked for; before that the map has no resolver
  // and the call throws.
  return { requests, answer: (path: string, data: unknown) => waiting.get(path)!(success(data)) };
}

it('reads its configuration, and goes only to stores that it has', async () => {
  recordRequests(() => success(CONFIGURATION));
  const config = TestBed.inject(AppConfigService);
  expect(await config.initConfig()).toBe(true);

  expect(config.appInformation()).toMatchObject({ storeId: 1, storeIds: [1, 2], optForCeLogin: true });
  expect(config.getParam('optForCeCheckout')).toBeUndefined();
  const flags = (['search', 'filter', 'cart', 'product_item_display_config'] as const).map((key) =>
    config.getConfigParam(key),
  );
  // `search` is false in the configuration and stays so. The text 'no' of `filter` does not count
  // as false, and `cart`, which is not set, is on as well. A missing `product_item_display_config`
  // stays undefined instead of becoming true.
  expect(flags).toEqual([false, true, true, undefined]);
  // Store 1 names no payment gateway, which is why 'braintree' is expected here; after the switch
  // to store 2 it is 'adyen'.
  expect(window.qzGlobalConfig).toMatchObject({
    actualEntity: { id: 1, type: 'merchant' },
    isMobileApp: true,
    paymentsConfig: { paymentGateway: 'braintree' },
    productPageDisplayConfig: { showRating: false },
    productItemDisplayConfig: { showQuantityControl: true, showProductItemCart: true },
  });

  // A copy, so that the comparison still holds the old values if the information is changed in
  // place.
  const before = { ...config.appInformation() };
  // Every plain object inherits a property of this name, so a lookup by key could find something
  // that is no store. It has to give nothing and leave the information as it was.
  expect(config.switchMerchant('constructor')).toBeUndefined();
  expect({ ...config.appInformation() }).toEqual(before);
  expect(config.switchMerchant(2)).toBeDefined();
  expect(config.appInformation()).toMatchObject({ storeId: 2, appId: 'ping-2', packageName: before.packageName });
  expect(window.qzGlobalConfig).toMatchObject({
    colorScheme: { qz_main_alt: '#222222' },
    paymentsConfig: { paymentGateway: 'adyen' },
  });
});

it('runs no script of a host that the build does not know, and says when there is no configuration', async () => {
  const append = vi.spyOn(document.head, 'append');
  const scripts = ['https://elsewhere.example/a.js', 'javascript:alert(1)', 'http://x'];
  recordRequests(() => success({ ...CONFIGURATION, external_scripts: scripts }));
  await TestBed.inject(AppConfigService).initConfig();
  // Each call holds its own list of arguments; flattening them gives all the nodes that were
  // appended.
  const added = append.mock.calls.flat().filter((node) => node instanceof HTMLScriptElement);
  expect(added).toEqual([]);

  // The same service instance asks again, so an earlier success must not hide that this answer is
  // a refusal.
  recordRequests(() => refusal('No such app'));
  expect(await TestBed.inject(AppConfigService).initConfig()).toBe(false);
});

it('shows the store that was chosen last, whichever record arrives last', async () => {
  const { requests, answer } = heldServer();
  const [app, merchants] = [TestBed.inject(InitAppService), TestBed.inject(MerchantsService)];
  app.expect(1);
  const first = app.open(1);
  const second = app.open(2);
  // `expect(1)` asks for the record and the shelves of store 1, `open(1)` takes over both, and
  // `open(2)` adds two more: four in all. The answers below need these requests to be there.
  await vi.waitFor(() => expect(requests).toHaveLength(4));
  answer('merchants/2.json', store(2));
  expect(await second).toMatchObject({ name: 'Store 2' });
  // Store 1 was choice 1 and the count stands at 2 by now, so its late record is dropped and
  // `first` gives undefined.
  answer('merchants/1.json', store(1));
  expect(await first).toBeUndefined();
  answer('merchants/2/app_categories.json', { name: 'shelf of 2' });
  answer('merchants/1/app_categories.json', { name: 'shelf of 1' });

  await vi.waitFor(() => expect(app.rootContainer.value()).toEqual({ name: 'shelf of 2' }));
  expect(merchants.merchantData().name).toBe('Store 2');
  // The entity is fixed by the first record that is taken over. That is store 2 here, as the call
  // for store 1 ended before it got that far.
  expect(window.qzGlobalConfig).toMatchObject({ merchantId: 2, actualEntity: { id: 2, type: 'merchant' } });
  // What has been asked for ahead is not asked for again.
  expect(requests.filter(({ path }) => path.startsWith('merchants/1'))).toHaveLength(2);
});

it('offers in the menu what the store has, and asks again for a store that did not come', async () => {
  const menu = TestBed.inject(SideMenuService);
  const merchants = TestBed.inject(MerchantsService);
  let isDown = true;
  recordRequests(({ path }) => {
    if (path.startsWith('app_data')) return success(CONFIGURATION);
    if (isDown) throw new Error('no line');
    const club = { is_live: true, enabled: true, name: 'Cork Club' };
    return success(store(1, { pickup: true, referral_program: { enabled: true, amount: 10 }, wine_club: club }));
  });
  await TestBed.inject(AppConfigService).initConfig();
  // The failed promise is removed from the map of known stores; if it stayed, the second call
  // would get the same rejection without a new request.
  await expect(merchants.initStoreMerchant(1)).rejects.toBeDefined();
  isDown = false;
  const opened = await merchants.initStoreMerchant(1);
  // The answer says only `pickup`; loading the record copies it to `pick_up`.
  expect(merchants.getOfferTypesFromMerchant(opened!)).toEqual(['pick_up']);
  const { share, wineClub } = menu.getAllSideMenus();
  expect([share, wineClub]).toMatchObject([
    { title: 'Get $10', show: true },
    { title: 'Cork Club', show: true },
  ]);
});

it('keeps nothing that one store promises when the customer goes to the next', async () => {
  const club = { is_live: true, enabled: true, name: 'Cork Club' };
  // Store 2 has a percentage but no amount, and a club that is live but not enabled, so neither
  // gives the menu a title and the standard ones have to return.
  const stores = [
    store(1, { referral_program: { enabled: true, amount: 10 }, wine_club: club }),
    store(2, { referral_program: { enabled: true, percentage: 5 }, wine_club: { is_live: true } }),
  ];
  // The app's own message equals that of store 1, so the null expected for store 2 shows that a
  // store's null is kept. With colours it is the other way round: null there gives way to the
  // app's '#333333'.
  const config = {
    ...CONFIGURATION,
    colors: { alt_color: '#333333' },
    signup_message: 'Get $10',
    app_configs: [
      { ...stores[0], signup_message: 'Get $10', colors: { alt_color: '#111111', main_color: '#123456' } },
      { ...stores[1], signup_message: null, colors: null },
    ],
  };
  // The first digit in the path picks the store: 'merchants/2.json' gives 2, and so index 1.
  recordRequests(({ path }) => success(path.startsWith('app_data') ? config : stores[Number(/\d/.exec(path)) - 1]));
  const [app, merchants] = [TestBed.inject(AppConfigService), TestBed.inject(MerchantsService)];
  const menu = () =>
    ['share', 'wineClub'].map((name) => TestBed.inject(SideMenuService).getAllSideMenus()[name]?.title);
  await app.initConfig();
  app.switchMerchant(1);
  await merchants.initStoreMerchant(1);
  expect([menu(), app.getParam('signupMessage')]).toEqual([['Get $10', 'Cork Club'], 'Get $10']);

  app.switchMerchant(2);
  const opening = merchants.initStoreMerchant(2);
  // The menu is reset before the first wait in `initStoreMerchant`, so this holds although
  // `opening` has not been awaited.
  expect(menu(), 'also while the next one is on its way').toEqual(['Invite Friends', 'Wine Club']);
  await opening;
  expect([menu(), app.getParam('signupMessage')]).toEqual([['Invite Friends', 'Wine Club'], null]);
  // An exact comparison, which would also fail if a colour made from store 1's `main_color` were
  // left in the scheme.
  expect(window.qzGlobalConfig?.colorScheme).toEqual({ qz_main_alt: '#333333' });
  expect(ElementColorScheme.getColor('qz_yellow')).toBe(ElementColorScheme.getDefaultColors()['qz_yellow']!.value);
});

it('shows the former store again when the one of another business can not be opened', async () => {
  recordRequests(({ path }) => {
    if (path.startsWith('merchants/9')) return refusal('No such store.');
    return success(path.endsWith('app_categories.json') ? { name: 'shelf of 1' } : store(1));
  });
  const [app, merchants] = [TestBed.inject(InitAppService), TestBed.inject(MerchantsService)];
  await app.open(1);
  await expect(app.initMerchant(9)).rejects.toBeDefined();
  // The return to store 1 runs in the background after the failure has been passed on, so the
  // shelves have to be waited for. Its record is known already, but its shelves are requested
  // anew.
  await vi.waitFor(() => expect(app.rootContainer.value()).toEqual({ name: 'shelf of 1' }));
  expect(merchants.merchantData().name).toBe('Store 1');
});
