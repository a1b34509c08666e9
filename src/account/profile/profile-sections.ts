import type { Type } from '@angular/core';
import type { CustomerModel } from '../../core/models/customer';

interface ProfileSection {
  readonly load: () => Promise<Type<unknown>>;
  readonly inputs?: (customer: CustomerModel) => Readonly<Record<string, unknown>>;
}

/** What the account page shows for each of its options, by the option's key. */
export const PROFILE_SECTIONS: Readonly<Record<string, ProfileSection>> = {
  my_subscriptions: {
    load: () => import('../subscriptions/my-subscriptions.component').then((module) => module.MySubscriptionsComponent),
  },
  edit_subscription_item: {
    load: () =>
      import('../subscriptions/edit-subscription-item.component').then(
        (module) => module.EditSubscriptionItemComponent,
      ),
    inputs: (customer) => ({ customer }),
  },
  invoices: {
    load: () => import('../invoices/invoices.component').then((module) => module.InvoicesComponent),
  },
  banking: {
    load: () => import('../banking/profile-banking.component').then((module) => module.ProfileBankingComponent),
    inputs: (customer) => ({ customer }),
  },
};
