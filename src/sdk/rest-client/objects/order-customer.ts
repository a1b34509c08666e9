/*
 * Turns a customer into the data that an order carries. orderCustomer completes the address and
 * refuses a consumer whose details are lacking, then paymentOf picks the payment by entityType: an
 * invoice for retailers and distributors, the chosen card for the rest.
 */
import type { OrderCustomer, OrderPayment } from '../api/order-calls';
import type { DistributorUser, MerchantAppUser } from '../records';
import type { CustomerRecord } from './customer-record';

export type FinalCustomer = OrderCustomer & { readonly storeCredits: unknown };

/** What of a customer an order is made with; a copy that came from another frame will do. */
export type OrderingCustomer = Pick<
  CustomerRecord,
  | 'id'
  | 'phone_number'
  | 'default_address'
  | 'billing_address'
  | 'cardChoice'
  | 'creditCards'
  | 'entityType'
  | 'rawEntity'
  | 'storeCredits'
>;

/**
 * Looks for the chosen value among the tokens of the stored cards. If val 'tok1' is stored, that
 * card's gateway goes along with it; if not, the result is a single pair, so type 'a' gives { a:
 * 'tok1' }.
 */
function cardPayment({ cardChoice, creditCards }: OrderingCustomer): OrderPayment {
  const { type, val } = cardChoice;
  const stored = creditCards.find(({ token }) => token === val);
  if (!stored) return { [String(type)]: val } as OrderPayment;
  return { payment_method: val!, payment_method_token: val!, payment_gateway: stored.paymentGateway };
}

/** Business users are invoiced. */
const invoicePayment = (id: unknown): OrderPayment => ({
  payment_method_token: `out_of_band_${id}`,
  payment_gateway: 'out_of_band',
});

function paymentOf(customer: OrderingCustomer): OrderPayment {
  switch (customer.entityType) {
    case 'retailer':
      return invoicePayment((customer.rawEntity as MerchantAppUser).merchant?.merchant?.id);
    case 'distributor':
      return invoicePayment((customer.rawEntity as DistributorUser).id);
    default:
      return cardPayment(customer);
  }
}

/** The customer as an order carries him. */
export function orderCustomer(customer: OrderingCustomer): FinalCustomer {
  const { id, phone_number, default_address: address, billing_address, cardChoice, storeCredits } = customer;
  // `address` is the customer's own object, not a copy, so the street_address filled in here stays
  // on him after the call.
  if (address.street && !address.street_address) address.street_address = address.street;
  const complete = Boolean(cardChoice.type && cardChoice.val && id && phone_number);
  // Business users pass without a card, because their payment is built from an id in rawEntity.
  if (customer.entityType === 'customer' && !complete) {
    throw new Error('Must include CreditCard info, UserId and PhoneNumber');
  }
  return { id, phone_number, address, billing_address, payment_method: paymentOf(customer), storeCredits };
}
