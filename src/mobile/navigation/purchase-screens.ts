/*
 * Builds the rows that open the purchase screens: a checkout and its confirmation, wine clubs,
 * gift cards, and the payment form for a cart. A row pairs a name, an address and default
 * parameters with a screen, which is either a custom element or a component imported on demand.
 * The factory given to elementScreen or screen turns the parameters into input getters and output
 * handlers. Clubs and gift cards are bought through CheckoutRoad.buy, while the payment form comes
 * from paymentScreen, because its screen depends on the app's configuration.
 */
import { inject } from '@angular/core';
import { configReader } from '../../core/configuration/config-reader';
import type { Identifier } from '../../core/models/product';
import { ScreenHistory, States, screen, elementScreen } from '../../screens';
import type { PurchaseKind } from '../../shared/purchase-kinds';
import type { AppRecord } from '../shell/app-record';
import type { OrderAnswer } from '../screens/confirmation.screen';
import { InitAppService } from '../shell/init-app.service';
import { MerchantsService } from '../shell/merchants.service';
import { MultiStoreAppService } from '../shell/multi-store-app.service';
import type { AppScreen } from './app-screen';
import { CheckoutRoad } from './checkout-road';

/** The checkout has no ways out of its own here: the app's header names the screen and leads back. */
const ways = () => {
  // inject() works only in an injection context, so ways() has to be called while a screen's
  // factory runs. The handlers close over both services and can then run at any later time.
  const [history, states] = [inject(ScreenHistory), inject(States)];
  return {
    onGoBack: () => void history.back(),
    onContinueShopping: () => void states.go('core.views'),
    goToLogin: () => void states.go('login'),
  };
};

/** What is bought without a cart, and every checkout up to its confirmation. */
export const PURCHASE_SCREENS: readonly AppScreen[] = [
  {
    name: 'unifiedCheckout',
    url: '/unified-checkout',
    params: {
      ...{ title: 'Checkout', canGoBack: true, merchantId: '', context: '', contextId: '' },
      ...{ selectedGiftCardPriceValue: null, address: null },
    },
    role: 'checkout',
    forCustomers: true,
    bottomBar: false,
    cache: false,
    screen: elementScreen('checkout', ({ merchantId, context, contextId, selectedGiftCardPriceValue, address }) => ({
      inputs: {
        // The casts only inform the compiler and convert nothing, so whoever opens the screen has
        // to pass values of these types.
        merchantId: () => merchantId as Identifier,
        context: () => context as PurchaseKind,
        contextId: () => contextId as Identifier,
        // The gift card screen further down hands road.buy its amount under this same key, so the
        // two names have to change together.
        selectedGiftCardPriceValue: () => selectedGiftCardPriceValue,
        address: () => address as string | null,
        showHeading: () => false,
      },
      outputs: ways(),
    })),
  },
  {
    name: 'unifiedConfirmation',
    url: '/unified-confirmation',
    params: { title: 'Confirmation', canGoBack: true, order_id: '', order_context_type: '' },
    role: 'confirmation',
    forCustomers: true,
    bottomBar: false,
    cache: false,
    screen: elementScreen('checkout-confirmation', ({ order_id, order_context_type }) => ({
      inputs: {
        // The parameters are in snake case and the element's inputs in camel case; a parameter
        // renamed here must be renamed in params too.
        orderId: () => order_id as Identifier,
        orderContextType: () => order_context_type as PurchaseKind,
      },
    })),
  },
  {
    // Each order opens a screen of its own, though the one before it still shows.
    name: 'confirmation',
    url: '/confirmation',
    params: { title: 'Confirmation', canGoBack: true, response: {}, __refresher: null },
    role: 'confirmation',
    forCustomers: true,
    bottomBar: false,
    menuLine: 'checkout',
    cache: false,
    screen: screen(
      () => import('../screens/confirmation.screen').then((module) => module.ConfirmationScreenComponent),
      ({ response }) => ({ inputs: { response: () => response as OrderAnswer } }),
    ),
  },
  {
    name: 'wineClub',
    url: '/wine_club',
    params: { title: 'Wine Club', canGoBack: true },
    keepsPlace: true,
    cache: false,
    screen: elementScreen('wine-clubs', () => {
      const [merchants, road, states] = [inject(MerchantsService), inject(CheckoutRoad), inject(States)];
      // Links in the store's pages don't know what it calls its club.
      const name = merchants.getWineClubName(merchants.merchantData());
      // Without a name from the merchant's data the title from params, 'Wine Club', stays.
      if (name) states.setTitle(name);
      return {
        inputs: {
          // The outer arrow is the getter of the input, the inner one is the function that the
          // element calls. With one level less, reading the input would already navigate. A tap on
          // the club with id 7 goes to 'club' with clubId 7, which that row's factory reads.
          clubSelectedCallback:
            () =>
            ({ id }) =>
              void states.go('club', { clubId: id }),
          subscribeToClubCallback:
            () =>
            ({ id }) =>
              road.buy('wine-club', id),
        },
      };
    }),
  },
  {
    name: 'club',
    url: '/club',
    params: { title: 'Wine Club', canGoBack: true, clubId: null },
    cache: false,
    screen: elementScreen('club-container', ({ clubId }) => {
      // Taken while the factory runs, since the callback below is called outside the injection
      // context.
      const road = inject(CheckoutRoad);
      return {
        inputs: {
          // Null when the screen is opened without a club; the element receives that null as it
          // is.
          clubId: () => clubId as Identifier | null,
          subscribeToClubCallback:
            () =>
            ({ id }) =>
              road.buy('wine-club', id),
        },
      };
    }),
  },
  {
    name: 'giftCard',
    url: '/giftCard',
    params: { title: 'Gift Cards', canGoBack: true },
    screen: elementScreen('gift-cards', () => {
      const road = inject(CheckoutRoad);
      return {
        inputs: {
          // The element passes the card and the amount as two arguments. Card 5 with 50 chosen
          // becomes road.buy('gift-card', 5, { selectedGiftCardPriceValue: 50 }).
          buyGiftCardCallback:
            () =>
            ({ id }, amount) =>
              road.buy('gift-card', id, { selectedGiftCardPriceValue: amount }),
        },
      };
    }),
  },
];

/**
 * Both branches of paymentScreen spread this, so the name, address and parameters are the same
 * whichever checkout is chosen, and callers needn't know which one it is. The const assertion
 * keeps values such as role as literal types instead of widening them to string.
 */
const PAYMENT = {
  name: 'paymentForm',
  url: '/payment',
  params: { title: 'Payment', canGoBack: true, merchantId: null, cartId: null },
  role: 'checkout',
  forCustomers: true,
  bottomBar: false,
  menuLine: 'checkout',
  keepsPlace: true,
  cache: false,
} as const;

/** The store's configuration chooses between two checkouts of a cart. Businesses order from their supplier in the newer one. */
export const paymentScreen = (app: Readonly<AppRecord>): AppScreen =>
  app.optForCeCheckout || configReader.portfolioMode
    ? {
        ...PAYMENT,
        screen: elementScreen('checkout', ({ merchantId, cartId }) => ({
          inputs: {
            merchantId: () => merchantId as Identifier | null,
            cartId: () => cartId as Identifier | null,
            // Fixed here, whereas unifiedCheckout takes its context from the parameters: this row
            // is for carts, and cartId says which one.
            context: () => 'products',
            showHeading: () => false,
          },
          outputs: ways(),
        })),
      }
    : {
        ...PAYMENT,
        screen: screen(
          () => import('../screens/payment').then((module) => module.PaymentFormComponent),
          ({ merchantId, cartId }) => {
            // This app is the InitAppService and hides the outer app, the record that decided
            // between the two checkouts.
            const [app, road, stores] = [inject(InitAppService), inject(CheckoutRoad), inject(MultiStoreAppService)];
            return {
              inputs: {
                merchantId: () => merchantId as Identifier | null,
                cartId: () => cartId as Identifier | null,
                // Only a multi-store app passes ids; any other gets an empty list. The assertion
                // relies on getStoreIds having an answer whenever isMultiStoreApp is true.
                merchantIds: () => (stores.isMultiStoreApp() ? stores.getStoreIds()! : []),
              },
              outputs: {
                storeChanged(id) {
                  // Reported at once, before it is known whether the change succeeds.
                  app.reportSwitch(id);
                  // The way to the payment form is taken only when changeMerchant resolves to a
                  // truthy value; otherwise the customer stays where he is.
                  void stores.changeMerchant(id).then((isThere) => isThere && road.toPaymentForm());
                },
              },
            };
          },
        ),
      };
