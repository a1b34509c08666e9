import { Injectable, Injector, inject } from '@angular/core';
import { AnalyticsManager } from '../core/analytics/analytics-manager';
import { CouponStoreService } from '../core/cart/order/coupon-store.service';
import { OrderState } from '../core/cart/order/order-state';
import { CustomerManager } from '../core/customer/customer-manager';
import { alike } from '../core/models/customer';
import { loadPatiently } from '../shared/load-patiently';
import { SpinnerService } from '../kit/dialogs/spinner.service';
import { type Params, ScreenHistory, States } from '../screens';
import { Logger } from '../shared/logger';
import { localStore } from '../shared/storage';
import { CordavaService } from './native/cordava.service';
import { rowOf } from './navigation/app-screen';
import { SideMenuService } from './navigation/menus';

const TRACKING_ID = '_VornNet_uuid';
/** What an app that was installed long ago may still hold of a session. */
const QZ_COOKIES = ['_VornNet_session', TRACKING_ID, 'user_id', 'remember_token'];

/** What signing in and out means for the screens of the app. */
@Injectable({ providedIn: 'root' })
export class AppSession {
  private readonly analytics = inject(AnalyticsManager);
  private readonly coupons = inject(CouponStoreService);
  private readonly customers = inject(CustomerManager);
  private readonly history = inject(ScreenHistory);
  private readonly injector = inject(Injector);
  private readonly menu = inject(SideMenuService);
  private readonly order = inject(OrderState);
  private readonly phone = inject(CordavaService);
  private readonly spinner = inject(SpinnerService);
  private readonly states = inject(States);
  /** What somebody wanted to see when he was asked to sign in. */
  private wanted?: { readonly name: string; readonly params: Params };

  start(): void {
    this.states.guard(({ to, params }) => (this.isLogin(to) ? undefined : this.loginBefore(to, params)));
    // The browser's history still leads there.
    this.states.guard(({ to }) => (this.isLogin(to) && this.customers.loggedIn ? false : undefined));
    let shownTo = this.customers.getCustomer().id;
    this.customers.follow(({ id }) => {
      const isOther = Boolean(shownTo) && !alike(id, shownTo);
      shownTo = id;
      if (isOther) this.forget();
      this.leaveToCustomers();
    });
    // He can have opened the login before anybody knew him.
    void this.customers.whenKnown().then(({ isLoggedIn }) => isLoggedIn && this.goOn());
  }

  /** Leads somebody who has signed in to the screen that he wanted or came from, unless he has left already. */
  goOn(): void {
    if (!this.isLogin(this.states.current().name)) return;
    const { wanted } = this;
    if (wanted) this.states.go(wanted.name, wanted.params, { replace: true });
    while (this.isLogin(this.history.previous?.name)) this.history.removePrevious();
    if (!wanted && !this.history.back()) this.states.go('core.views');
  }

  async signOut(): Promise<void> {
    await this.spinner.during(this.customers.signOut());
  }

  /** Wherever somebody has signed out: neither the phone nor its windows remember him. */
  afterSignOut(): void {
    // The phone stays the same one, whoever uses it.
    for (const name of QZ_COOKIES) if (name !== TRACKING_ID) localStore.remove(name);
    this.menu.hideTab('giftCard');
    void this.phone.logoutUser();
  }

  private isLogin(name: string | undefined): boolean {
    return rowOf(this.states, name).role === 'login';
  }

  /** The way of visitors to a screen for customers. Until it is known who uses the app, each one opens, and waits for it. */
  private loginBefore(name: string, params: Params) {
    const { isReady, isLoggedIn } = this.customers.getCustomer();
    const mustSignIn = rowOf(this.states, name).forCustomers && isReady && !isLoggedIn;
    this.wanted = mustSignIn ? { name, params } : undefined;
    if (mustSignIn) this.analytics.trackView({ title: `Login from: ${name}` });
    return mustSignIn ? { name: 'login' } : undefined;
  }

  /** Whoever has opened a screen for customers turns out to be none. */
  private leaveToCustomers(): void {
    const { name, params } = this.states.current();
    if (this.isLogin(name) || !this.loginBefore(name, params)) return;
    this.states.go('login', {}, { replace: true, isUnasked: true });
    this.history.removePrevious();
  }

  /** Kept screens hold what they showed the customer before: his orders, his addresses, his coupon. */
  private forget(): void {
    this.states.go('core.views', {}, { renew: 'all', replace: true, isUnasked: true });
    this.order.reset();
    this.coupons.discardStowedCoupon();
    // The login brings it, and no app begins there.
    loadPatiently(() => import('./screens/login').then((module) => module.RegistrationHints)).then(
      (hints) => this.injector.get(hints).forget(),
      (failure: unknown) => Logger.error('[AppSession] The last login was not forgotten', failure),
    );
  }
}
