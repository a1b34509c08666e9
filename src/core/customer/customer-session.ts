import { Injectable, inject, signal, untracked } from '@angular/core';
import { writeCookie } from '../../shared/cookies';
import { reloadPage } from '../../shared/leave-page';
import { isUnanswered, lineIsBack } from '../../shared/line';
import { Logger } from '../../shared/logger';
import { registerRemote } from '../../shared/remote-functions';
import { localStore } from '../../shared/storage';
import { isStoreSite } from '../../shared/store-pages';
import { USER_TYPE } from '../../shared/stored-entity';
import { guestMode } from '../cart/order/guest-mode';
import { SellerConfig } from '../configuration/seller-config';
import { HomePageService } from './home-page.service';
import { ToastService } from '../toasts/toast.service';
import { CustomerModel, type CustomerSource, alike } from '../models/customer';
import { isRefusal } from '../rest/request-outcome';
import { paymentMethodsOf } from '../models/late-payments';
import { VornNetService } from '../rest/vorn-net.service';
import { runAll } from '../state/callbacks';
import { Outcome } from '../state/outcome';
import { AppShellService } from './app-shell.service';
import { CustomerDetails } from './customer-details';
import { ShopperMark } from './shopper-mark';

/**
 * @param firstLoad whether no load of the customer has begun yet
 * @param isInitialCall whether this is the call at registration, not one for a change
 */
export type CustomerCallback = (customer: CustomerModel, firstLoad: boolean, isInitialCall: boolean) => void;

export type EntityUserType = 'merchant_app_user' | 'distributor_user';

/** Pages of the store's site that the server draws for one customer: after a sign-in or sign-out they are loaded anew. */
const RELOAD_PATHS = ['/checkout', 'profile?section=store_credit'];

/** What one shopper asked the assistant, where he lives and what he wrote is for nobody after him, wherever he signs out. */
function leaveNothingBehind(): void {
  for (const key of localStore.keys()) if (/^qz_(ZembyBot|written)_/.test(key)) localStore.remove(key);
}

/**
 * Keeps the page's copy of the customer's session and tells everyone when the customer changes. The session itself
 * lives in the server's cookies.
 */
@Injectable({ providedIn: 'root' })
export class CustomerSession {
  private readonly vornNet = inject(VornNetService);
  private readonly config = inject(SellerConfig);
  private readonly appShell = inject(AppShellService);
  private readonly details = inject(CustomerDetails);
  private readonly homePage = inject(HomePageService);
  private readonly toasts = inject(ToastService);
  private readonly mark = inject(ShopperMark);

  private readonly current = signal(new CustomerModel());
  private listeners: { readonly callback: CustomerCallback; readonly lasting: boolean }[] = [];
  private firstLoad = true;
  private isServed = false;

  /** Counts what decides who is signed in, so that the late answer of an earlier load is recognised. */
  private session = 0;
  /** The store that was asked last what it owes the customer. */
  private creditor: unknown;
  /** The user whose extra data have been asked for, whatever the answer was. */
  private completedId: unknown;

  /** Called whenever the server is asked who is signed in: what belongs to him can be asked for in the same moment. */
  onLoading: () => void = () => undefined;
  /** Called when nobody answers who is signed in. He is asked for again once the line is back. */
  onLost: () => void = () => undefined;
  private lostLoads = 0;
  /** Nobody answers who is signed in, so that a page which is all about him has nothing to show yet. */
  readonly isOutOfReach = signal(false);
  /** Whether the customer who is being announced is the one whom that load found. */
  announcesLoaded = false;
  /** While the server is asked whether somebody else has come elsewhere. */
  asking?: Promise<boolean>;
  private tellKnown!: () => void;
  private readonly firstAnnouncement = new Promise<void>((resolve) => (this.tellKnown = resolve));

  /** Loads the customer and listens to the older screens, which sign customers in and out too. */
  async init(): Promise<void> {
    if (!this.isServed && window.ostrelWidget?.utils?.remote_function) {
      this.isServed = true;
      registerRemote('Customer_CustomerChanged', (customer?: CustomerSource | null) => this.changedElsewhere(customer));
    }
    await this.refreshCustomer();
  }

  /**
   * Calls back at every change of the customer, and at once when somebody is signed in or `callNow` says so.
   *
   * @param lasting for services that live as long as the page: `clearOnChangeCallbacks` leaves these alone
   * @returns removes the callback
   */
  onChange(callback: CustomerCallback, callNow = false, lasting = false): () => void {
    const listener = { callback, lasting };
    this.listeners.push(listener);
    if (callNow || this.loggedIn) callback(this.getCustomer(), this.firstLoad, true);
    return () => {
      this.listeners = this.listeners.filter((other) => other !== listener);
    };
  }

  /** The same for the page's own services, which live as long as the page. */
  follow(callback: CustomerCallback, callNow = false): () => void {
    return this.onChange(callback, callNow, true);
  }

  /** Drops what the screens registered. The page's own services go on following the customer. */
  clearOnChangeCallbacks(): void {
    this.listeners = this.listeners.filter(({ lasting }) => lasting);
  }

  getCustomer(): CustomerModel {
    return this.current();
  }

  get loggedIn(): boolean {
    return this.getCustomer().isLoggedIn;
  }

  /**
   * The customer with the business that he buys for, as soon as the server has said who that is. Before, nobody is
   * signed in as far as the page knows: whatever a press means to visitors has to wait for this.
   */
  async whenKnown(): Promise<CustomerModel> {
    await this.firstAnnouncement;
    // He may have signed in on another page, from which Back has led here.
    if (!this.loggedIn) await this.asking;
    return this.getCustomer();
  }

  /** Announces the customer to everyone, after taking over the given one. */
  updateCustomer(given?: CustomerModel): void {
    if (given) this.tellWindows(given);
    untracked(() => this.announce(given ?? this.getCustomer()));
  }

  async refreshCustomer(): Promise<void> {
    this.firstLoad = false;
    const session = ++this.session;
    const before = this.getCustomer();
    let loaded: CustomerModel;
    try {
      const user = this.findUser();
      this.onLoading();
      loaded = new CustomerModel(await user);
      this.lostLoads = 0;
    } catch (failure) {
      if (session !== this.session) return;
      if (isUnanswered(failure)) {
        void lineIsBack(this.lostLoads++).then(() => (session === this.session ? this.refreshCustomer() : undefined));
        // No answer is no "nobody": who is signed in would be asked for his password.
        if (!this.getCustomer().isReady) {
          this.isOutOfReach.set(true);
          return this.onLost();
        }
      }
      this.mark.acceptCustomer();
      // The older screens may have signed somebody in meanwhile.
      this.announceLoaded(!this.loggedIn);
      return;
    }
    if (session !== this.session || this.isReplaced(before, loaded)) return;
    const now = this.getCustomer();
    // His credit comes last, or not at all.
    if (alike(now.id, loaded.id) && this.creditor === this.config.actualEntity?.id) loaded.keepCredits(now);
    this.current.set(loaded);
    await this.completeCustomer();
    if (session !== this.session) return;
    this.tellWindows(this.getCustomer());
    this.announceLoaded();
  }

  private announceLoaded(isLoaded = true): void {
    this.announcesLoaded = isLoaded;
    this.updateCustomer();
    this.announcesLoaded = false;
  }

  /** Asks twice: a lost answer must not show a signed-in customer as a stranger. */
  private findUser(): Promise<CustomerSource> {
    return this.details.userDetails().catch((failure: unknown) => {
      if (isRefusal(failure)) throw failure;
      return this.details.userDetails();
    });
  }

  /** Takes over the user whom a sign-in or sign-up gave. */
  async afterCustomerSignIn(record: CustomerSource | CustomerModel): Promise<void> {
    guestMode.removeGuestCheckoutData();
    const customer = new CustomerModel(record);
    this.tellWindows(customer);
    if (this.needsReload) return reloadPage();
    const session = ++this.session;
    this.current.set(customer);
    const { isMobileApp, portfolioMode } = this.config;
    const completed = this.completeCustomer();
    // A business buys for one of its stores, which is not known yet. A consumer's credit may come later.
    if (isMobileApp || portfolioMode) await completed;
    if (isMobileApp && portfolioMode) this.homePage.refreshHomPage();
    if (session === this.session) this.updateCustomer();
  }

  /** Says whether nobody is signed in any more. */
  async signOut(): Promise<boolean> {
    try {
      await this.vornNet.Customer.signOut();
    } catch (failure) {
      Logger.error('[CustomerManager] Signing out failed:', failure);
      if (await this.isStillSignedIn()) {
        this.toasts.error("We couldn't sign you out. Please try again.");
        return false;
      }
    }
    this.afterCustomerSignOut();
    return true;
  }

  afterCustomerSignOut(): void {
    leaveNothingBehind();
    this.mark.settle({ customer: '' });
    this.showNobody();
  }

  /** This window has nobody signed in any more, whatever others have. */
  showNobody(): void {
    if (this.config.portfolioMode || this.needsReload) return reloadPage();
    this.session++;
    this.updateCustomer(new CustomerModel());
    this.appShell.sequenceAppPostLogout();
  }

  /** Loads what the kind of user needs besides his details: the store he acts for, or his credit at this store. */
  maybeLoadAdditionalResources(): Outcome<unknown> {
    const { businessType, currentEntityUserType, actualEntity } = this.config;
    const customer = this.getCustomer();
    if (businessType === 'distributor' && currentEntityUserType.isDistributorUser) {
      return customer.loadAssociatedMerchant(this.vornNet);
    }
    if (businessType !== 'merchant' || !actualEntity) return Outcome.of({});
    this.creditor = actualEntity.id;
    return customer.loadAdditionalInfo(this.vornNet, actualEntity.id);
  }

  /** Remembers as which kind of business user this browser signs in. */
  storeUserType(type: EntityUserType): void {
    localStore.set(USER_TYPE, type);
    writeCookie(USER_TYPE, type);
  }

  private tellWindows({ id, merchant }: CustomerModel): void {
    if (id === undefined) return;
    this.mark.settle({ customer: String(id), ...(merchant?.id != null && { business: String(merchant.id) }) });
  }

  private announce(customer: CustomerModel): void {
    this.current.set(customer);
    this.informAppShell(customer);
    customer.isReady = true;
    this.isOutOfReach.set(false);
    const callbacks = this.listeners.map(({ callback }) => callback);
    runAll(callbacks, customer, this.firstLoad, false);
    this.tellKnown();
    window.dispatchEvent(new CustomEvent('Customer_customerChanged', { detail: customer }));
  }

  private get needsReload(): boolean {
    // The phone app would begin anew, and on a merchant's page browsers may forget who has signed in.
    if (this.config.isMobileApp || !isStoreSite()) return false;
    return RELOAD_PATHS.some((path) => window.location.href.includes(path));
  }

  /** Whether another user than the loaded one was announced by the older screens while the load was under way. */
  private isReplaced(before: CustomerModel, loaded: CustomerModel): boolean {
    const now = this.getCustomer();
    return now !== before && now.isLoggedIn && !alike(now.id, loaded.id);
  }

  /** The extra data are a gain, not a condition: without them the customer is announced all the same. */
  private async completeCustomer(): Promise<void> {
    const { id } = this.getCustomer();
    this.completedId = undefined;
    try {
      await this.maybeLoadAdditionalResources();
    } catch (failure) {
      Logger.error('Failed to load additional resources', failure);
    }
    this.completedId = id;
  }

  /** The app's shell waits with its spinner until it gets the customer, credit included. */
  private informAppShell(customer: CustomerModel): void {
    const waitsForCredit =
      customer.isLoggedIn &&
      !this.config.portfolioMode &&
      customer.storeCredits == null &&
      !alike(customer.id, this.completedId);
    if (waitsForCredit) return;
    this.appShell.updateAppCustomer(customer.isLoggedIn ? customer : {});
    this.appShell.setAppSpinnerState(false);
  }

  /**
   * The older screens announce their customer after every change, also after one that they heard of from here. Only
   * somebody else than the current customer counts, which ends the exchange.
   */
  private changedElsewhere(record?: CustomerSource | null): void {
    const customer = new CustomerModel(record);
    const current = this.getCustomer();
    // Older screens don't know which store a representative acts for.
    const isKnown = current.isSame(customer) || (!customer.merchant && current.isSameCustomer(customer));
    if (isKnown) return;
    if (!customer.isLoggedIn) {
      this.session++;
      leaveNothingBehind();
      this.mark.settle({ customer: '' });
    }
    const cards = customer.creditCards;
    customer.creditCards = [];
    this.updateCustomer(customer);
    if (cards?.length) void paymentMethodsOf(cards).then((methods) => (customer.creditCards = methods));
  }

  /** A session that can't be asked about counts as alive: saying "signed out" would be a promise. */
  private isStillSignedIn(): Promise<boolean> {
    return this.vornNet.Customer.getCurrentUser().then(
      () => true,
      (failure: unknown) => !isRefusal(failure),
    );
  }
}
