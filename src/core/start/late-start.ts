import type { EnvironmentInjector, Injector } from '@angular/core';
import { loadPatiently } from '../../shared/load-patiently';
import { isMainWindow } from '../../shared/page-elements';
import { hearOfPurchase, keepOrdersOfFrames, sentOrders } from '../../shared/purchases';
import { API_ERROR, apiCodeMatch } from '../../shared/result-codes';
import { ConfigManagerService } from '../configuration/config-manager.service';
import { CartReader } from '../cart/sync/cart-reader';
import { CustomerManager } from '../customer/customer-manager';
import { SameShopperInTabs } from '../customer/same-shopper-in-tabs';
import { RequestRoad } from '../rest/request-road';
import { showUnseenToasts } from '../toasts/unseen-toasts';
import { focusClicked } from '../typing/clicked-focus';
import { keepEntriesAfterBack } from './entries-after-back';
import { serveOlderScreens } from './older-screens';
import { passFocusOn } from '../typing/pass-focus-on';

/** What no page begins with. */
export function startLate(injector: EnvironmentInjector): void {
  const follow = async (load: () => Promise<(injector: Injector) => void>) => {
    const start = await loadPatiently(load);
    // The page can be gone by then.
    if (!injector.destroyed) start(injector);
  };
  void serveOlderScreens();
  focusClicked();
  keepEntriesAfterBack();
  passFocusOn(injector);
  showUnseenToasts(injector);
  // At once, since a release may take their files away.
  void follow(async () => (await import('./renewed-shop')).offerRenewal);
  void follow(async () => (await import('../cart/sync/cart-sender')).startKeeping);
  injector.get(SameShopperInTabs).start();
  // The app opens the checkout in which somebody was paying, and what was sent from a frame the page around it knows.
  if (isMainWindow() && !injector.get(ConfigManagerService).isMobileApp) {
    const tellOfOrders = async (pageShownAt?: number) => {
      if (!Object.keys(sentOrders()).length) return;
      const { UnawaitedOrders } = await loadPatiently(() => import('../../checkout/page/unawaited-orders'));
      if (!injector.destroyed) void injector.get(UnawaitedOrders).tell(pageShownAt);
    };
    keepOrdersOfFrames();
    void tellOfOrders();
    window.addEventListener('pageshow', ({ persisted }) => void (persisted && tellOfOrders(Date.now())));
  }
  injector.get(RequestRoad).onRefusal = (code) => {
    if (apiCodeMatch(code, API_ERROR.authenticationError)) void offerLogin(injector);
  };
  injector.get(CartReader).onVisitorsCarts = () => void offerLogin(injector);
  const customers = injector.get(CustomerManager);
  // The order may have taken his credit, also one from a panel. Until the server says so, he keeps what he had.
  hearOfPurchase(() => void (customers.getCustomer().isCustomer && customers.maybeLoadAdditionalResources()));
}

/** Only whoever was signed in can have lost his session. */
async function offerLogin(injector: Injector): Promise<void> {
  if (!injector.get(CustomerManager).loggedIn) return;
  const { SessionRenewal } = await loadPatiently(() => import('../../account/login/renewal/session-renewal'));
  await injector.get(SessionRenewal).offer();
}
