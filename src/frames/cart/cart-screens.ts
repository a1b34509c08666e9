/*
 * Lists the screens of the cart's frame as states, each with a name, an address pattern and what
 * is drawn there. The first draws an Angular component and hands its outputs to the host; the
 * other three name an element and turn the parameters of the address into its inputs. Apart from
 * the price, parameters bound as inputs pass through one helper, which makes an empty or absent
 * one null.
 */
import { inject } from '@angular/core';
import { CartComponent } from '../../checkout';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { Identifier } from '../../core/models/product';
import { type Params, type State, elementScreen, screen } from '../../screens';
import type { PurchaseKind } from '../../shared/purchase-kinds';
import { CartHost } from './cart-host';

/**
 * Only null, undefined and '' become null, so that a caller can fall back with ??; 0 survives as
 * '0'.
 */
const text = (value: unknown): string | null => (value == null || value === '' ? null : String(value as Identifier));

/** What is bought, as the address of its checkout says it. */
const PURCHASE: Params = {
  context: 'products',
  contextId: null,
  cartId: null,
  merchantId: null,
  price: null,
  address: null,
};

/** The screens of the cart's frame, under the names that merchants' pages know. */
export const CART_SCREENS: readonly State[] = [
  {
    name: 'checkout',
    url: '/widget',
    screen: screen(
      // It is what the frame begins with.
      () => Promise.resolve(CartComponent),
      () => {
        // inject works only while an injection context is active. The outputs fire later, so they
        // close over the host taken here.
        const host = inject(CartHost);
        return { outputs: { checkout: (cart) => void host.checkOut(cart), closed: () => void host.close() } };
      },
    ),
  },
  {
    name: 'unifiedCheckout',
    url: '/widget/purchase?context&contextId&cartId&merchantId&price&address',
    params: { title: 'Checkout', ...PURCHASE },
    cache: false,
    screen: elementScreen('checkout', ({ context, contextId, cartId, merchantId, price, address }) => {
      const [config, host] = [inject(ConfigManagerService), inject(CartHost)];
      return {
        inputs: {
          // An absent or empty merchantId falls back to the configured merchant, which is read
          // when this function runs.
          merchantId: () => text(merchantId) ?? config.merchantId,
          context: () => text(context) as PurchaseKind,
          contextId: () => text(contextId),
          cartId: () => text(cartId),
          address: () => text(address),
          selectedGiftCardPriceValue: () => price,
          showHeading: () => false,
          orderPlacedCallback: () => host.showPurchase,
        },
      };
    }),
  },
  {
    name: 'unifiedConfirmation',
    url: '/widget/placed?order_id&order_context_type',
    params: { title: 'Your order' },
    cache: false,
    screen: elementScreen('checkout-confirmation', ({ order_id, order_context_type }) => ({
      inputs: { orderId: () => text(order_id), orderContextType: () => text(order_context_type) as PurchaseKind },
    })),
  },
  {
    name: 'wineClubSubscriptionInfo',
    url: '/widget/club?clubId&merchantId',
    params: { title: 'Club' },
    cache: false,
    screen: elementScreen('club-container', ({ clubId, merchantId }) => {
      const host = inject(CartHost);
      // An input gets its value by calling its function, so the callback below is a function
      // within a function: the outer one hands it over, the inner one buys, with the club's id as
      // contextId.
      return {
        inputs: {
          clubId: () => text(clubId),
          passedMerchantId: () => text(merchantId),
          subscribeToClubCallback:
            () =>
            ({ id }) =>
              host.buy({ context: 'wine-club', contextId: id, merchantId: merchantId as Identifier | undefined }),
        },
      };
    }),
  },
];
