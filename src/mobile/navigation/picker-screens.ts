/*
 * Lists the screens for choosing a store as rows of the app's table, each loading its component on
 * demand, along with the test by which others recognise them. NavigationGuard relies on that test:
 * whoever comes from elsewhere is sent to multistore.main first, and only from inside do the
 * further steps open.
 */
import { screen } from '../../screens';
import type { AppScreen } from './app-screen';

/** The screens on which the shopper of an app with several stores picks his own. */
export const PICKER_SCREENS: readonly AppScreen[] = [
  {
    name: 'multistore',
    url: '/multistore',
    // Each entry begins afresh.
    cache: false,
    screen: screen(() =>
      import('../screens/multi-store/picker-frame.screen').then((module) => module.PickerFrameScreenComponent),
    ),
  },
  {
    name: 'multistore.main',
    url: '/main',
    screen: screen(() =>
      import('../screens/multi-store/picker-actions.screen').then((module) => module.PickerActionsScreenComponent),
    ),
  },
  {
    name: 'multistore.location',
    url: '/location',
    cache: false,
    screen: screen(() =>
      import('../screens/multi-store/picker-location.screen').then((module) => module.PickerLocationScreenComponent),
    ),
  },
  {
    name: 'multistore.offerType',
    url: '/offerType',
    screen: screen(() =>
      import('../screens/multi-store/picker-offer-type.screen').then((module) => module.PickerOfferTypeScreenComponent),
    ),
  },
  {
    name: 'multistore.merchantList',
    url: '/list',
    params: { canGoBack: true },
    cache: false,
    screen: screen(() =>
      import('../screens/multi-store/picker-stores.screen').then((module) => module.PickerStoresScreenComponent),
    ),
  },
  {
    name: 'multistore.productSearch',
    url: '/productSearch',
    params: { __refresher: null },
    screen: screen(() =>
      import('../screens/multi-store/picker-product-search.screen').then(
        (module) => module.PickerProductSearchScreenComponent,
      ),
    ),
  },
];

/**
 * Goes by the name alone: 'multistore' and 'multistore.location' pass, 'multistores' and an empty
 * name do not. A new picker screen needs this prefix, or the guard treats it as an ordinary screen
 * and refuses it while no store is chosen.
 */
export const isPickerScreen = (name: string): boolean => /^multistore\b/.test(name);
