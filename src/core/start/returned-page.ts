import type { Injector } from '@angular/core';
import { readCookie } from '../../shared/cookies';
import { reloadPage } from '../../shared/leave-page';
import { localStore } from '../../shared/storage';
import { ACTING_AS } from '../../shared/stored-entity';
import { CustomerManager } from '../customer/customer-manager';
import { SIGNED_OUT_AT } from '../customer/customer-session';
import { CustomerModel, alike } from '../models/customer';
import { isRefusal } from '../rest/request-outcome';
import { VornNetService } from '../rest/vorn-net.service';

/** What the server shows its pages for: a store, and the business that somebody buys for. */
const shownFor = () => ['qz_currentMerchantId', ACTING_AS].map((name) => readCookie(name)).join();

/**
 * Browsers keep a page that one leaves, and bring it back as it was. It then belongs to whoever was signed in, and to the
 * store that was chosen, when it was opened.
 */
export function watchReturns(injector: Injector): void {
  const before = shownFor();
  let shownAt = Date.now();
  window.addEventListener('pageshow', ({ persisted }) => {
    if (!persisted) return;
    const customers = injector.get(CustomerManager);
    // Whoever has left is not on screen until the server answers.
    if (customers.loggedIn && Number(localStore.get(SIGNED_OUT_AT)) > shownAt) customers.afterCustomerSignOut();
    shownAt = Date.now();
    if (shownFor() === before) void followUser(customers, injector);
    else reloadPage();
  });
}

async function followUser(customers: CustomerManager, injector: Injector): Promise<void> {
  try {
    const user = new CustomerModel(await injector.get(VornNetService).Customer.getCurrentUser());
    if (alike(user.id, customers.getCustomer().id)) return;
    await customers.afterCustomerSignIn(await customers.userDetails());
  } catch (failure) {
    if (isRefusal(failure) && customers.loggedIn) customers.afterCustomerSignOut();
  }
}
