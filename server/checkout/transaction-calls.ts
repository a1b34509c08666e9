/*
 * Connects the checkout routes to the code that prices, schedules and places orders. Handlers
 * resolve the store or the buyer first, so an unknown store is refused before its terms are read.
 * The routes in the loop answer GET and POST with the same handlers, while guest sessions and
 * purchases accept only POST. Guest sessions leave an entry in the session's sentCodes under a key
 * made from their token.
 */
import type * as Answers from '../../src/core/rest/answers';
import { keptAccounts, sentCodes } from '../accounts/accounts';
import { nextNumber } from '../per-visit';
import type { ApiCall, ApiRoutes } from '../rest/api';
import { refuse, ResultCode } from '../rest/envelope';
import { recordOf, textOf } from '../rest/request-data';
import { termsOf } from '../stores/store-terms';
import { findStore } from '../stores/stores';
import { guestKey, requireBuyer, totalFor } from './buyers';
import { placeOrderOnce } from './order-placing';
import { isOnlyPlanned } from './order-total';
import { deliveryTimes, extrasOf, pickupDays } from './order-terms';

/**
 * Returns the id of a store that exists, which deliveryTimes and pickupDays rely on when they look
 * it up again.
 */
const storeIdOf = (call: ApiCall): string =>
  findStore(textOf(call.data['merchant_id']))?.id ?? refuse('We don’t know this store.', ResultCode.notFound);

const openGuestSession = (call: ApiCall) => {
  const guest = recordOf(call.data['guest_customer']);
  const email = textOf(guest['email_address']).trim();
  // Keeps the last ten digits, so spaces, brackets and a leading country code 1 make no
  // difference.
  const phone = textOf(guest['phone_number']).replace(/\D/g, '').slice(-10);
  if (!email && !phone) return { valid_token: false, error_message: 'Enter an email address or a phone number.' };
  const known = [...keptAccounts(call.session).values()].find(
    (account) =>
      account.kind === 'consumer' &&
      ((email !== '' && account.email === email.toLowerCase()) || account.phone_number.slice(-10) === phone),
  );
  if (known) {
    // The phone goes before the email when both match, and decides which contact the client gets
    // for the next step.
    const byPhone = known.phone_number.slice(-10) === phone;
    return {
      valid_token: false,
      error_message: 'You have an account with us. Please confirm that it is you.',
      next_action: byPhone ? 'mobile_2fa' : 'email_2fa',
      next_action_details: byPhone ? { phone_number: known.phone_number } : { email_address: known.email },
    };
  }
  const token = `guest-${nextNumber(call.session)}`;
  // Keeps the contact on the server; the client gets only the token. The email is preferred when
  // both were given.
  sentCodes(call.session).set(guestKey(token), email || phone);
  return { valid_token: true, guest_customer_token: token };
};

/** Totals, times and purchases. The older client reads with GET what the newer one posts. */
export const transactionCalls = (api: ApiRoutes): void => {
  const total = (call: ApiCall) => {
    // The draft holds whole store and product records for use on the server, so it is taken out of
    // the answer.
    const { draft: _draft, ...answer } = totalFor(call, requireBuyer(call));
    return answer;
  };
  const orderOptions = (call: ApiCall) => ({
    order_options: extrasOf(storeIdOf(call), textOf(call.data['offer_type'])),
  });

  for (const method of ['get', 'post'] as const) {
    api[method]<Answers.OrderTotals>('transactions/get_total', total);
    api[method]<Answers.OrderOptions>('transactions/order_options', orderOptions);
    api[method]<readonly Answers.ScheduleWindow[]>('transactions/delivery_times', (call) => {
      const address = recordOf(recordOf(call.data['customer'])['address']);
      // Drops 'Now' for the ZIP code where checkDelivery would refuse an order without a window.
      // Planned windows stay.
      return deliveryTimes(storeIdOf(call)).filter((window) => window !== 'Now' || !isOnlyPlanned(address));
    });
    api[method]<readonly Answers.ScheduleWindow[]>('transactions/pickup_days', (call) => pickupDays(storeIdOf(call)));
  }
  api.post<Answers.GuestSession>('transactions/guest_customer_session', openGuestSession);
  api.post<Answers.PlacedOrder>('transactions', placeOrderOnce);
  api.get<Answers.CheckoutConfig>(':entity/checkout/config', (call) => ({
    steps_config: termsOf(call.entity.id).checkoutSteps,
  }));
};
