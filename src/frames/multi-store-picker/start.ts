/*
 * Registers the picker's screens, takes up the fonts of the page's configuration and then opens
 * the screens. Each child screen turns the parameters of its address into inputs, and its outputs
 * into calls to the page around. Before that it settles the widget name under which those calls go
 * out.
 */
import { type EnvironmentInjector, inject } from '@angular/core';
import { BaseWidgetController, type Params, type State, States, openScreens, screen } from '../../screens';
import type { FrameEnd, StorePickerFrame } from '../../shared/frame-calls';
import { storeFonts } from '../../shared/fonts';
import { plainData } from '../../shared/plain-data';

/** The frame shows one of the two, under whose name it speaks with the page around. */
function widgetNamed(name: string): FrameEnd<StorePickerFrame> {
  // A name that is already set means that the page has been told, so going from the list to the
  // map does not announce readiness again. For a new name the widget is initialized first, so that
  // readiness is announced under that name.
  const widget = inject(BaseWidgetController);
  if (widget.widgetName === name) return widget;
  widget.initializeForWidget(name);
  widget.notifyReady();
  return widget;
}

/**
 * A missing parameter reads as '', and blanks around a value are dropped.
 */
const textOf = (params: Params, name: string): string => ((params[name] as string | undefined) ?? '').trim();

const SCREENS: readonly State[] = [
  {
    name: 'widget',
    url: '/widget',
    screen: screen(() => import('./picker-frame.screen').then((module) => module.PickerFrameScreenComponent)),
  },
  {
    name: 'widget.list',
    url: '/list/:web_config_id?{show_initial_selection:string}&{store_logo:string}&{store_tag_line:string}',
    screen: screen(
      () => import('./list-stores.component').then((module) => module.MultiStorePickerListStoresComponent),
      (params) => {
        const widget = widgetNamed('MultiStorePickerListStores');
        return {
          inputs: {
            webConfigId: () => textOf(params, 'web_config_id'),
            // The text is compared in lower case, so 'True' counts as true, while '1' or an absent
            // parameter counts as false.
            showInitialSelection: () => textOf(params, 'show_initial_selection').toLowerCase() === 'true',
            storeLogo: () => textOf(params, 'store_logo'),
            storeTagLine: () => textOf(params, 'store_tag_line'),
          },
          outputs: {
            onCurrentMerchantChanged: (choice) => void widget.makeCall('setCurrentStore', plainData(choice)),
            onMerchantsLoaded: (merchants) => void widget.makeCall('loadedStores', plainData(merchants)),
          },
        };
      },
    ),
  },
  {
    name: 'widget.map',
    url: '/map?{merchant_ids:string}&{offer_type:string}&{address:string}&{current:string}',
    cache: false,
    screen: screen(
      () => import('./map.screen').then((module) => module.MultiStorePickerComponent),
      (params) => {
        // The map speaks under the list's name, so the page gets setCurrentStore from either
        // screen in the same way.
        const widget = widgetNamed('MultiStorePickerListStores');
        // Empty parts are dropped: '12,,15' gives ['12', '15'], and an absent parameter gives []
        // rather than ['']. The split is done once, outside the input, so each read gets the same
        // array.
        const ids = textOf(params, 'merchant_ids').split(',').filter(Boolean);
        return {
          inputs: {
            merchantsIds: () => ids,
            // An empty text becomes undefined here and in the next two inputs, so the map can tell
            // that nothing was given.
            offerType: () => textOf(params, 'offer_type') || undefined,
            userAddress: () => textOf(params, 'address') || undefined,
            currentMerchantId: () => textOf(params, 'current') || undefined,
            // The outer function supplies the input, the inner one is its value: a callback that
            // sends the id alone, not the whole store as the list does.
            onSelect: () => (id) => void widget.makeCall('setCurrentStore', { merchant: { id } }),
          },
        };
      },
    ),
  },
  {
    name: 'widget.current',
    url: '/current/:merchant_id',
    screen: screen(
      () => import('./current-store.component').then((module) => module.MultiStorePickerCurrentStoreComponent),
      (params) => {
        const widget = widgetNamed('MultiStorePickerCurrentStore');
        return {
          inputs: { merchantId: () => textOf(params, 'merchant_id') },
          outputs: { onChangeStore: () => void widget.makeCall('changeStore') },
        };
      },
    ),
  },
];

/** The page that a merchant's site shows in frames: the stores of a chain, and the one from which the shopper buys. */
export function start(environmentInjector: EnvironmentInjector): Promise<void> {
  // The states are registered before openScreens, which has to find them.
  environmentInjector.get(States).register(...SCREENS);
  storeFonts.handleConfigFonts(window.qzGlobalConfig);
  openScreens(environmentInjector);
  return Promise.resolve();
}
