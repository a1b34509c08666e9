import { signal } from '@angular/core';
import { formatMoney } from '../../kit/display/money.pipe';
import { isBlank } from '../../kit/utilities/blank';
import { Logger } from '../../shared/logger';

/** What a store's record says about the use of credit. */
export interface StoreCreditFields {
  readonly store_credit_points_mode?: boolean | null;
  readonly allow_store_credit_use?: boolean | null;
  /** The customer decides whether to use it. */
  readonly user_defined_store_credit?: boolean | null;
  /** Below it the credit can't be used. */
  readonly minimum_store_credit_amount?: number | null;
}

type Store = StoreCreditFields | null | undefined;

/** What a customer can do with his credit at a store, and his choice to do so. */
export class StoreCredit {
  private readonly isChosen = signal(false);

  constructor(private readonly customer: () => { readonly storeCredits?: number | null } | null | undefined) {}

  getStoreCredits(): number {
    return this.customer()?.storeCredits || 0;
  }

  hasStoreCredit(): boolean {
    return this.getStoreCredits() > 0;
  }

  getMerchantMinimumStoreCredit(merchant: Store): number | undefined {
    if (!isBlank(merchant)) return merchant!.minimum_store_credit_amount ?? 0;
    Logger.error("Can't getMerchantMinimumStoreCredit - no merchant data.");
    return undefined;
  }

  missingStoreCredits(merchant: Store): number {
    const minimum = this.getMerchantMinimumStoreCredit(merchant);
    return minimum ? Math.max(minimum - this.getStoreCredits(), 0) : 0;
  }

  canUseStoreCredits(merchant: Store): boolean {
    return this.hasStoreCredit() && this.missingStoreCredits(merchant) === 0;
  }

  canPayWithStoreCredits(merchant: Store): boolean {
    return merchant?.allow_store_credit_use === true;
  }

  setStoreCredit(isChosen: boolean): void {
    this.isChosen.set(isChosen);
  }

  shouldUseStoreCredit(merchant: Store): boolean {
    if (isBlank(merchant)) return false;
    return this.canUseStoreCredits(merchant) && (!merchant!.user_defined_store_credit || this.isChosen());
  }

  /** How far the customer is on his way to the minimum, in percent. */
  getStoreCreditProgress(merchant: Store): number {
    const minimum = this.getMerchantMinimumStoreCredit(merchant);
    return minimum ? Math.min((100 * Math.max(this.getStoreCredits(), 0)) / minimum, 100) : 100;
  }

  /** In money, or in the store's points. */
  formatStoreCredit(amount: number, merchant: Store, hideSymbol = false): string {
    if (!merchant?.store_credit_points_mode) return formatMoney(amount);
    const points = String(Math.floor(amount));
    return hideSymbol ? points : `${points} Points`;
  }

  getStoreCreditFormatted(merchant: Store, hideSymbol?: boolean): string {
    return this.formatStoreCredit(this.getStoreCredits(), merchant, hideSymbol);
  }

  getMerchantMinimumStoreCreditFormatted(merchant: Store): string {
    return this.formatStoreCredit(this.getMerchantMinimumStoreCredit(merchant) ?? 0, merchant);
  }

  missingStoreCreditsFormatted(merchant: Store, hideSymbol?: boolean): string {
    return this.formatStoreCredit(this.missingStoreCredits(merchant), merchant, hideSymbol);
  }
}
