/*
 * Checks how a raw server configuration becomes the window's record, and how readers, computed
 * values and a rendered component follow that record. The tests feed raw data through `read` or
 * the window, then write to the record or to local storage and look at the answers. Record and
 * storage are shared by all readers, and the gateway passes from one reading to the next, so a
 * test counts on those of earlier tests being gone.
 */
import { Component, computed, inject } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { describe, expect, it, vi } from 'vitest';
import { page } from 'vitest/browser';
import { localStore } from '../../shared/storage';
import { show } from '../testing';
import { ConfigManagerService } from './config-manager.service';
import { configReader } from './config-reader';
import type { MerchantConfiguration, RawGlobalConfig } from './global-config';
import { GlobalConfigInitializer } from './global-config-initializer';

/**
 * The first store has a chain, a zone, colours and an explicit `false` for the billing address.
 * The second has none of these, so defaults show when it is served.
 */
const stores: readonly MerchantConfiguration[] = [
  {
    merchant: { id: 1, name: 'Corner Wines', chain: { id: 9 }, timezone: 'America/New_York' },
    colors: { main_color: '#111', alt_color: '' },
    current_payment_gateway_name: 'stripe',
    require_billing_address: false,
  },
  { merchant: { id: 2, name: 'Dock Wines' }, current_payment_gateway_name: 'adyen', assets: { icon_path: 'dock.png' } },
];

/**
 * The given raw fields come after the stores, so a test can replace the stores, even with null.
 * Calling it again within a test builds on the payment settings of the record before.
 */
const read = (raw: RawGlobalConfig) => {
  TestBed.inject(GlobalConfigInitializer).fromRaw({ merchant_configs: stores, ...raw });
  return window.qzGlobalConfig!;
};

describe('the record made from the server configuration', () => {
  // Storage holds the id as text while stores have numbers: '2' still finds store 2. No store has
  // the id 77, so the first is served.
  it('serves the store chosen last while the chain has it, and the first one otherwise', () => {
    localStore.set('qz_currentMerchantId', '2');
    expect(read({})).toMatchObject({ merchantId: 2, siteName: 'Dock Wines', colorScheme: undefined });
    localStore.set('qz_currentMerchantId', '77');
    // The store's `main_color` arrives as `qz_yellow` in the colour scheme, while `colors` keeps
    // the names the server used.
    expect(read({})).toMatchObject({ merchantId: 1, siteName: 'Corner Wines', colorScheme: { qz_yellow: '#111' } });
    expect(window.qzGlobalConfig!.colors).toEqual(stores[0]!.colors);
  });

  it('goes by the clock of the device where a store has told no zone', () => {
    read({ merchant_configs: [{ merchant: { id: 1, timezone: null } }] });
    const noon = new Date(2027, 0, 2, 12);
    // Both sides are formatted on the same machine, so this holds in whatever zone the tests run.
    expect(configReader.timeInMerchantTimezone(noon)).toBe(noon.toLocaleString('en-US'));
  });

  // Store 2 names 'adyen', yet 'stripe' from the first reading stays. The billing address is read
  // afresh: it goes from the first store's `false` to `true`, the default for a store that says
  // nothing.
  it('keeps the gateway of the session when another store is read', () => {
    expect(read({}).paymentsConfig).toEqual({ paymentGateway: 'stripe', requireBillingAddress: false });
    localStore.set('qz_currentMerchantId', '2');
    expect(read({}).paymentsConfig).toEqual({ paymentGateway: 'stripe', requireBillingAddress: true });
  });

  it('offers several carts as the store says, unless this browser refused, however often it is read', () => {
    const offered = { behavior_config: { multiple_carts: true } };
    expect(read(offered).behaviorConfig).toEqual({ multiple_carts: true });
    // Reading the offer also writes it to storage, where the browser's own choice is kept.
    expect(localStore.get('multiple_carts')).toBe('true');

    // Two readings follow, since the first could overwrite the refusal and the second would then
    // offer several carts again.
    localStore.set('multiple_carts', 'false');
    read(offered);
    expect(read(offered).behaviorConfig).toEqual({ multiple_carts: false });
    expect(localStore.get('multiple_carts')).toBe('false');

    // Once the store offers a single cart, the stored choice is removed, so an old refusal does
    // not outlive the offer.
    read({ behavior_config: { multiple_carts: false } });
    expect(localStore.get('multiple_carts')).toBeNull();
  });

  // An address without a scheme gets https and loses its closing slash. One with a scheme stays as
  // it is, and a missing one becomes `/shop` on the page's own origin.
  it.each([
    ['shop.example/', 'https://shop.example'],
    ['https://shop.example/', 'https://shop.example/'],
    ['http://localhost:8080/shop', 'http://localhost:8080/shop'],
    [undefined, `${window.location.origin}/shop`],
  ])('turns the storefront address %s into %s', (given, address) => {
    expect(read({ storefront_widget_url: given }).storeFrontUrl).toBe(address);
  });

  // One switch is sent and two come back: `showProductItemCart` is the default that the server did
  // not mention.
  it('reads display switches under their client names, over their defaults', () => {
    const behavior_config = { product_item_display_config: { show_quantity_control: false } };
    expect(read({ behavior_config }).productItemDisplayConfig).toEqual({
      showQuantityControl: false,
      showProductItemCart: true,
    });
  });

  it('copes with a configuration without stores', () => {
    // The explicit null replaces the two stores that `read` would otherwise supply.
    expect(read({ merchant_configs: null })).toMatchObject({ merchantId: undefined, portfolioMode: false });
    expect(configReader.businessType).toBe('merchant');
    expect(configReader.actualEntityStr).toBeUndefined();
  });
});

describe('whoever shows the configuration', () => {
  @Component({ template: '{{ config.currentMerchant?.name }}, {{ config.currentPaymentGatewayName }}' })
  class StoreNameComponent {
    protected readonly config = inject(ConfigManagerService);
  }

  it('follows a new record, a single field and the payment settings inside it', async () => {
    // Must be set before the component is shown, because creating `ConfigManagerService` reads the
    // raw configuration.
    window.qzRawGlobalConfig = { merchant_configs: stores };
    const { element } = show(StoreNameComponent);
    // Polls, since the new text appears with the next rendering and not at the moment of the
    // write.
    const shows = (text: string) => expect.poll(() => element.textContent).toBe(text);
    await shows('Corner Wines, stripe');

    // Writes one field, so the gateway from the raw configuration has to remain.
    window.qzGlobalConfig!.currentMerchant = { id: 3, name: 'Hill Wines' };
    await shows('Hill Wines, stripe');

    const replacement = { currentMerchant: { id: 4, name: 'Lake Wines' }, paymentsConfig: { paymentGateway: 'adyen' } };
    window.qzGlobalConfig = replacement;
    await shows('Lake Wines, adyen');

    // A write one level deeper is noticed because the live record is made with `paymentsConfig`
    // named as a part to follow.
    window.qzGlobalConfig.paymentsConfig!.paymentGateway = 'braintree';
    await shows('Lake Wines, braintree');
  });

  it('can hand a plain copy to another window', () => {
    const live = read({ web_id: 5 });
    // The live record cannot be cloned as it is, so a copy for another window takes the way
    // through JSON text.
    expect(() => structuredClone(live)).toThrow();
    expect(JSON.parse(JSON.stringify(live))).toMatchObject({ webId: 5, paymentsConfig: { paymentGateway: 'stripe' } });
  });
});

describe('ConfigManagerService', () => {
  it('names the chain as the main store, and the kind of business user as it is stored', () => {
    read({});
    const mainMerchantId = computed(() => configReader.mainMerchantId);
    expect(mainMerchantId()).toBe(9);
    // The second store has no chain, so the getter falls back to `merchantId`. That is still 1,
    // because just `currentMerchant` was replaced.
    window.qzGlobalConfig!.currentMerchant = stores[1]!.merchant;
    expect(mainMerchantId()).toBe(1);

    window.qzGlobalConfig!.currentEntityUserType = 'distributor_user';
    expect(configReader.currentEntityUserType.isDistributorUser).toBe(true);
    // From here storage contradicts the record, and storage wins.
    localStore.set('qz_currentEntityUserType', 'merchant_app_user');
    expect(configReader.currentEntityUserType).toEqual({ isDistributorUser: false, isMerchantUser: true, raw: 'user' });
  });

  it('counts a window of 768 pixels as a tablet, and notices when it grows', async () => {
    const isTablet = computed(() => configReader.isTabletWidth);
    await page.viewport(768, 800);
    await expect.poll(isTablet).toBe(true);
    await page.viewport(769, 800);
    await expect.poll(isTablet).toBe(false);
  });

  it('lets consumers pay by card, and businesses as their supply link says', () => {
    const entity_metadata = { allowed_payment_method_types: ['ach'] };
    // The link allows 'ach', but the page is not in portfolio mode yet, so the answer stays with
    // cards.
    read({ supplyLinkData: { entity_metadata } });
    expect([...configReader.paymentMethodsConfig.allowedPaymentMethodsTypes]).toEqual(['card']);
    window.qzGlobalConfig!.portfolioMode = true;
    expect([...configReader.paymentMethodsConfig.allowedPaymentMethodsTypes]).toEqual(['ach']);
  });

  it('waits for the terms of a supply link, but not for ever', async () => {
    const config = TestBed.inject(ConfigManagerService);
    await expect(config.waitForLinkMetadata()).resolves.toBeUndefined();

    // The fake clock also moves `Date.now()`, which the waiting method uses for its deadline.
    vi.useFakeTimers();
    window.qzGlobalConfig!.portfolioMode = true;
    const arrived = vi.fn();
    void config.waitForLinkMetadata().then(arrived);
    // The checks fall at 0, 1000, 2000 and 3000 ms, so the metadata set at 3500 is noticed at
    // 4000, within the next second advanced.
    await vi.advanceTimersByTimeAsync(3500);
    expect(arrived).not.toHaveBeenCalled();
    window.qzGlobalConfig!.supplyLinkData = { entity_metadata: {} };
    await vi.advanceTimersByTimeAsync(1000);
    expect(arrived).toHaveBeenCalled();

    window.qzGlobalConfig!.supplyLinkData = {};
    // The expectation is attached before time moves on; otherwise the rejection would come while
    // nobody handles it.
    const failed = expect(config.waitForLinkMetadata()).rejects.toThrow('Failed retrieving the link metadata');
    // The check at exactly 10,000 ms already fails, as the deadline itself counts as too late.
    await vi.advanceTimersByTimeAsync(10_000);
    await failed;
  });
});
