import type { ToldCustomer } from '../../shared/frame-calls';
import { tellOfPurchase } from '../../shared/purchases';
import { keepSameCustomerInFrames } from '../../shared/same-customer-in-frames';
import { stowedCoupon } from '../../shared/stowed-coupon';
import { CUSTOMER_CALLS } from '../cart/cart-widget';
import { elementsThere } from '../page/elements';
import { pageSlots } from '../page/slots';
import type { Container } from '../panel/container';
import type { PanelName } from '../panel/panels';
import type { PanelWidgets } from '../side/panel-widgets';
import { type Deployer, tellDeployers } from './deployer';
import { open, showInPanel } from './pages-in-panels';

/** A filled panel, and whoever has put it on the page. */
export interface FilledPanel {
  readonly deployer: Deployer;
  readonly panel: Container;
}

/** What is done for the widget of a panel, by the names of what it asks. */
type Answers<Name extends PanelName> = {
  [Key in keyof Asking<Name> as Key extends `${infer Call}Callback` ? Call : never]?: Asking<Name>[Key];
};
type Asking<Name extends PanelName> = Required<PanelWidgets>[Name];

/** What merchants' scripts want to hear of the cart. */
const CART_NEWS = ['goToCheckout', 'goToPayment', 'addToCart', 'removeFromCart'] as const;

/**
 * What panels tell, and where the shop does its part whoever listens. Everything else they ask for, and a page may do it
 * in its own way.
 */
export const newsOf = (name: PanelName): readonly string[] => [
  'openUs',
  'closeUs',
  ...(name === 'cart' ? [...CART_NEWS, 'customerChanged', 'transactionSuccess'] : []),
];

/** Opens the panel when somebody has signed in for it. A closed sign-in ends that. */
async function signInFor(name: PanelName): Promise<boolean> {
  const isSignedIn = await pageSlots().customerProfile!.initiateLogin(name);
  if (isSignedIn) open(name);
  return isSignedIn;
}

/** As if the content of the page had asked for it. */
function perform(action: string, params: object): void {
  const { containersWidget } = pageSlots();
  if (containersWidget) containersWidget.performAction({ action, params });
  else window.ostrelElements!.triggerStandaloneAction({ action, params });
}

/**
 * A sign-in on the page counts in the frame as well, and the other way round.
 *
 * @returns to be called with what the frame tells
 */
export function shareCustomer(tellFrame: (customer: ToldCustomer) => unknown) {
  const follow = elementsThere().then(({ customerManager }) => keepSameCustomerInFrames(customerManager, tellFrame));
  return async (customer: ToldCustomer): Promise<void> => (await follow)(customer);
}

function connectCart({ deployer }: FilledPanel): Answers<'cart'> {
  const cart = pageSlots().cart!;
  const profile = () => pageSlots().customerProfile!;
  deployer.provider.maybeEnableExternalCheckout();
  void cart.setOrigin(deployer.getOrigin());
  // The page has kept it for a cart that was not there yet.
  stowedCoupon.giveToCart(cart);
  return {
    ...Object.fromEntries(CART_NEWS.map((name) => [name, (data: unknown) => tellDeployers(name, data)])),
    ...Object.fromEntries(CUSTOMER_CALLS.map((name) => [name, (data: never) => profile()[name](data)])),
    customerPhoneChange: (change) => profile().phoneChange(change),
    customerChanged: shareCustomer((customer) => cart.customerChanged(customer)),
    async customerLogin() {
      const isSignedIn = await signInFor('cart');
      if (isSignedIn) window.ostrelElements!.analyticsManager.trackView({ title: 'checkout', path: 'checkout' });
      return isSignedIn;
    },
    openAccount: (link) => showInPanel(link, deployer.merchantId),
    customerLogout: (stayOpen) => profile().logout(stayOpen),
    transactionSuccess(order) {
      stowedCoupon.discard();
      tellOfPurchase();
      tellDeployers('transactionSuccessCallback', order);
    },
  };
}

/** What each panel asks for, besides being opened and closed. */
export const CONNECTIONS: { readonly [Name in PanelName]?: (panel: FilledPanel) => Answers<Name> } = {
  cart: connectCart,
  customerProfile: ({ panel }) => ({ initiateLogin: () => open('customerProfile'), goBack: () => panel.close() }),
  wineClub: () => ({
    goToLogin: () => signInFor('wineClub'),
    goToCheckout(club) {
      open('cart');
      pageSlots().cart!.wineClubCheckout(club);
    },
    showDetails(club) {
      open('cart');
      pageSlots().cart!.wineClubSubscriptionInfo(club);
    },
  }),
  orderHistory: ({ panel }) => ({
    goToLogin: () => signInFor('orderHistory'),
    openViews: () => panel.close(),
  }),
  giftCards: () => ({
    goToCheckout(card) {
      open('cart');
      void pageSlots().cart!.goToCheckout(card);
    },
  }),
  notifications: ({ panel }) => ({
    goToLogin: () => signInFor('notifications'),
    performAction(action, params) {
      perform(action, params as object);
      panel.close();
    },
  }),
  events: ({ panel }) => ({
    performAction(action, params) {
      panel.close();
      perform(action, params as object);
    },
  }),
};
