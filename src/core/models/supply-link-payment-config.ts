import type { B2bPaymentSettings, SupplyLinkData, SupplyLinkMetadata } from '../../shared/global-config';

/** Which means of payment a business customer may use and store, by the terms of its supply link with the store. */
export class SupplyLinkPaymentConfig {
  readonly supplyLinkMetadata: SupplyLinkMetadata;

  constructor(readonly supplyLinkData: SupplyLinkData | null | undefined) {
    this.supplyLinkMetadata = supplyLinkData?.entity_metadata ?? {};
  }

  get requiresAchVerification(): boolean {
    return (
      this.hasSetting('require_payment_method_verification') &&
      !this.supplyLinkMetadata.allow_adding_ach_without_verification
    );
  }

  get useMicroTransactionVerification(): boolean {
    return this.requiresAchVerification && this.hasSetting('use_micro_verification');
  }

  get allowedPaymentMethodsTypes(): ReadonlySet<string> {
    return new Set(this.supplyLinkMetadata.allowed_payment_method_types ?? []);
  }

  get canVaultAch(): boolean {
    return this.allowedPaymentMethodsTypes.has('ach');
  }

  get canUseOutOfBand(): boolean {
    return this.allowedPaymentMethodsTypes.has('out_of_band');
  }

  get canVaultCreditCards(): boolean {
    return this.allowedPaymentMethodsTypes.has('card');
  }

  get canVaultAchOrCreditCard(): boolean {
    return this.canVaultAch || this.canVaultCreditCards;
  }

  /** Bank accounts are added and verified in the profile; a checkout can't wait for that. */
  readonly canVaultAchAtCheckout = false;

  get canVaultAnyPaymentMethodAtCheckout(): boolean {
    return this.canVaultCreditCards;
  }

  get approvedForPayments(): boolean {
    return Boolean(this.supplyLinkMetadata.approved_for_payments);
  }

  get invoicePaymentAllowed(): boolean {
    return this.canVaultAchOrCreditCard || this.canUseOutOfBand;
  }

  /** A business that may only send checks has nothing to choose here. */
  get paysElsewhere(): boolean {
    return Boolean(this.supplyLinkData) && !this.invoicePaymentAllowed;
  }

  private hasSetting(name: keyof B2bPaymentSettings): boolean {
    return Boolean(this.supplyLinkData?.b2b_payment_settings?.[name]);
  }
}
