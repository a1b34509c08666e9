import { Injectable, inject } from '@angular/core';
import { reloadPage } from '../../shared/leave-page';
import { DialogOpener } from '../dialogs/dialog-opener';
import { CustomerModel, alike } from '../models/customer';
import { Refusal, isRefusal } from '../rest/request-outcome';
import { RequestRoad } from '../rest/request-road';
import { VornNetService } from '../rest/vorn-net.service';
import { CustomerManager } from './customer-manager';
import { CustomerSession } from './customer-session';
import { ShopperMark } from './shopper-mark';

/** After this time a customer may have signed out where no mark tells of it: on another site. */
const SURE_FOR_MS = 20_000;
const behind = () => new Refusal('This page has changed in another window. Please try again.');

/**
 * Keeps this window with whoever is signed in, the business that he buys for and the store that he has picked, although
 * all of that can change in other windows. Until this one has followed, it changes nothing on the server.
 */
@Injectable({ providedIn: 'root' })
export class SameShopperInTabs {
  private readonly customers = inject(CustomerManager);
  private readonly session = inject(CustomerSession);
  private readonly dialogs = inject(DialogOpener);
  private readonly mark = inject(ShopperMark);
  private readonly vornNet = inject(VornNetService);
  private readonly road = inject(RequestRoad);
  private sureSince = Date.now();

  start(): void {
    const look = () => this.look();
    window.addEventListener('storage', ({ key }) => key === this.mark.key && this.follow());
    window.addEventListener('focus', look);
    document.addEventListener('visibilitychange', look);
    // Browsers keep a page that one leaves in their back/forward cache (bfcache), and bring it back as it was.
    window.addEventListener('pageshow', ({ persisted }) => {
      if (!persisted) return;
      this.follow();
      void this.ask().then((isSignedIn) => isSignedIn || this.endSession());
    });
    this.road.beforeChange = () => this.makeSure();
    // Much can have happened since the page was asked for.
    this.follow();
  }

  /** The shopper turns to this window. */
  private look(): void {
    this.follow();
    if (!document.hidden && Date.now() - this.sureSince > SURE_FOR_MS) void this.ask();
  }

  /** A hidden window waits until it is looked at: its page may never be wanted again. */
  private follow(): void {
    if (document.hidden) return;
    const { customer, business, store } = this.mark.news();
    if (business !== undefined || store !== undefined) return reloadPage();
    if (customer === undefined) return;
    this.mark.acceptCustomer();
    this.endSession();
    if (customer) void this.ask();
  }

  /** Takes a customer who has left off the page at once, also without a line, with all that he was writing. */
  private endSession(): void {
    if (!this.customers.loggedIn) return;
    this.dialogs.closeAll();
    this.session.showNobody();
  }

  private makeSure(): Promise<void> | undefined {
    const { id } = this.customers.getCustomer();
    const { customer, business, store } = this.mark.news();
    if (business !== undefined || store !== undefined || (customer !== undefined && id !== undefined)) {
      this.follow();
      return Promise.reject(behind());
    }
    return this.session.asking?.then(() => {
      if (id !== undefined && !alike(id, this.customers.getCustomer().id)) throw behind();
    });
  }

  private ask(): Promise<boolean> {
    return (this.session.asking ??= this.followServer().finally(() => (this.session.asking = undefined)));
  }

  /** Follows whoever is signed in. Gives false when nobody is: his session may have ended while he was writing. */
  private async followServer(): Promise<boolean> {
    this.sureSince = Date.now();
    const before = this.customers.getCustomer().id;
    // A sign-in or sign-out here is newer than the answer.
    const isAsBefore = () => alike(before, this.customers.getCustomer().id);
    try {
      const { id } = new CustomerModel(await this.vornNet.Customer.getCurrentUser());
      if (alike(id, before) || !isAsBefore()) return true;
      const user = await this.customers.userDetails();
      if (!isAsBefore()) return true;
      this.endSession();
      await this.customers.afterCustomerSignIn(user);
    } catch (failure) {
      return !isRefusal(failure);
    }
    return true;
  }
}
