/*
 * Builds payment terms from small literal links and compares several getters at once, as arrays in
 * a fixed order.
 */
import { expect, it } from 'vitest';
import { SupplyLinkPaymentConfig } from './supply-link-payment-config';

it('asks for the verification of bank accounts as the link says, unless the business is exempted', () => {
  const settings = { require_payment_method_verification: true, use_micro_verification: true };
  const verification = (exempted: boolean) => {
    const terms = new SupplyLinkPaymentConfig({
      b2b_payment_settings: settings,
      entity_metadata: { allow_adding_ach_without_verification: exempted },
    });
    return [terms.requiresAchVerification, terms.useMicroTransactionVerification];
  };
  // With the exemption the second flag falls too, though its own setting stays true, because it is
  // derived from the first.
  expect([verification(false), verification(true)]).toEqual([
    [true, true],
    [false, false],
  ]);
});

it('allows what the link names, and nothing without a link', () => {
  const allowed = (types?: string[]) => {
    // Without types the constructor gets undefined, not a link with an empty list; paysElsewhere
    // depends on that difference.
    const terms = new SupplyLinkPaymentConfig(types && { entity_metadata: { allowed_payment_method_types: types } });
    const { canVaultAch, canVaultCreditCards, canUseOutOfBand, invoicePaymentAllowed, paysElsewhere } = terms;
    return [canVaultAch, canVaultCreditCards, canUseOutOfBand, invoicePaymentAllowed, paysElsewhere];
  };
  expect(allowed(['ach'])).toEqual([true, false, false, true, false]);
  expect(allowed(['card', 'out_of_band'])).toEqual([false, true, true, true, false]);
  // "check" matches none of the three known types, so invoices can't be paid here, and as a link
  // exists, paysElsewhere is true.
  expect(allowed(['check'])).toEqual([false, false, false, false, true]);
  expect(allowed()).toEqual([false, false, false, false, false]);
});
