/*
 * Starts the frame that shows one container of a store. It registers the single screen and sets up
 * the widget. Inside another page it also ties actions, customer and cart to that page, and it
 * does so before the screen opens and the customer is loaded, so that these find the connections
 * in place. The report that the frame is ready comes last.
 */
import type { EnvironmentInjector } from '@angular/core';
import { CartService } from '../../core/cart/cart.service';
import { CustomerManager } from '../../core/customer/customer-manager';
import { WidgetActionsService } from '../../kit/actions/widget-actions.service';
import { publishWindowClasses } from '../../kit/window-classes/window-classes';
import { BaseWidgetController, InitializationParamsService, States, openScreens, screen } from '../../screens';
import { tellOfCart } from '../../shared/cart-news';
import type { ContentFrame, FrameEnd } from '../../shared/frame-calls';
import { storeFonts } from '../../shared/fonts';
import { leaveWithPageAround } from '../../shared/leave-page';
import { knowStore } from '../../shared/know-store';
import { isMainWindow } from '../../shared/page-elements';
import { tellCart } from '../../shared/remote-functions';
import { keepSameCustomerInFrames } from '../../shared/same-customer-in-frames';
import { ContainersWidgetController } from './containers-widget-controller';
import { followSeenPart } from './seen-part';

/** The page that a merchant's site shows in a frame: one container of the store, which the address names. */
export async function start(environmentInjector: EnvironmentInjector): Promise<void> {
  const states = environmentInjector.get(States);
  // An address such as '/widget/4101/containers/12' gives merchant_id '4101' and container_id
  // '12'. The component's module is imported on demand and not with this one.
  states.register({
    name: 'widget',
    url: '/widget/:merchant_id/containers/:container_id?{query_params:json}',
    cache: false,
    screen: screen(() => import('./container.screen').then((module) => module.ContainerScreenComponent)),
  });
  const widget = environmentInjector.get(BaseWidgetController);
  const customers = environmentInjector.get(CustomerManager);
  widget.initializeForWidget('Containers');
  publishWindowClasses(environmentInjector);
  // With its second argument toggle sets the class and does not flip it, so repeated parameters do
  // no harm. Only the boolean true turns it on; the string 'true' or an absent value turns it off.
  environmentInjector.get(InitializationParamsService).onSet(() => {
    document.body.classList.toggle('dynamic-height', widget.getWidgetParam('enable_dynamic_height') === true);
  });
  storeFonts.handleConfigFonts(window.qzGlobalConfig);
  // Opened as a page of its own, it does by itself what its elements ask for.
  if (!isMainWindow()) {
    environmentInjector.get(WidgetActionsService).initializeForWidget('Containers');
    // The result is not needed: getting the controller constructs it, and its constructor
    // registers the actions and the page's performAction call.
    environmentInjector.get(ContainersWidgetController);
    followSeenPart();
    leaveWithPageAround();
    const page: FrameEnd<ContentFrame> = widget;
    // The customer travels both ways: changes made here go out through makeCall, and the returned
    // function takes in those that the page tells.
    const follow = keepSameCustomerInFrames(customers, (customer) => page.makeCall('customerChanged', customer));
    page.registerCall('customerChanged', follow);
    // What is bought here lies in the cart of the page.
    tellOfCart(environmentInjector.get(CartService), (news, content) => tellCart(news, content));
  }

  openScreens(environmentInjector);
  // merchant_id belongs to the state that the address names, so it is read after the screens are
  // opened.
  knowStore(states.current().params['merchant_id'] as string);
  // Not awaited, so the frame reports that it is ready even while the customer is still loading.
  void customers.init();
  widget.notifyReady();
}
