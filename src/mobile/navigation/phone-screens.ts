import { inject } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { type State, screen } from '../../screens';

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
];
