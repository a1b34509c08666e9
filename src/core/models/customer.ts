import { untracked } from '@angular/core';
import { assetAddress } from '../../shared/assets';
import { writeCookie } from '../../shared/cookies';
import type { PaymentMethod } from '../../shared/payment-method';
import { recordModel } from '../../shared/record-model';
import { localStore } from '../../shared/storage';
import { ACTING_AS, storedUserType } from '../../shared/stored-entity';
import { guestMode } from '../cart/order/guest-mode';
import type { ConfigReader } from '../configuration/config-reader';
import type { VornNetService } from '../rest/vorn-net.service';
import { liveMembers } from '../state/live-members';
import { Outcome } from '../state/outcome';
import type { UsableMethodsOptions } from './customer-payments';
import {
  CustomerFields,
  CustomerMerchant,
  CustomerSource,
  LivePersonFields,
  PersonFields,
  detailsIn,
  readCustomer,
  toAddresses,
} from './customer-record';
import { payments } from './late-payments';
import type { Identifier } from './product-record';

export type { CustomerFields, CustomerMerchant, CustomerSource, UsableMethodsOptions };

/** A store's rules for the use of store credit, as far as they concern the customer. */
export interface StoreWithCredit {
  readonly storeCreditConfig?: {
    readonly minimum_store_credit_amount?: number | null;
    readonly allow_store_credit_use?: boolean | null;
    readonly user_defined_store_credit?: boolean | null;
  } | null;
}

/** Whether anybody can pay there with credit, which is also what a gift card turns into. */
export const takesStoreCredit = ({ storeCreditConfig: rules }: StoreWithCredit): boolean =>
  rules?.allow_store_credit_use === true && rules.user_defined_store_credit === true;

/** A number and its text name the same thing; so do null and an absent value. */
export const alike = (one: unknown, other: unknown): boolean => String(one ?? '') === String(other ?? '');

/**
 * The person who uses the page, in one shape for every kind of user: a consumer, a business user of a store, a
 * distributor's representative who acts for a store, or nobody.
 *
 * Another user is another instance; `CustomerManager` holds the current one.
 */
export class CustomerModel extends recordModel<PersonFields & LivePersonFields>() {
  constructor(source: CustomerSource | CustomerModel | null = {}) {
    const person = untracked(() => (source instanceof CustomerModel ? source.toJSON() : readCustomer(source ?? {})));
    const { addresses = [], billingAddresses = [], creditCards, merchant, isReady = person.id !== undefined } = person;
    const { storeCredits, paymentCredits, overallCredits, creditsHistory, referralProgram } = person;
    super({
      ...person,
      image: person.image || assetAddress('images/Profile-default.png'),
      billing_address: person.billing_address ?? person.default_address,
    });
    liveMembers(this as LivePersonFields, {
      addresses,
      billingAddresses,
      creditCards,
      merchant,
      isReady,
      storeCredits,
      paymentCredits,
      overallCredits,
      creditsHistory,
      referralProgram,
    });
  }

  /** The same person after a change. Whatever the given record does not speak of stays as it was. */
  withDetails(source: CustomerSource): CustomerModel {
    return Object.assign(new CustomerModel(this), detailsIn(source));
  }

  get guestCheckoutService(): typeof guestMode {
    return guestMode;
  }

  get isLoggedIn(): boolean {
    return this.id !== undefined;
  }

  get isCustomer(): boolean {
    return this.isLoggedIn && this.merchant?.id == null;
  }

  get isMerchantUser(): boolean {
    return this.isLoggedIn && this.merchant?.id != null;
  }

  /** "merchant_app_user" or "distributor_user", as the login of a business remembered it. */
  get currentEntityUserType(): string | null {
    return storedUserType() ?? null;
  }

  get isDistributorUser(): boolean {
    return this.isLoggedIn && this.currentEntityUserType === 'distributor_user';
  }

  get isGuestCustomerCheckout(): boolean {
    return guestMode.isGuestCheckoutEnabled();
  }

  get isCustomerOrGuestCustomer(): boolean {
    return this.isCustomer || this.isGuestCustomerCheckout;
  }

  get hasPaymentMethods(): boolean {
    return Boolean(this.creditCards?.length);
  }

  get defaultPaymentMethod(): PaymentMethod | undefined {
    return this.creditCards?.find((method) => method.isDefault);
  }

  setAddresses(list: readonly object[] | null | undefined): void {
    this.addresses = toAddresses(list);
  }

  setBillingAddresses(list: readonly object[] | null | undefined): void {
    this.billingAddresses = toAddresses(list);
  }

  canVaultPaymentMethodsAtCheckout(_config?: unknown): boolean {
    return this.isCustomerOrGuestCustomer;
  }

  /** None until the code that knows them is there; whatever shows them follows. */
  usablePaymentMethods(config?: ConfigReader, options: UsableMethodsOptions = {}): PaymentMethod[] {
    return payments()?.usablePaymentMethods(this, config, options) ?? [];
  }

  isSame(other: CustomerModel): boolean {
    if (!this.isLoggedIn || !other.isLoggedIn) return this.isLoggedIn === other.isLoggedIn;
    if (this.isMerchantUser !== other.isMerchantUser) return false;
    return this.isMerchantUser ? this.isSameMerchant(other) : this.isSameCustomer(other);
  }

  isSameCustomer(other: CustomerModel): boolean {
    return alike(this.id, other.id) && alike(this.name, other.name) && alike(this.email, other.email);
  }

  isSameMerchant(other: CustomerModel): boolean {
    return this.isSameCustomer(other) && alike(this.merchant?.id, other.merchant?.id);
  }

  /** What the store owes him, from an earlier record of the same person. */
  keepCredits({ storeCredits, paymentCredits, overallCredits, creditsHistory, referralProgram }: CustomerModel): void {
    Object.assign(this, { storeCredits, paymentCredits, overallCredits, creditsHistory, referralProgram });
  }

  /** Finds the store that a representative acts for: the one he chose last, or else the first of his stores. */
  loadAssociatedMerchant(vornNet: VornNetService): Outcome<unknown> {
    return new Outcome(this.findMerchant(vornNet));
  }

  /** Asks what the store owes the consumer. */
  loadAdditionalInfo(vornNet: VornNetService, merchantId: Identifier): Outcome<unknown> {
    return new Outcome(this.loadCredits(vornNet, merchantId));
  }

  /** The store that this user acted for when he last used this browser. */
  getActingAsEntity(): CustomerMerchant | undefined {
    const { user_id: user, ...entity } = localStore.getJson<CustomerMerchant>(ACTING_AS) ?? {};
    return user != null && alike(user, this.id) ? entity : undefined;
  }

  storeActingAsEntity(): void {
    if (!this.merchant) return;
    this.merchant = { ...this.merchant, user_id: this.id, entity_type: 'merchant' };
    localStore.setJson(ACTING_AS, this.merchant);
    writeCookie(ACTING_AS, `${this.merchant.id}_merchant`);
  }

  hasReachedMinimumCredits(store: StoreWithCredit): boolean {
    return Boolean(this.storeCredits && this.storeCredits > 0) && this.creditsNeededForMinimum(store) <= 0;
  }

  creditsNeededForMinimum(store: StoreWithCredit): number {
    return (store.storeCreditConfig?.minimum_store_credit_amount ?? 0) - (this.storeCredits ?? 0);
  }

  enableStoreCreditUse(store: StoreWithCredit): boolean {
    return takesStoreCredit(store) && this.hasReachedMinimumCredits(store);
  }

  private async findMerchant(vornNet: VornNetService): Promise<unknown> {
    this.merchant = this.getActingAsEntity();
    if (this.merchant) return {};
    if (!vornNet.portfolioMode) return {};
    const stores = await vornNet.Customer.getAssociatedMerchants(this.id, { limit: 1 });
    this.merchant = stores[0];
    this.storeActingAsEntity();
    return stores;
  }

  private async loadCredits(vornNet: VornNetService, merchantId: Identifier): Promise<unknown> {
    const [account, history] = await Promise.all([
      vornNet.getMerchantRelatedInfo(merchantId),
      vornNet.getCustomerStoreCreditsHistory(merchantId),
    ]);
    this.storeCredits = account.store_credits;
    this.paymentCredits = account.payment_credits;
    this.overallCredits = account.overall_credits;
    this.referralProgram = account.referral_coupon;
    this.creditsHistory = history;
    return account;
  }
}
