/*
 * Ties the keys of the account menu to the components that fill the page, without loading any of
 * them up front. Each row goes through `section`, which pairs a function that imports a component
 * with one that derives its inputs from a `SectionContext`; a row without the second gets one that
 * gives an empty object. The type parameter links both functions while a row is written, and the
 * cast to `ProfileSection` then drops it, so that rows for different components fit one map. A
 * reader of the map takes a row by its key, calls `load`, and sets what `inputs` returns on the
 * component.
 */
import type { Type } from '@angular/core';
import type { CustomerModel } from '../../core/models/customer';
import type { InputsOf } from '../../kit/display/late-component.directive';

/** What the account page knows and a section may want to. */
export interface SectionContext {
  /**
   * Rows such as `my_details` and `banking` hand this same object on to their component, uncopied.
   * `order_history` has no function for inputs and so passes nothing of it.
   */
  readonly customer: CustomerModel;
  /**
   * Only the `addresses` row reads it, and under another name: true here reaches the component as
   * `appView: true`.
   */
  readonly isMobileApp: boolean;
}

/**
 * Both members speak of `unknown`, so the compiler can no longer tell which inputs belong to which
 * component. Use `load` and `inputs` of the same row together.
 */
export interface ProfileSection {
  /**
   * A function and not a promise, so building the map starts no import. A failed import rejects
   * the promise, and neither `section` nor the rows catch that: the caller has to.
   */
  readonly load: () => Promise<Type<unknown>>;
  /**
   * Builds a new object at each call, so a changed customer gets in only when it is called again.
   * With `isMobileApp: true` the `addresses` row gives `{ customer, appView: true }`, while
   * `backordered_items` gives `{ itemStatus: 'backordered_items' }` whatever the context.
   */
  readonly inputs: (context: SectionContext) => Readonly<Record<string, unknown>>;
}

/** The compiler holds what a row gives against the component's inputs. */
const section = <C>(load: () => Promise<Type<C>>, inputs?: (context: SectionContext) => InputsOf<C>): ProfileSection =>
  ({ load, inputs: inputs ?? (() => ({})) }) as ProfileSection;

/**
 * What the account page shows for each entry of its menu, by the entry's key. `kit/navigation/profile-options.ts` has the
 * entries: their names, icons and places, and whose customers see them. The menu lists only those that have a row here.
 */
export const PROFILE_SECTIONS: ReadonlyMap<string, ProfileSection> = new Map([
  [
    'my_details',
    section(
      () =>
        import('./details/profile-page-my-details.component').then((module) => module.ProfilePageMyDetailsComponent),
      ({ customer }) => ({ customer }),
    ),
  ],
  [
    'order_history',
    section(() => import('../orders/order-history.component').then((module) => module.OrderHistoryComponent)),
  ],
  [
    'order_history_item',
    section(() => import('../orders/order-history-item.component').then((module) => module.OrderHistoryItemComponent)),
  ],
  [
    'backordered_items',
    section(
      () => import('../orders/item-status.component').then((module) => module.ItemStatusComponent),
      () => ({ itemStatus: 'backordered_items' }),
    ),
  ],
  [
    'account_details',
    section(
      () =>
        import('./business/profile-page-my-account.component').then((module) => module.ProfilePageMyAccountComponent),
      ({ customer }) => ({ customer }),
    ),
  ],
  [
    'addresses',
    section(
      () =>
        import('./addresses/profile-page-addresses.component').then((module) => module.ProfilePageAddressesComponent),
      ({ customer, isMobileApp }) => ({ customer, appView: isMobileApp }),
    ),
  ],
  [
    'store_credit',
    section(() =>
      import('./store-credit/profile-page-store-credit.component').then(
        (module) => module.ProfilePageStoreCreditComponent,
      ),
    ),
  ],
  [
    'newsletter_preferences',
    section(() =>
      import('./preferences/notification-preferences.component').then(
        (module) => module.NotificationPreferencesComponent,
      ),
    ),
  ],
  [
    'switch_account',
    section(() =>
      import('./store-picker/distributor-store-picker.component').then(
        (module) => module.DistributorStorePickerComponent,
      ),
    ),
  ],
  ['my_events', section(() => import('../events/my-events.component').then((module) => module.MyEventsComponent))],
  [
    'my_subscriptions',
    section(() =>
      import('../subscriptions/my-subscriptions.component').then((module) => module.MySubscriptionsComponent),
    ),
  ],
  [
    'edit_subscription_item',
    section(
      () =>
        import('../subscriptions/edit-subscription-item.component').then(
          (module) => module.EditSubscriptionItemComponent,
        ),
      ({ customer }) => ({ customer }),
    ),
  ],
  [
    'banking',
    section(
      () => import('../banking/profile-banking.component').then((module) => module.ProfileBankingComponent),
      ({ customer }) => ({ customer }),
    ),
  ],
  [
    'invoice_item',
    section(() => import('../invoices/invoice-item.component').then((module) => module.InvoiceItemComponent)),
  ],
  ['payments ', section(() => import('../charges/charges.component').then((module) => module.ChargesComponent))],
  [
    'payment_item',
    section(() => import('../charges/charge-item.component').then((module) => module.ChargeItemComponent)),
  ],
  ['invoices', section(() => import('../invoices/invoices.component').then((module) => module.InvoicesComponent))],
  [
    'users',
    section(
      () => import('../users/profile-page-users.component').then((module) => module.ProfilePageUsersComponent),
      ({ customer }) => ({ customer }),
    ),
  ],
  // The address chooses it in place of the list of users.
  ['single_user', section(() => import('../users/single-user.component').then((module) => module.SingleUserComponent))],
  ['user', section(() => import('../users/user-item.component').then((module) => module.UserItemComponent))],
  [
    'balance',
    section(() => import('../balance/profile-balance.component').then((module) => module.ProfileBalanceComponent)),
  ],
  [
    'auto_pay',
    section(() =>
      import('../auto-pay/profile-invoices-auto-payments.component').then(
        (module) => module.ProfileInvoicesAutoPaymentsComponent,
      ),
    ),
  ],
  [
    'reporting',
    section(() =>
      import('../reporting/profile-reporting.component').then((module) => module.ProfileReportingComponent),
    ),
  ],
  [
    'payment_methods',
    section(
      () => import('../../payments').then((module) => module.PaymentMethodsManagementComponent),
      ({ customer }) => ({ customer }),
    ),
  ],
]);
