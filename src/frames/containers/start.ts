import { ApplicationRef, EnvironmentInjector, createComponent } from '@angular/core';
import { ActionsService, WidgetActionsService } from '../../kit/actions/widget-actions.service';
import {
  BaseWidgetController,
  InitializationParamsService,
  ScreenOutletComponent,
  States,
  screen,
} from '../../screens';
import { isMainWindow } from '../../shared/page-elements';

interface ActionRecord {
  readonly action: string;
  readonly params?: object;
}

/** The page that a merchant's site shows in a frame: one container of the store, which the address names. */
export async function start(environmentInjector: EnvironmentInjector): Promise<void> {
  const states = environmentInjector.get(States);
  states.register({
    name: 'widget',
    url: '/widget/:merchant_id/containers/:container_id?{query_params:json}',
    cache: false,
    screen: screen(() => import('./container.screen').then((module) => module.ContainerScreenComponent)),
  });
  const widget = environmentInjector.get(BaseWidgetController);
  widget.initializeForWidget('Containers');
  environmentInjector.get(InitializationParamsService).onSet(() => {
    document.body.classList.toggle('dynamic-height', widget.getWidgetParam('enable_dynamic_height') === true);
  });
  // Opened as a page of its own, it does by itself what its elements ask for.
  if (!isMainWindow()) {
    const actions = environmentInjector.get(ActionsService);
    environmentInjector.get(WidgetActionsService).initializeForWidget('Containers');
    widget.registerCall('performAction', ({ action, params }: ActionRecord) => actions.performAction(action, params));
  }

  const hostElement = document.body.appendChild(document.createElement('qz-screens'));
  const outlet = createComponent(ScreenOutletComponent, { environmentInjector, hostElement });
  environmentInjector.get(ApplicationRef).attachView(outlet.hostView);
  states.start();
  widget.notifyReady();
}
