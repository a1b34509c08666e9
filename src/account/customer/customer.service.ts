import { InjectionToken, inject } from '@angular/core';
import { type Members, membersOf } from '../../core/state/members-of';
import { CustomerAddresses } from './customer-addresses';
import { CustomerPages } from './customer-pages';
import { CustomerOfPage } from './customer-of-page';
import { CustomerSignUp } from './customer-sign-up';
import { PaymentChoice } from './payment-choice';
import { ProfileEditing } from './profile-editing';
import { StoreCredit } from './store-credit';

export interface CustomerService
  extends
    Members<CustomerOfPage>,
    Members<CustomerSignUp>,
    Members<CustomerAddresses>,
    Members<StoreCredit>,
    Members<CustomerPages>,
    Members<PaymentChoice>,
    Members<ProfileEditing> {}

/**
 * The page's customer for the screens of the phone app and of frames, all parts of which stand on
 * `CustomerManager`. The frames of a merchant's page, whose customer belongs to the page, provide
 * `CustomerWidgetService` in its place.
 */
export const CustomerService = new InjectionToken<CustomerService>('CustomerService', {
  factory: () => {
    const session = inject(CustomerOfPage);
    return membersOf(
      session,
      inject(CustomerSignUp),
      inject(CustomerAddresses),
      new StoreCredit(() => session.getCustomer()),
      inject(CustomerPages),
      inject(PaymentChoice),
      inject(ProfileEditing),
    );
  },
});
