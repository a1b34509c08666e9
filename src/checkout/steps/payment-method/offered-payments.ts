import type { ConfigReader } from '../../../core/configuration/config-reader';
import type { CustomerModel } from '../../../core/models/customer';
import type { CheckoutStatus } from '../../../kit/steps/checkout-status';
import { PaymentMethod } from '../../../shared/payment-method';

const NEW_CARD = 'Credit Card';

/** Stands for the card in a guest's form, which is read when he orders. */
export const isNewCard = ({ cardType }: PaymentMethod): boolean => cardType === NEW_CARD;

/** Nothing where there is nothing to pay, too. */
export const chosenPayment = ({ checkoutData: { credit_card } }: CheckoutStatus): PaymentMethod | undefined =>
  credit_card instanceof PaymentMethod ? credit_card : undefined;

/** All that the customer can pay with. Guests have nothing stored; their new cards only some processors take. */
export function offeredPayments(
  customer: CustomerModel,
  config: ConfigReader,
  useWalletPayments = true,
): readonly PaymentMethod[] {
  const methods = customer.usablePaymentMethods(config, { useWalletPayments });
  const gateway = config.currentPaymentGatewayName ?? '';
  const takesNewCard = PaymentMethod.CREDIT_CARD_NONCE_GATEWAYS.includes(gateway);
  if (!customer.isGuestCustomerCheckout || !takesNewCard) return methods;
  return [...methods, PaymentMethod.createCreditCardNonce(gateway, { brand: NEW_CARD })];
}

/**
 * The means of payment in force: the one that was chosen as long as it is there, else the customer's default one, else
 * the only one that could be meant. Guests, who have none, begin with the first that is offered. Nobody pays with an
 * expired card.
 */
export function paymentInForce(
  offered: readonly PaymentMethod[],
  chosen?: string,
  isGuest = false,
): PaymentMethod | undefined {
  const methods = offered.filter(({ isExpired }) => !isExpired);
  const found = methods.find(({ identifier }) => chosen !== undefined && identifier === chosen);
  if (found) return found;
  const preferred = methods.find(({ isDefault }) => isDefault);
  if (preferred) return preferred;
  const stored = methods.filter(({ isDigitalWallet }) => !isDigitalWallet);
  if (isGuest || !stored.length) return methods[0];
  return stored.length === 1 ? stored[0] : undefined;
}
