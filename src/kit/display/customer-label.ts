import type { CustomerModel } from '../../core/models/customer';

/** The signed-in customer, and the business that he buys for now: he may have several. */
export const customerLabel = ({ merchant, name, email }: CustomerModel): string =>
  [merchant?.name, name, email].filter(Boolean).join(' / ');
