/*
 * Lists, adds, deletes and marks the payment methods of shoppers and businesses. Each call finds
 * its account through `requireConsumer` or `requireBusinessUser`, works out a new list of methods
 * and hands it to `save`, which replaces the account in the session. The older calls for cards
 * share these steps but answer with the whole customer record. Accounts are copied rather than
 * changed, so one read before a save is out of date after it.
 */
import type * as Answers from '../../src/core/rest/answers';
import { refuse, ResultCode } from '../rest/envelope';
import type { Account, PaymentMethodRecord } from '../accounts/accounts';
import { nextNumber } from '../per-visit';
import { customerRecord } from '../accounts/user-records';
import { flagOf, textOf } from '../rest/request-data';
import { replaceAccount, requireBusinessUser, requireConsumer } from '../accounts/who';
import type { ApiCall, ApiRoutes } from '../rest/api';
import { bankAccountIn, newBankAccount } from './bank-accounts';
import { findStore } from '../stores/stores';
import { cardsWithoutMoney, checkProcessor, isGuest, sessionParams, takeStoredCard } from './processors';

/**
 * Finds the account that a call is about, or refuses. Passing it in lets the same code serve
 * shoppers and businesses.
 */
type WhoPays = (call: ApiCall) => Account;

const requireReceiver = (call: ApiCall): void => {
  if (!textOf(call.data['payment_receiver'])) refuse('No payment receiver was named.', ResultCode.missingParameter);
};

/**
 * Takes the complete list, not just what changed: a method missing from it is gone.
 */
const save = (
  call: ApiCall,
  account: Account,
  methods: readonly PaymentMethodRecord[],
): readonly PaymentMethodRecord[] =>
  replaceAccount(call.session, { ...account, paymentMethods: methods }).paymentMethods;

/** A card or bank account that a processor keeps. The platform has its token, and what may be shown of it. */
const methodFrom = (call: ApiCall, nonce: unknown, gateway: string): PaymentMethodRecord => {
  // Only this gateway can bring a bank account. If the nonce doesn't hold one, it is taken for a
  // card's like any other.
  const account = gateway === 'adyen' ? bankAccountIn(nonce) : undefined;
  if (account) return newBankAccount(call, account);
  const card = takeStoredCard(gateway, nonce);
  const id = nextNumber(call.session);
  const now = new Date().toISOString();
  const token = `card-${id}`;
  // The record shows nothing of this, so the token is remembered in the session for the time of
  // ordering.
  if (card.isRefusedWhenOrdering) cardsWithoutMoney(call.session).add(token);
  return {
    id,
    payment_method_token: token,
    payment_gateway: gateway,
    created_at: now,
    updated_at: now,
    is_new_payment_method: true,
    is_default_payment_method: false,
    is_expired_payment_method: false,
    can_mark_as_default_payment_method: true,
    info: {
      card_type: card.cardType,
      cardholder_name: null,
      expiration_month: card.month,
      expiration_year: card.year,
      last_4: card.last4,
    },
  };
};

/** Only the answer that adds a method calls it new. */
const notNew = (methods: readonly PaymentMethodRecord[]): readonly PaymentMethodRecord[] =>
  methods.map((method) => ({ ...method, is_new_payment_method: false }));

/**
 * Makes the handler for one kind of payer. Whatever may refuse comes before `save`, so a failed
 * call adds nothing. The older methods lose their mark first, which leaves the added one as the
 * only new one in the answer.
 */
const addMethod = (whoPays: WhoPays) => (call: ApiCall) => {
  requireReceiver(call);
  const account = whoPays(call);
  const gateway = textOf(call.data['payment_gateway']);
  // The receiver may be a store's id with an ending: `4103_merchant` looks up store 4103.
  const store = findStore(textOf(call.data['payment_receiver']).replace(/_merchant$/, ''));
  if (store) checkProcessor(call, store, gateway);
  const method = methodFrom(call, call.data['payment_method_nonce'], gateway);
  return save(call, account, [...notNew(account.paymentMethods), method]);
};

/**
 * The token is checked first because the copying below would otherwise take the mark from every
 * method and give it to none.
 */
const markDefault = (call: ApiCall, account: Account, token: string): readonly PaymentMethodRecord[] => {
  if (!account.paymentMethods.some((method) => method.payment_method_token === token)) {
    refuse('This payment method is gone.', ResultCode.notFound);
  }
  return save(
    call,
    account,
    account.paymentMethods.map((method) => ({
      ...method,
      is_default_payment_method: method.payment_method_token === token,
    })),
  );
};

const deleteMethod = (call: ApiCall, account: Account, token: string): readonly PaymentMethodRecord[] => {
  // Callers may name a method by token or by id, so `card-7` and `7` remove the same card. A list
  // that is no shorter means that nothing matched.
  const left = account.paymentMethods.filter((method) => method.payment_method_token !== token && method.id !== token);
  if (left.length === account.paymentMethods.length) refuse('This payment method is gone.', ResultCode.notFound);
  return save(call, account, left);
};

/** Stored cards and bank accounts of shoppers and of businesses, and the older calls for cards alone. */
export const paymentMethodCalls = (api: ApiRoutes): void => {
  // `as const` keeps each entry a pair, so that the loop gets a name and a function with their own
  // types. Adding is not part of the loop, since its path for businesses is built differently.
  const kinds = [
    ['customers', requireConsumer],
    ['merchants', requireBusinessUser],
  ] as const;
  for (const [kind, whoPays] of kinds) {
    const path = `payments/${kind}/payment_methods`;
    api.get<readonly Answers.PaymentMethodRecord[]>(path, (call) => {
      requireReceiver(call);
      // The method added last is stored with its mark as new, so the mark has to be taken off when
      // reading.
      return notNew(whoPays(call).paymentMethods);
    });
    api.get<Answers.PaymentSessionParams>(`${path}/session_params`, (call) => {
      // Called only for its refusal. A guest has no account to ask for and still gets the
      // parameters.
      if (!isGuest(call)) whoPays(call);
      return sessionParams(call);
    });
    api.post<Answers.Done>(`${path}/make_default`, (call) => {
      requireReceiver(call);
      markDefault(call, whoPays(call), textOf(call.data['payment_method_token']));
      return {};
    });
    api.delete<readonly Answers.PaymentMethodRecord[]>(path, (call) => {
      requireReceiver(call);
      return deleteMethod(call, whoPays(call), textOf(call.data['payment_method_id']));
    });
  }
  api.get<readonly Answers.PaymentMethodRecord[]>(
    'payments/distributors/payment_methods',
    (call) => requireBusinessUser(call).paymentMethods,
  );
  api.post<readonly Answers.PaymentMethodRecord[]>('payments/customers/payment_methods', addMethod(requireConsumer));
  api.post<readonly Answers.PaymentMethodRecord[]>(
    'merchants/:merchantId/payments/payment_methods',
    addMethod(requireBusinessUser),
  );

  api.post<unknown>('users/customer/credit_card', (call) => {
    const account = requireConsumer(call);
    const method = methodFrom(call, call.data['nonce'], 'braintree');
    save(call, account, [...account.paymentMethods, method]);
    // The account is asked for again, as the one read above still has the list without the new
    // card.
    return {
      ...customerRecord(requireConsumer(call)),
      new_card: { ...method.info, token: method.payment_method_token },
    };
  });
  api.post<unknown>('users/customer/update_credit_card', (call) => {
    const account = requireConsumer(call);
    // Without the flag nothing is changed, and the answer is the record as it stands.
    if (flagOf(call.data['is_default'])) markDefault(call, account, textOf(call.data['card_token']));
    return customerRecord(requireConsumer(call));
  });
  api.delete<unknown>('users/customer/credit_card/:token', (call) => {
    deleteMethod(call, requireConsumer(call), call.params['token'] ?? '');
    return customerRecord(requireConsumer(call));
  });
};
