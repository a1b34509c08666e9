import { type EnvironmentInjector, Injector } from '@angular/core';
import { publishWindowClasses } from '../../kit/window-classes/window-classes';
import { BaseWidgetController, States, openScreens, screen } from '../../screens';
import { storeFonts } from '../../shared/fonts';

const mapScreen = () => import('./locator-map.screen').then((module) => module.LocatorMapScreenComponent);

/** The page that a merchant's site shows in a frame to find a store. Its address says which stores, or which products. */
export function start(environmentInjector: EnvironmentInjector): Promise<void> {
  const states = environmentInjector.get(States);
  states.register(
    {
      name: 'widget',
      url: '/widget',
      screen: screen(() => import('./store-locator.screen').then((module) => module.StoreLocatorScreenComponent)),
    },
    {
      name: 'widget.map',
      url: '/map?{query_params:json}&{merchant_ids:string}',
      // A new query is a new map.
      cache: false,
      screen: screen(mapScreen),
    },
  );
  environmentInjector.get(BaseWidgetController).initializeForWidget('StoreLocator');
  // The picker on the page answers under a name of its own, too.
  const picker = Injector.create({ providers: [BaseWidgetController], parent: environmentInjector });
  picker.get(BaseWidgetController).initializeForWidget('StorePicker');
  publishWindowClasses(environmentInjector);

  storeFonts.handleConfigFonts(window.qzGlobalConfig);
  openScreens(environmentInjector);
  // Its code comes while the page around is still asked what to show. Its opener tries again.
  if (states.chain().length > 1) mapScreen().catch(() => undefined);
  return Promise.resolve();
}
