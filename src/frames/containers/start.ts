import { ApplicationRef, EnvironmentInjector, createComponent } from '@angular/core';
import { ScreenOutletComponent, States, screen } from '../../screens';
import { callRemote, registerRemote } from '../../shared/remote-functions';

/** The page that a merchant's site shows in a frame: one container of the store, which the address names. */
export async function start(environmentInjector: EnvironmentInjector): Promise<void> {
  const states = environmentInjector.get(States);
  states.register({
    name: 'widget',
    url: '/widget/:merchant_id/containers/:container_id?{query_params:json}',
    cache: false,
    screen: screen(() => import('./container.screen').then((module) => module.ContainerScreenComponent)),
  });
  const hostElement = document.body.appendChild(document.createElement('qz-screens'));
  const outlet = createComponent(ScreenOutletComponent, { environmentInjector, hostElement });
  environmentInjector.get(ApplicationRef).attachView(outlet.hostView);
  states.start();

  registerRemote('Containers_setInitializationParams', (wishes: { readonly enable_dynamic_height?: boolean }) => {
    document.body.classList.toggle('dynamic-height', wishes.enable_dynamic_height === true);
  });
  void callRemote('Containers_innerReady');
}
