import type { PaymentMethod } from '../../shared/payment-method';

/** A means of payment in one line, such as "Visa **** 1111 12/27". Those that are no card go by their own name. */
export const creditCardFormat = (method: PaymentMethod): string =>
  method.ownName ?? [method.typeName, method.formattedNumber(false), method.formattedExp].filter(Boolean).join(' ');
