/*
 * Turns account changes into REST calls and copies the answers into the inherited fields. Address
 * calls go through two private helpers, which replace a list and the fields derived from it; card
 * calls replace `creditCards` with freshly wrapped records. Refusals surface in two ways: address
 * changes and card additions resolve to the answer with its nonzero `result`, while
 * `setDefaultCard` and `updateCustomer` reject with that answer.
 */
import { PaymentMethod, type CardRecord, type PaymentMethodRecord } from '../../../shared/payment-method';
import type { Envelope } from '../../../shared/result-codes';
import type { AddressList, NewPaymentMethod } from '../api/account-calls';
import { restClient } from '../published-client';
import type { Address, CustomerAnswer, Identifier } from '../records';
import { CustomerRecord } from './customer-record';

/**
 * A missing list counts as an empty one, so an optional field of an answer can be passed straight
 * in.
 */
export const paymentMethods = (
  records: readonly (PaymentMethodRecord | CardRecord)[] | null | undefined,
): PaymentMethod[] => (records ?? []).map((record) => new PaymentMethod(record));

type AddressAnswer = Envelope<AddressList>;

/**
 * Everything that a signed-in customer can change. The fields follow the server's answers; a refused answer leaves them
 * as they were.
 */
export class CustomerAccount extends CustomerRecord {
  addDeliveryAddress(address: Address, params?: object): Promise<AddressAnswer> {
    return this.withDeliveryAddresses(restClient().addDeliveryAddress(address, params));
  }

  addBillingAddress(address: Address, params?: object): Promise<AddressAnswer> {
    return this.withBillingAddresses(restClient().addBillingAddress(address, params));
  }

  editDeliveryAddress(id: Identifier, changes: Partial<Address>): Promise<AddressAnswer> {
    return this.withDeliveryAddresses(restClient().editDeliveryAddress(id, changes));
  }

  editBillingAddress(id: Identifier, changes: Partial<Address>): Promise<AddressAnswer> {
    return this.withBillingAddresses(restClient().editBillingAddress(id, changes));
  }

  deleteDeliveryAddress(id: Identifier): Promise<AddressAnswer> {
    return this.withDeliveryAddresses(restClient().deleteDeliveryAddress(id));
  }

  deleteBillingAddress(id: Identifier): Promise<AddressAnswer> {
    return this.withBillingAddresses(restClient().deleteBillingAddress(id));
  }

  /** Stores the card behind a one-time reference, or a method of the payments API. */
  addCreditCard(method: string | NewPaymentMethod): Promise<Envelope<CustomerAnswer | PaymentMethodRecord[]>> {
    // An object without `payment_gateway` goes the way of a string, to `storeCard`.
    return typeof method === 'object' && method.payment_gateway ? this.storeMethod(method) : this.storeCard(method);
  }

  private async storeCard(nonce: unknown): Promise<Envelope<CustomerAnswer>> {
    const answer = await restClient().addCreditCard(nonce as string);
    if (answer.result === 0) this.creditCards = paymentMethods(answer.data.customer_user.credit_cards);
    return answer;
  }

  private storeMethod(method: NewPaymentMethod): Promise<Envelope<PaymentMethodRecord[]>> {
    // Outside the promise: a method without a receiver is the caller's mistake, and told at once.
    const request = restClient().paymentMethods.store(method);
    return Promise.resolve(request).then((answer) => {
      // Here `data` is itself the list of methods; `storeCard` finds its cards under
      // `customer_user`.
      if (answer.result === 0) this.creditCards = paymentMethods(answer.data);
      return answer;
    });
  }

  /** Screens show the choice at once. When it does not come about, they show the old one again. */
  async setDefaultCard(token: string): Promise<CustomerAnswer> {
    // Pairs each card object with its old mark, so `restore` reaches these very objects even if
    // `creditCards` was replaced while the request ran. A mark that was undefined comes back as
    // undefined, not as false.
    const before = this.creditCards.map((card) => [card, card.default] as const);
    const restore = () => before.forEach(([card, marked]) => (card.default = marked));
    this.creditCards.forEach((card) => (card.default = card.token === token));
    let answer: Envelope<CustomerAnswer>;
    try {
      answer = await restClient().updateCreditCard(token, { is_default: true });
    } catch (failure) {
      restore();
      throw failure;
    }
    if (answer.result !== 0) {
      restore();
      // Rejects with the whole answer, so that the caller can read its `result`.
      throw answer;
    }
    const user = answer.data.customer_user;
    // A user without `credit_cards` empties the list. With no user at all, `setUserInClient`
    // returns early and the cards keep the marks set above.
    this.setUserInClient(user, paymentMethods(user?.credit_cards));
    return answer.data;
  }

  /** The stored card that was chosen for the checkout; nothing when a new one was. */
  currentCardDetails(): PaymentMethod | undefined {
    // For a stored card `val` is its token. The nonce of a new card matches no token, so the
    // search gives undefined; an unset or empty `val` throws instead.
    const chosen = this.cardChoice.val;
    if (!chosen) throw new Error('No Card Selected');
    return this.creditCards.find(({ token }) => token === chosen);
  }

  usablePaymentMethods(_configuration?: unknown): PaymentMethod[] {
    // This is the live array, not a copy: a caller that sorts or empties it changes the customer.
    return this.creditCards;
  }

  canVaultPaymentMethodsAtCheckout(_configuration?: unknown): boolean {
    return true;
  }

  async getMerchantRelatedInfo(merchantId: Identifier) {
    const { data } = await restClient().getMerchantRelatedInfo(merchantId);
    // Null `data` makes both fields undefined, not null.
    this.storeCredits = data?.store_credits;
    this.referralProgram = data?.referral_coupon;
    return data;
  }

  /** Lets the store send messages to this phone. */
  async associateToMerchant(merchantId: Identifier, pushToken?: string): Promise<unknown> {
    return (await restClient().associateToMerchant(merchantId, pushToken)).data;
  }

  async updateCustomer(field: string, value: unknown): Promise<CustomerAnswer> {
    const answer = await restClient().updateCustomer(field, value);
    if (answer.result !== 0) throw answer;
    // No card list is passed on, so `creditCards` stays as it is.
    this.setUserInClient(answer.data.customer_user);
    return answer.data;
  }

  private async withDeliveryAddresses(request: Promise<AddressAnswer>): Promise<AddressAnswer> {
    const answer = await request;
    // Besides the list, this derives `default_address`, `billing_address` and `allAddresses` anew;
    // a list without marked entries leaves both single addresses empty.
    if (answer.result === 0) this.takeDeliveryAddresses(answer.data.addresses);
    return answer;
  }

  private async withBillingAddresses(request: Promise<AddressAnswer>): Promise<AddressAnswer> {
    const answer = await request;
    // Leaves `default_address` alone, and takes `billing_address` from the entry marked `default`,
    // not from `default_billing_address`.
    if (answer.result === 0) this.takeBillingAddresses(answer.data.addresses);
    return answer;
  }
}
