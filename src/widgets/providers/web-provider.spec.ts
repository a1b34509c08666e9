/*
 * Checks how providers choose side menu buttons and how they obtain a configuration, with and
 * without a web id. The analytics, customer and storage services are replaced by mocks, while the
 * provider code itself runs. The tests share one window and one SDK namespace, so each sets the
 * managers it needs before it asks for a configuration.
 */
import { expect, it, vi } from 'vitest';
import { installPageLayer, sdkNamespace } from '../../sdk';
import { pageProviders } from './page-providers';
import { type PageConfig, WebProvider } from './web-provider';

installPageLayer();

/**
 * The order of the keys matters, since it decides the positions expected below.
 */
const BUTTONS = { cart: false, customerProfile: true, wineClub: true, events: false };

const shown = (Provider: typeof pageProviders.ContainersProvider, clubs: boolean) => {
  const provider = new Provider({});
  // Set directly, so that the choice of buttons is tested without `getConfig` and its requests.
  provider.config = {
    currentMerchant: { id: 1, wine_club: { enabled: clubs } },
    sideMenu: { buttons: Object.entries(BUTTONS).map(([name, show]) => ({ name, show })) },
  };
  return provider.getSideMenuButtons().map(({ name, show, position }) => `${position} ${name}${show ? '' : ' hidden'}`);
};

it('shows the buttons that configuration, store and page agree on, and always has one for the cart', () => {
  const { ContainersProvider, CartPageProvider } = pageProviders;
  // The wine club is wished for, but the merchant's club is off, so it is dropped. The cart is not
  // wished for and stays all the same, marked as hidden.
  expect(shown(ContainersProvider, false)).toEqual(['0 cart hidden', '1 customerProfile']);
  expect(shown(ContainersProvider, true)).toEqual(['0 cart hidden', '1 customerProfile', '2 wineClub']);
  // The page's limit names the cart, which raises its `show` to true, and does not name the wine
  // club, though that is enabled.
  expect(shown(CartPageProvider, true)).toEqual(['0 cart', '1 customerProfile']);
});

it('sells from the store that a page names which has no configuration of the platform', async () => {
  const customerManager = { init: vi.fn() };
  const analyticsManager = { setDimension: vi.fn(), trackEvent: vi.fn() };
  Object.assign(sdkNamespace(), { configManager: {}, stats: { sendEvent: vi.fn() } });
  window.ostrelElements = { analyticsManager, customerManager } as unknown as typeof window.ostrelElements;
  // One after the other: the second provider finds the store 4101 already known and returns before
  // `init`, so 4102 changes nothing.
  for (const merchantId of ['4101', '4102']) await new pageProviders.ContainersProvider({ merchantId }).getConfig();
  expect(window.qzGlobalConfig).toMatchObject({ actualEntity: { id: '4101', type: 'merchant' } });
  expect(customerManager.init).toHaveBeenCalledOnce();
});

it('asks for the configuration once for all providers, and again after a failure', async () => {
  const fromRaw = vi.fn(() => (window.qzGlobalConfig = { merchantId: 4101, webId: 3101 }));
  const tracker = { setDimension: vi.fn() };
  Object.assign(sdkNamespace(), { configManager: { fromRaw }, stats: { sendEvent: vi.fn() } });
  window.ostrelElements = { analyticsManager: tracker } as unknown as typeof window.ostrelElements;
  // The first answer is empty, which `fetchRaw` turns into an error; later ones succeed.
  const fetchWebConfig = vi.fn().mockResolvedValueOnce(undefined).mockResolvedValue({ web_id: 3101 });
  sdkNamespace().utils!.resource_storage = { fetchWebConfig };

  const ask = (config: PageConfig) => {
    // A merchant's own record, on which his script runs the constructor.
    const provider = {} as WebProvider;
    WebProvider.call(provider, { config, widgetName: 'Bar' });
    return provider.getConfig();
  };
  await expect(ask({ web_id: 3101 })).rejects.toThrow('3101');
  // Both spellings of the id are asked for at the same time and must share one pending request.
  // With the failed one before, that makes two fetches.
  const [first, second] = await Promise.all([ask({ web_id: 3101 }), ask({ webId: 3101 })]);
  expect(first).toBe(second);
  expect(fetchWebConfig).toHaveBeenCalledTimes(2);
  // The fetch has already filled in `merchantId`, so `webConfiguration` has no need to read the
  // raw configuration again.
  expect(fromRaw).toHaveBeenCalledTimes(1);
});
