import { ApplicationRef, EnvironmentInjector, Injector, createComponent } from '@angular/core';
import { BaseWidgetController, ScreenOutletComponent, States, screen } from '../../screens';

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
      screen: screen(() => import('./locator-map.screen').then((module) => module.LocatorMapScreenComponent)),
    },
  );
  environmentInjector.get(BaseWidgetController).initializeForWidget('StoreLocator');
  // The picker on the page answers under a name of its own, too.
  const picker = Injector.create({ providers: [BaseWidgetController], parent: environmentInjector });
  picker.get(BaseWidgetController).initializeForWidget('StorePicker');

  const hostElement = document.body.appendChild(document.createElement('qz-screens'));
  const outlet = createComponent(ScreenOutletComponent, { environmentInjector, hostElement });
  environmentInjector.get(ApplicationRef).attachView(outlet.hostView);
  states.start();
  return Promise.resolve();
}
