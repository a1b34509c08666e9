import { Injectable, inject, signal } from '@angular/core';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { SellerConfig } from '../../core/configuration/seller-config';
import { CustomerManager } from '../../core/customer/customer-manager';
import { CustomerModel, type CustomerSource, alike } from '../../core/models/customer';
import type { Identifier } from '../../core/models/product';
import { isRefusal } from '../../core/rest/request-outcome';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { MessageService } from '../../kit/messages/message.service';
import { errorText } from '../../shared/error-text';
import { jsonText, plainData } from '../../shared/plain-data';
import { callRemote, registerRemote } from '../../shared/remote-functions';
import type { Sender } from '../../shared/window';
import { AccountDeletion } from './account-deletion';
import { ProfileEditing } from './profile-editing';
import type { StoreCreditFields } from './store-credit';

/** The store that the customer's page is about. */
export interface PageStore extends StoreCreditFields {
  readonly id?: Identifier;
  readonly inventory_owner?: { readonly type?: string } | null;
}

type CustomerRecord = CustomerModel | CustomerSource | null | undefined;

/** How somebody came in. Only "cookie" means that he was signed in before. */
export type LoginType =
  'cookie' | 'user' | 'universal' | 'token' | 'facebook' | 'google' | 'apple' | 'password' | 'register';

const toModel = (record: CustomerRecord): CustomerModel =>
  record instanceof CustomerModel ? record : new CustomerModel(record);

/** Of the pages that show this service's customer, those that other windows may ask for him. */
const OWNERS = '#mobile_client, #ostrel-customer-profile';

/**
 * The session of the page's customer for the screens of the phone app and of frames. The customer himself is
 * `CustomerManager`'s: whatever changes him there reaches the listeners here, and the other windows.
 */
@Injectable({ providedIn: 'root' })
export class CustomerOfPage {
  private readonly analytics = inject(AnalyticsManager);
  private readonly config = inject(ConfigManagerService);
  private readonly customers = inject(CustomerManager);
  private readonly seller = inject(SellerConfig);
  private readonly profile = inject(ProfileEditing);
  private readonly deletion = inject(AccountDeletion);
  private readonly messages = inject(MessageService);
  private readonly vornNet = inject(VornNetService);

  private readonly merchant = signal<PageStore>({});
  /** One store after the other, so that the last one's credit stays. */
  private credit = Promise.resolve();

  constructor() {
    this.customers.follow((customer, _, isInitialCall) => {
      if (!isInitialCall) void callRemote('Customer_CustomerChanged', customer.isLoggedIn ? customer : null);
    });
    if (document.querySelector(OWNERS)) {
      registerRemote('Customer_getCustomer', async (_: never, { source }: Sender) =>
        // Frames in the app show pages of others.
        this.config.isMobileApp && source !== window ? undefined : plainData(await this.customers.whenKnown()),
      );
    }
  }

  /** Calls back at once, also when nobody is signed in, and at every change for as long as the page lives. */
  onChange(callback: (customer: CustomerModel) => unknown): () => void {
    return this.customers.follow((customer) => callback(customer), true);
  }

  notifyChange(): void {
    this.customers.updateCustomer();
  }

  getCustomer(): CustomerModel {
    return this.customers.getCustomer();
  }

  loggedIn(): boolean {
    return this.customers.loggedIn;
  }

  initCustomer(customer: CustomerRecord): void {
    if (toModel(customer).isLoggedIn) this.updateCustomer(customer);
  }

  /** Announces the customer at once, and again when his credit at the current store has arrived. */
  updateCustomer(customer: CustomerRecord): void {
    this.customers.updateCustomer(toModel(customer));
    this.complete();
  }

  /**
   * Takes over whom a login or a registration gave. Who has no proper name is asked for it, once. Gives the customer as
   * he is afterwards.
   */
  async customerLoggedIn(customer: CustomerRecord, type: LoginType): Promise<CustomerModel | undefined> {
    if (!customer) return undefined;
    if (type === 'cookie') {
      this.updateCustomer(customer);
      return this.getCustomer();
    }
    // A login of this client has made him the page's customer already: nobody hears of him twice.
    if (!this.getCustomer().isSame(toModel(customer))) await this.customers.afterCustomerSignIn(customer);
    this.complete();
    await this.profile.askForName();
    return this.getCustomer();
  }

  registerCommon(customer: CustomerRecord, type: LoginType): Promise<CustomerModel | undefined> {
    return this.customerLoggedIn(customer, type);
  }

  /** Where no script has named one, the store that sells. */
  getCurrentMerchant(): PageStore {
    return this.merchant().id == null ? (this.seller.currentMerchant ?? {}) : this.merchant();
  }

  setMerchant(merchant: PageStore): void {
    if (alike(merchant.id, this.merchant().id)) return;
    this.merchant.set(merchant);
    void this.getMerchantRelatedInfo(merchant);
  }

  /** Loads what the store owes the customer and announces him when that is news. A distributor keeps no credit. */
  getMerchantRelatedInfo(merchant: PageStore): Promise<void> {
    this.credit = this.credit.then(async () => {
      const customer = this.getCustomer();
      const hasCredit = customer.isCustomer && merchant.inventory_owner?.type !== 'distributor';
      if (!hasCredit || merchant.id == null || !alike(merchant.id, this.merchant().id ?? merchant.id)) return;
      const before = jsonText(customer);
      await customer.loadAdditionalInfo(this.vornNet, merchant.id).catch(() => undefined);
      if (jsonText(customer) === before) return;
      const now = this.getCustomer();
      if (now === customer) this.notifyChange();
      // A saved detail has made a new record of the same person meanwhile.
      else if (alike(now.id, customer.id)) void this.getMerchantRelatedInfo(merchant);
    });
    return this.credit;
  }

  /** Fails when the customer is still signed in; he has been told then. */
  async logout(afterDelete = false): Promise<void> {
    if (afterDelete) this.customers.afterCustomerSignOut();
    else if (!(await this.customers.signOut())) throw new Error('The customer is still signed in');
  }

  /**
   * Deletes the account and signs the customer out. The screen tells of a refusal (`isRefusal`); any other failure has
   * been shown already.
   */
  async deleteCustomer(merchantId: Identifier): Promise<unknown> {
    let answer: unknown;
    try {
      answer = await this.deletion.delete(merchantId);
    } catch (failure) {
      if (!isRefusal(failure)) this.messages.Error(errorText(failure));
      throw failure;
    }
    await this.logout(true);
    return answer;
  }

  getProfileImage(): string | undefined {
    return this.loggedIn() ? this.getCustomer().image : undefined;
  }

  getInviteMessage(): string | undefined {
    return (this.getCustomer().referralProgram as { readonly invite_message?: string } | undefined)?.invite_message;
  }

  /** What follows once somebody is known. */
  private complete(): void {
    const { id, storeCredits } = this.getCustomer();
    if (id === undefined) return;
    this.analytics.setUserId({ id });
    if (storeCredits == null) void this.getMerchantRelatedInfo(this.merchant());
  }
}
