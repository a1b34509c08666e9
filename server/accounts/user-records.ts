import type { Account, PaymentMethodRecord } from './accounts';
import { textOf, textsOf, type RequestData } from '../rest/request-data';
import { SUPPLIED_STORES, type SuppliedStore } from '../stores/supplied-stores';

/** The two names in the one that people give. */
export const namesIn = (data: RequestData): Partial<Account> => {
  const [first_name = '', ...others] = textOf(data['name']).trim().split(/\s+/);
  return data['name'] === undefined ? {} : { first_name, last_name: others.join(' ') };
};

/** Stored cards in the older form. */
const olderCard = (method: PaymentMethodRecord) => ({
  ...method.info,
  token: method.payment_method_token,
  default: method.is_default_payment_method,
});

/** Whether the store may send its offers as text messages. */
export const wantsTexts = ({ notifications }: Account): boolean =>
  textsOf(notifications['promotional_channels']).includes('sms');

/** The account of a shopper: who signs in (`customer_user`) and whom the store knows (`customer_info`). */
export const customerRecord = (account: Account) => {
  const deliveryAddress = account.addresses.find((address) => address.default) ?? account.addresses[0];
  return {
    customer_user: {
      id: `5${account.id}`,
      email: account.email,
      credit_cards: account.paymentMethods.map(olderCard),
      customer_info: {
        id: account.id,
        name: `${account.first_name} ${account.last_name}`.trim(),
        first_name: account.first_name,
        last_name: account.last_name,
        email: account.email,
        phone_number: account.phone_number,
        image: account.image,
        date_of_birth: account.date_of_birth,
        sms_marketing: wantsTexts(account),
        confirmed_at: account.confirmed_at,
        addresses: account.addresses,
        billing_addresses: account.billingAddresses,
        default_address: deliveryAddress ?? null,
        billing_address:
          account.addresses.find((address) => address.default_billing_address) ??
          account.billingAddresses.find((address) => address.default) ??
          deliveryAddress ??
          null,
      },
    },
  };
};

/** A business that the user may act for. */
export const tradeCustomer = ({ ownStore }: Account, id: string | undefined): SuppliedStore | undefined =>
  ownStore?.id === id ? ownStore : SUPPLIED_STORES.find((store) => store.id === id);

/** A business user; a bar's own people come with the business that they act for. */
export const businessUserRecord = (account: Account, actingFor: string | undefined) => {
  const { id, first_name, last_name, email, role, confirmed_at, image } = account;
  const name = `${first_name} ${last_name}`.trim();
  const { phone_number: phone, date_of_birth } = account;
  const record = { id, first_name, last_name, name, email, phone, date_of_birth, role, confirmed_at, image };
  if (account.kind === 'distributorUser') return record;
  return { merchant_app_user: { ...record, merchant: { merchant: tradeCustomer(account, actingFor) ?? null } } };
};
