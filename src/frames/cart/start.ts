/*
 * Starts the cart's frame: it registers the screens, connects the frame with the page around,
 * draws the root component, and only then starts the screens and reports that it is ready. The
 * services come from the one injector passed in, so the steps share their instances.
 */
import { ApplicationRef, EnvironmentInjector, createComponent } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { CustomerManager } from '../../core/customer/customer-manager';
import { publishWindowClasses } from '../../kit/window-classes/window-classes';
import { BaseWidgetController, States } from '../../screens';
import { leaveWithPageAround } from '../../shared/leave-page';
import { storeFonts } from '../../shared/fonts';
import { isMainWindow } from '../../shared/page-elements';
import { CartFrameComponent } from './cart-frame.component';
import { CartHost } from './cart-host';
import { CART_SCREENS } from './cart-screens';

/** The page that a merchant's site shows in a frame for its cart, up to the placed order. */
export function start(environmentInjector: EnvironmentInjector): Promise<void> {
  const states = environmentInjector.get(States);
  states.register(...CART_SCREENS);
  // This is the address of the checkout screen, so an address that matches no state ends there.
  states.otherwise = '/widget';
  if (!isMainWindow()) leaveWithPageAround();
  // The carts wait until they know whose they are.
  (window.ostrelWidgetLoaderConfig ??= {}).currentMerchantId ??=
    environmentInjector.get(ConfigManagerService).merchantId;
  const widget = environmentInjector.get(BaseWidgetController);
  widget.initializeForWidget('Cart');
  environmentInjector.get(CartHost).serve();
  publishWindowClasses(environmentInjector);
  // Not awaited, so the frame is drawn while the customer may still be loading.
  void environmentInjector.get(CustomerManager).init();

  const hostElement = document.body.appendChild(document.createElement('qz-cart-frame'));
  const frame = createComponent(CartFrameComponent, { environmentInjector, hostElement });
  // createComponent alone leaves the view outside the application's change detection; attaching it
  // lets later changes reach the page.
  environmentInjector.get(ApplicationRef).attachView(frame.hostView);
  storeFonts.handleConfigFonts(window.qzGlobalConfig);
  states.start();
  widget.notifyReady();
  // Nothing above is awaited, so an error thrown there leaves this function at once and not as a
  // rejected promise.
  return Promise.resolve();
}
