import { CustomerModel, type CustomerSource, alike } from '../models/customer';

const USES = ['default_address', 'billing_address'] as const;

/** The customer after a change of his address lists. What has left them gets neither goods nor bills any more. */
export function withAddresses(customer: CustomerModel, change: CustomerSource): CustomerModel {
  const changed = customer.withDetails(change);
  const isKnown = ({ addresses, billingAddresses }: CustomerModel, id: unknown) =>
    [...addresses, ...billingAddresses].some((address) => alike(address.id, id));
  const gone = USES.filter((use) => {
    const id = changed[use]?.id;
    return isKnown(customer, id) && !isKnown(changed, id);
  });
  return Object.assign(changed, Object.fromEntries(gone.map((use) => [use, undefined])));
}
