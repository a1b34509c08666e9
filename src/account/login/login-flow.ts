import { Injectable, inject, signal } from '@angular/core';
import { CartManager } from '../../core/cart/cart-manager';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { CustomerManager } from '../../core/customer/customer-manager';
import { CustomerModel, type CustomerSource } from '../../core/models/customer';
import type { Identifier } from '../../core/models/product';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import { errorText } from '../../shared/error-text';
import { reloadPage } from '../../shared/leave-page';
import { isStoreSite } from '../../shared/store-pages';
import { SupplyLinkCheck } from './business/supply-link-check';

export type SignIn = (customers: CustomerManager, entityId: Identifier | undefined) => PromiseLike<CustomerSource>;

/**
 * Signs somebody in and makes him the page's customer. The view that asked may be gone by then: what the server has done
 * must reach the page all the same.
 */
@Injectable({ providedIn: 'root' })
export class LoginFlow {
  private readonly customers = inject(CustomerManager);
  private readonly config = inject(ConfigManagerService);
  private readonly carts = inject(CartManager);
  private readonly actions = inject(ElementActionsService);
  private readonly links = inject(SupplyLinkCheck);

  /** "done" lasts until the page leads the customer on, or until he signs out. */
  readonly state = signal<'open' | 'busy' | 'done'>('open');
  /** What is under way, in words for the visitor, where no view of its own says so. */
  readonly progress = signal('');
  readonly error = signal('');

  /** Takes whoever signs in, in place of the page: it is still that of somebody whose session has ended. */
  takeOver?: (user: CustomerSource) => void;

  constructor() {
    this.customers.follow(({ isLoggedIn }) => !isLoggedIn && this.state() === 'done' && this.begin());
  }

  /** Another view has taken the place of the one before. */
  begin(): void {
    this.error.set('');
    if (this.state() === 'done') this.state.set('open');
    this.progress.set(this.state() === 'busy' ? 'Still signing you in...' : '');
  }

  /**
   * One at a time: while one runs, another is ignored.
   *
   * @param who his address, his number, or what proves who he is: with the same, it is another try
   */
  async signIn(who: string | object, request: SignIn, progress = ''): Promise<void> {
    if (this.state() !== 'open') return;
    this.state.set('busy');
    this.error.set('');
    this.progress.set(progress);
    const { takeOver } = this;
    try {
      const user = await this.ask(who, request);
      this.progress.set('Login successful! Loading your account...');
      await (takeOver ? takeOver(user) : this.handOver(user));
      this.state.set('done');
    } catch (failure) {
      // A view that still waits for it shows the failure itself.
      if (this.progress()) this.error.set(errorText(failure));
      this.progress.set('');
      this.state.set('open');
      throw failure;
    }
  }

  /** When only the answer got lost, he is signed in: another try would find his code used, or his address taken. */
  private ask(who: string | object, request: SignIn): Promise<CustomerSource> {
    return this.customers.sendOrFind(
      who,
      () => request(this.customers, this.config.actualEntity?.id),
      () => this.customers.userDetails(),
    );
  }

  private async handOver(user: CustomerSource): Promise<void> {
    const { portfolioMode, isMobileApp, currentEntityUserType } = this.config;
    const merchantId = portfolioMode ? new CustomerModel(user).merchant?.id : undefined;
    const isLinked = !portfolioMode || !currentEntityUserType.isMerchantUser || (await this.links.isLinked(merchantId));
    // The store's site begins anew with a customer whose store the distributor doesn't know, and asks for its licence.
    if (!isLinked && !isMobileApp && isStoreSite()) return reloadPage();
    await this.customers.afterCustomerSignIn(user);
    if (!isMobileApp) return;
    if (!isLinked) void this.actions.performAction('goToState', { state: 'core.views' });
    else if (merchantId != null) await this.carts.loadFromRemote(merchantId, true);
  }
}
