import { effect, inject } from '@angular/core';
import { CustomerManager } from '../../../core/customer/customer-manager';
import type { AddressRecord } from '../../../core/models/address';
import type { CustomerModel } from '../../../core/models/customer';
import { sameId } from '../../../core/models/same-id';
import { Logger } from '../../../shared/logger';
import { CheckoutVisit } from '../../framework/checkout-visit';

/**
 * Where a customer's orders go by default. One that he adds for an order becomes that; but many say only afterwards that
 * all this is a gift, and they have not moved there.
 */
export function formerDefaultAddress() {
  const customers = inject(CustomerManager);
  const visit = inject(CheckoutVisit);
  let before: Partial<Pick<CustomerModel, 'id' | 'default_address'>> = {};
  let added: AddressRecord | undefined;
  effect(() => {
    const { id, default_address } = visit.customer();
    if (!before.default_address || !sameId(id, before.id)) before = { id, default_address };
  });

  return {
    noteAdded: (address: AddressRecord): void => void (added = address),
    /** As it was before this order. */
    restore(): void {
      const { default_address: former } = before;
      const isReplaced = sameId(added?.id, visit.customer().default_address?.id) && !sameId(added?.id, former?.id);
      added = undefined;
      if (!former || !isReplaced) return;
      customers
        .setDefaultAddress(former)
        .catch((failure: unknown) => Logger.error('The default address stays the one of a gift', failure));
    },
  };
}
