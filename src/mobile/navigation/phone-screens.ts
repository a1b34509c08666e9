import { inject } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { type State, screen } from '../../screens';
import { leavePage } from '../../shared/leave-page';
import { nativeBridge } from '../../shared/native-bridge';
import { settings } from '../../shared/settings';

/** Every screen of the phone app, under the name by which menus, actions and push messages open it. */
export const PHONE_SCREENS: readonly State[] = [
  {
    name: 'core',
    url: '/',
    screen: screen(() => import('../screens/core.screen').then((module) => module.CoreScreenComponent)),
  },
  {
    name: 'core.views',
    url: '/views',
    params: { title: null, canGoBack: false },
    screen: screen(() => import('../screens/home.screen').then((module) => module.HomeScreenComponent)),
  },
  {
    name: 'core.product',
    url: '/product',
    params: { title: 'Product', product: null, canGoBack: true },
    screen: screen(() => import('../screens/product.screen').then((module) => module.ProductScreenComponent)),
  },
  {
    name: 'checkout',
    url: '/checkout',
    params: { title: 'Cart', canGoBack: true },
    cache: false,
    screen: screen(
      () => import('../../checkout').then((module) => module.CartPageComponent),
      () => {
        const config = inject(ConfigManagerService);
        return { inputs: { merchantId: () => config.merchantId } };
      },
    ),
  },
  {
    name: 'fulfillmentPolicy',
    url: '/fulfillment-policy',
    params: { title: 'Fulfillment Policy', canGoBack: true },
    screen: screen(() => import('../screens/information').then((module) => module.FulfillmentPolicyComponent)),
  },
  {
    name: 'about',
    url: '/about',
    params: { title: 'About', canGoBack: true, requestedPolicy: null },
    // An opened policy has no way back to the list of them.
    cache: false,
    screen: screen(
      () => import('../screens/information').then((module) => module.AboutPageComponent),
      ({ requestedPolicy }) => ({
        inputs: {
          deviceInfo: () => nativeBridge()?.device ?? {},
          appVersion: () => settings.appVersion,
          openURLCallback:
            () =>
            ({ url }) =>
              void leavePage(url, { newWindow: '_system' }),
          requestedPolicy: () => requestedPolicy as string | null,
        },
      }),
    ),
  },
];
