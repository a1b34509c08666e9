/*
 * Lists the screens that a customer passes before paying, from the start page to the cart. Some
 * import an Angular component on demand, the others show a custom element with inputs made from
 * parameters or services. The product search and the favorites share one element and differ only
 * in the query: one passes queryParams on, the other asks for a fixed list. The cart leads on to
 * the payment form through CheckoutRoad.
 */
import { inject } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { type Params, screen, elementScreen } from '../../screens';
import type { AppScreen } from './app-screen';
import { CheckoutRoad } from './checkout-road';

/** From the first screen to the cart. */
export const SHOPPING_SCREENS: readonly AppScreen[] = [
  {
    name: 'core',
    url: '/',
    keepsPlace: true,
    screen: screen(() => import('../screens/core.screen').then((module) => module.CoreScreenComponent)),
  },
  {
    name: 'core.views',
    url: '/views',
    params: { title: null, canGoBack: false },
    keepsPlace: true,
    screen: screen(() => import('../screens/home.screen').then((module) => module.HomeScreenComponent)),
  },
  {
    name: 'core.container',
    url: '/container/:title',
    params: { title: null, containerId: null, queryParams: null, canGoBack: true, __refresher: null },
    keepsPlace: true,
    screen: screen(() => import('../screens/container.screen').then((module) => module.ContainerScreenComponent)),
  },
  {
    name: 'core.products',
    url: '/views/products',
    params: { title: null, queryParams: null, canGoBack: true, __refresher: null, sectionText: null },
    keepsPlace: true,
    screen: elementScreen('mobile-app-search-page', ({ queryParams }) => ({
      inputs: { queryParams: () => (queryParams as Params | null) ?? undefined },
    })),
  },
  {
    name: 'core.product',
    url: '/product',
    params: { title: null, product: null, canGoBack: true, __refresher: null },
    keepsPlace: true,
    screen: screen(() => import('../screens/product.screen').then((module) => module.ProductScreenComponent)),
  },
  {
    name: 'favorites',
    url: '/favorites',
    params: { title: 'My Favorites', canGoBack: true },
    cache: false,
    screen: elementScreen('mobile-app-search-page', () => ({
      inputs: { queryParams: () => ({ list_name: 'favorites' }) },
    })),
  },
  {
    name: 'checkout',
    url: '/checkout',
    params: { title: 'Cart', canGoBack: true, __refresher: null },
    role: 'checkout',
    bottomBar: false,
    cache: false,
    screen: elementScreen('cart-page', () => {
      // Both are injected here and not in the callback, which runs on a tap, outside the injection
      // context.
      const [config, road] = [inject(ConfigManagerService), inject(CheckoutRoad)];
      return {
        inputs: {
          // A getter, so that each reading sees the merchant that the configuration has by then.
          merchantId: () => config.merchantId,
          // The element calls the inner function with its cart, which goes on to the payment form.
          checkoutClickCallback: () => (cart) => road.toPaymentForm(cart),
        },
      };
    }),
  },
];
