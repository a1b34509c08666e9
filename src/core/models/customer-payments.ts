import type { PaymentKind } from '../../shared/payment-kind';
import { PaymentMethod } from '../../shared/payment-method';
import type { ConfigReader } from '../configuration/config-reader';
import type { CustomerModel } from './customer';
import type { SupplyLinkPaymentConfig } from './supply-link-payment-config';

export interface UsableMethodsOptions {
  /** Whether to offer the wallets that the browser and the store allow. */
  readonly useWalletPayments?: boolean;
  /** Whether bank accounts count that still have to be verified. */
  readonly allowUnverified?: boolean;
}

export { PaymentMethod };

export const toPaymentMethods = (list: unknown): PaymentMethod[] =>
  Array.isArray(list) ? list.map((method: PaymentMethod) => new PaymentMethod(method)) : [];

/** Wallets are not stored: an entry of the list stands for each one until the customer pays with it. */
function offeredWallets(customer: CustomerModel, methods: PaymentMethod[], gateway: string, config: ConfigReader) {
  const { allowApplePay, allowGooglePay } = config.externalPayments;
  const wallets: PaymentMethod[] = [];
  if (allowApplePay && !methods.some((method) => method.isApplePay)) {
    wallets.push(PaymentMethod.createApplePay(customer, gateway, 'fake'));
  }
  if (allowGooglePay && !methods.some((method) => method.isGooglePay)) {
    wallets.push(PaymentMethod.createGooglePay(customer, gateway, 'fake'));
  }
  return wallets;
}

/** What a business may pay with, as its supply link with the store says. */
const ALLOWED: Readonly<Record<PaymentKind, keyof SupplyLinkPaymentConfig | undefined>> = {
  card: 'canVaultCreditCards',
  bankAccount: 'canVaultAch',
  invoice: 'canUseOutOfBand',
  googlePay: undefined,
  applePay: undefined,
  olderBankAccount: undefined,
  giftBalance: undefined,
  unknown: undefined,
};

function allowedByLink(
  method: PaymentMethod,
  gateway: string | undefined,
  terms: SupplyLinkPaymentConfig,
  allowUnverified: boolean,
): boolean {
  const term = ALLOWED[method.kind];
  if (!term || !terms[term]) return false;
  // Nobody has to process a wish to be billed.
  if (method.isOutOfBand) return true;
  const isVerified = !method.isAch || !terms.requiresAchVerification || method.isVerified;
  return method.paymentGateway === gateway && (isVerified || allowUnverified);
}

/** The means of payment that a list may offer: a consumer's all, a business's as its supply link with the store says. */
export function usablePaymentMethods(
  customer: CustomerModel,
  config: ConfigReader | undefined,
  { useWalletPayments = true, allowUnverified = false }: UsableMethodsOptions,
): PaymentMethod[] {
  const methods = [...(customer.creditCards ?? [])];
  const gateway = config?.currentPaymentGatewayName;
  if (customer.isCustomerOrGuestCustomer) {
    const paysByWallet = useWalletPayments && gateway && PaymentMethod.WALLET_GATEWAYS.includes(gateway);
    return paysByWallet ? [...methods, ...offeredWallets(customer, methods, gateway, config)] : methods;
  }
  if (!config || customer.isDistributorUser) return [];
  const terms = config.paymentMethodsConfig;
  return methods.filter((method) => allowedByLink(method, gateway, terms, allowUnverified));
}
