import { inject, linkedSignal } from '@angular/core';
import { CustomerManager } from '../../core/customer/customer-manager';
import { type Params, ScreenHistory, States, screen, elementScreen } from '../../screens';
import { leavePage } from '../../shared/leave-page';
import { PROFILE_PAGE, storeOrigin } from '../../shared/store-pages';
import type { AppScreen } from './app-screen';

/** What belongs to one customer. */
export const ACCOUNT_SCREENS: readonly AppScreen[] = [
  {
    name: 'profile',
    url: '/profile',
    params: { address: null, canGoBack: false },
    forCustomers: true,
    hasLongForm: true,
    // Each section is a step of the way back, and the menu is another.
    followsParams: true,
    cache: false,
    screen: elementScreen('profile-page', () => {
      const history = inject(ScreenHistory);
      const address = linkedSignal<{ readonly name: string; readonly params: Params }, URL | undefined>({
        source: inject(States).current,
        // It stays as it is while it is being left.
        computation: ({ name, params }, before) => {
          if (name !== 'profile') return before?.value;
          const address = params['address'] as URL | string | null;
          // The same object brings a section back as it was left. Actions of the store's content can only send a text.
          return typeof address === 'string' ? new URL(address, storeOrigin()) : (address ?? undefined);
        },
      });
      return {
        inputs: { goBackCallback: () => () => void history.back(), address },
        outputs: { addressChange: (section) => void leavePage(section ?? PROFILE_PAGE) },
      };
    }),
  },
  {
    name: 'addressForm',
    url: '/address',
    params: { title: 'Addresses', canGoBack: true },
    forCustomers: true,
    bottomBar: false,
    // An address that somebody has begun to type is not kept for the next visit.
    cache: false,
    screen: screen(() => import('../screens/address.screen').then((module) => module.AddressScreenComponent)),
  },
  {
    name: 'orderHistory',
    url: '/orderHistory',
    params: { title: 'Order History', canGoBack: true },
    cache: false,
    screen: elementScreen('qz-order-history'),
  },
  {
    name: 'orderHistoryItem',
    url: '/orderHistoryItem/:item_id',
    params: { title: 'Order History Item', canGoBack: true },
    keepsPlace: true,
    cache: false,
    screen: elementScreen('qz-order-history-item', ({ item_id }) => ({
      inputs: { itemId: () => item_id as string },
    })),
  },
  {
    name: 'messages',
    url: '/messages',
    params: { title: 'Notifications', canGoBack: true },
    // Another customer has other messages.
    cache: false,
    screen: elementScreen('qz-notifications'),
  },
  {
    name: 'share',
    parent: 'core',
    url: '/share',
    params: { title: 'Share', canGoBack: true },
    screen: elementScreen('mobile-referral-page', () => {
      const [customers, states] = [inject(CustomerManager), inject(States)];
      return {
        inputs: {
          customer: () => customers.getCustomer(),
          goToLoginCallback: () => () => void states.go('profile'),
        },
      };
    }),
  },
  {
    name: 'settings',
    parent: 'core',
    url: '/settings',
    params: { title: 'Settings', canGoBack: true },
    screen: elementScreen('qz-notification-preferences'),
  },
];
