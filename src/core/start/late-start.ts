import type { Injector } from '@angular/core';
import { loadPatiently } from '../../shared/load-patiently';
import { API_ERROR, apiCodeMatch } from '../../shared/result-codes';
import { CartReader } from '../cart/sync/cart-reader';
import { CustomerManager } from '../customer/customer-manager';
import { SameShopperInTabs } from '../customer/same-shopper-in-tabs';
import { RequestRoad } from '../rest/request-road';
import { focusClicked } from './clicked-focus';
import { serveOlderScreens } from './older-screens';
import { passFocusOn } from './pass-focus-on';

/** What no page begins with. */
export function startLate(injector: Injector): void {
  void serveOlderScreens();
  focusClicked();
  passFocusOn(injector);
  // At once, since a release may take their files away.
  void loadPatiently(() => import('./renewed-shop')).then(({ offerRenewal }) => offerRenewal(injector));
  void loadPatiently(() => import('../cart/sync/cart-catch-up')).then(({ startKeeping }) => startKeeping(injector));
  injector.get(SameShopperInTabs).start();
  injector.get(RequestRoad).onRefusal = (code) => {
    if (apiCodeMatch(code, API_ERROR.authenticationError)) void offerLogin(injector);
  };
  injector.get(CartReader).onVisitorsCarts = () => void offerLogin(injector);
}

/** Only whoever was signed in can have lost his session. */
async function offerLogin(injector: Injector): Promise<void> {
  if (!injector.get(CustomerManager).loggedIn) return;
  const { SessionRenewal } = await loadPatiently(() => import('../../account/login/renewal/session-renewal'));
  await injector.get(SessionRenewal).offer();
}
