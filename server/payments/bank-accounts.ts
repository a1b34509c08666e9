/*
 * Turns bank accounts from a form into payment methods, and lets a business verify them.
 * `bankAccountIn` recognises such an account and `newBankAccount` checks and records it, still
 * without verification data. Both API calls change that data through `verify`, which saves the
 * account as a whole. Verifying by a charge takes both calls in order: the first gives out a
 * transaction id, and the second must name it together with the amount.
 */
import type * as Answers from '../../src/core/rest/answers';
import type { PaymentMethodRecord } from '../accounts/accounts';
import { replaceAccount, requireBusinessUser } from '../accounts/who';
import { nextNumber, perVisit } from '../per-visit';
import type { ApiCall, ApiRoutes } from '../rest/api';
import { refuse, ResultCode } from '../rest/envelope';
import { listOf, numberOf, recordOf, textOf } from '../rest/request-data';

type Fields = Readonly<Record<string, unknown>>;

/** Charged to every bank account that is to be verified. */
const SMALL_CHARGE = 0.37;
const TRIES = 3;

/**
 * Counts by transaction id, so a new charge starts again at zero.
 */
const wrongAmounts = perVisit(() => new Map<string, number>());

/** What the form for bank accounts sends in the place of a processor's token. */
export const bankAccountIn = (nonce: unknown): Fields | undefined => {
  // A nonce that isn't JSON, or is JSON of another type, gives undefined rather than an error, so
  // that the caller can go on and treat it as a card's token.
  try {
    const sent = recordOf(JSON.parse(textOf(nonce)));
    return sent['type'] === 'ach' ? sent : undefined;
  } catch {
    return undefined;
  }
};

/**
 * All checks come before `nextNumber`, so a refused account uses up no id. Of the account number
 * only the last four digits are kept, while the routing number stays whole. The prefix `bank-` of
 * the token matters: `verify` accepts no other.
 */
export const newBankAccount = ({ session }: ApiCall, account: Fields): PaymentMethodRecord => {
  const number = textOf(account['bankAccountNumber']);
  const routing = textOf(account['bankLocationId']);
  const { street, city, stateOrProvince, postalCode, country } = recordOf(account['billingAddress']);
  if (!/^\d{4,}$/.test(number) || !/^\d{9}$/.test(routing)) refuse('The bank does not know this account.');
  if (![street, city, stateOrProvince, postalCode].every(Boolean) || country !== 'US') {
    refuse('The billing address is not complete.', ResultCode.missingParameter);
  }
  if (!textOf(recordOf(account['QZ_additionalData'])['accountPhoneNumber'])) {
    refuse('The phone number is missing.', ResultCode.missingParameter);
  }
  const id = nextNumber(session);
  const now = new Date().toISOString();
  return {
    id,
    payment_method_token: `bank-${id}`,
    payment_gateway: 'adyen',
    created_at: now,
    updated_at: now,
    is_new_payment_method: true,
    is_default_payment_method: false,
    is_expired_payment_method: false,
    can_mark_as_default_payment_method: false,
    info: {
      card_type: 'ach',
      cardholder_name: textOf(account['ownerName']),
      last_4: number.slice(-4),
      routing_number: routing,
      bank_name: 'Ellery Savings',
    },
  };
};

/**
 * `change` gets the method as it stands and returns its new verification data. It runs before
 * anything is saved, so a refusal inside it leaves the account as it was. The token of a card is
 * refused just like one that doesn't exist.
 */
const verify = (call: ApiCall, change: (method: PaymentMethodRecord) => PaymentMethodRecord['verification_data']) => {
  const account = requireBusinessUser(call);
  const token = textOf(call.data['payment_method_token']);
  const method = account.paymentMethods.find((one) => one.payment_method_token === token);
  if (!method || !token.startsWith('bank-')) return refuse('This bank account is gone.', ResultCode.notFound);
  const verification_data = change(method);
  const paymentMethods = account.paymentMethods.map((one) => (one === method ? { ...one, verification_data } : one));
  replaceAccount(call.session, { ...account, paymentMethods });
  return verification_data;
};

const state = (verification_status: string, more: object = {}) => ({
  verification_status,
  state_details: { timestamp: new Date().toISOString(), ...more },
});

const isFile = (file: unknown): boolean => textOf(recordOf(file)['data']).startsWith('data:');

/** The two ways in which a business proves that a bank account is its own. */
export const bankAccountCalls = (api: ApiRoutes): void => {
  api.post<Answers.Done>('payments/merchants/payment_method_verification/owner_verification', (call) => {
    if (!textOf(call.data['payment_receiver'])) refuse('No payment receiver was named.', ResultCode.missingParameter);
    const { type, documents, signature } = recordOf(call.data['verification_data']);
    verify(call, () => {
      // The new id replaces any earlier verification data, so a charge asked for before can no
      // longer be confirmed.
      if (type === 'transaction') return { ...state('pending'), transaction_id: `charge-${nextNumber(call.session)}` };
      if (type !== 'documents' || !listOf(documents).every(isFile) || !isFile(signature)) {
        return refuse('A document and a signature are needed.', ResultCode.missingParameter);
      }
      return state('pending');
    });
    return {};
  });
  api.post<Answers.Done>(
    'merchants/:merchantId/payments/payment_method_verification/owner_transaction_verification',
    (call) => {
      const charge = textOf(call.data['transaction_id']);
      const tries = wrongAmounts(call.session);
      const isRight = numberOf(call.data['amount'], 0) === SMALL_CHARGE;
      // Worked out here but stored only once the charge is known to match, so tries against a
      // wrong id are not counted. A right amount adds nothing.
      const wrong = (tries.get(charge) ?? 0) + (isRight ? 0 : 1);
      const result = verify(call, ({ verification_data: before }) => {
        if (!charge || before?.transaction_id !== charge)
          return refuse('There is no such charge.', ResultCode.notFound);
        tries.set(charge, wrong);
        if (isRight) return state('verified');
        // After two wrong amounts the data stays as it was. The third makes `wrong` 3, which is no
        // longer below `TRIES`, and the new state has no transaction id, so later tries find no
        // charge.
        return wrong < TRIES ? before : state('declined', { latest_decline_reason: 'Wrong amount, three times' });
      });
      // This refusal has to stay outside the callback: by now `verify` has saved, and a declined
      // state must outlast the error.
      if (result?.verification_status !== 'verified') refuse('This is not the amount that was charged.');
      return {};
    },
  );
};
