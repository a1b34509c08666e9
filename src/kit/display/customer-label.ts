import type { CustomerModel } from '../../core/models/customer';

/** Who is signed in. Whoever buys for several businesses has to see for which one he does now. */
export const customerLabel = ({ merchant, name, email }: CustomerModel): string =>
  [merchant?.name, name, email].filter(Boolean).join(' / ');
