import { keepSameCustomer } from '../../shared/same-customer';
import { localStore } from '../../shared/storage';
import { stowedCoupon } from '../../shared/stowed-coupon';
import type { CartWidget, Purchase } from '../cart/cart-widget';
import { elementsThere } from '../page/elements';
import { pageSlots } from '../page/slots';
import type { Container } from '../panel/container';
import type { PanelName } from '../panel/panels';
import type { Deployer } from './deployer';

/** A filled panel among the others of the page. */
export interface Neighbours {
  readonly deployer: Deployer;
  readonly panel: Container;
  /** Gives another panel its content. */
  fill(name: PanelName): void;
}

/** What is done for a widget, by the names of its messages. */
type Answers = Readonly<Record<string, (...data: never[]) => unknown>>;

/** What merchants' scripts want to hear of the cart. */
const CART_NEWS = ['goToCheckout', 'goToPayment', 'addToCart', 'removeFromCart'];

/** The customer is the page's, so the page does it. */
const FOR_THE_CUSTOMER = [
  'addDeliveryAddress',
  'addBillingAddress',
  'editDeliveryAddress',
  'editBillingAddress',
  'removeDeliveryAddress',
  'removeBillingAddress',
  'setDefaultCreditCard',
  'addCreditCard',
  'removeCreditCard',
] as const;

/** Leads from one panel into another one, which closes it. */
function open(name: PanelName): void {
  const panel = pageSlots()[`${name}Container`];
  if (!panel?.opened) panel?.open(true);
}

/** Shows the section of the customer's account to which a link leads. */
export function showAccount(link: string, fill: Neighbours['fill']): true {
  fill('customerProfile');
  pageSlots().customerProfile!.showSection(link);
  open('customerProfile');
  return true;
}

/** Shows the event to whose page a link leads. */
export function showEvent(link: string, fill: Neighbours['fill']): void {
  fill('events');
  // Another address each time, also of the same event.
  Object.assign(pageSlots().events!.customElement!, { address: new URL(link) });
  open('events');
}

/** Opens the panel when somebody has signed in for it. A closed sign-in ends that. */
async function signInFor(name: PanelName, fill: Neighbours['fill']): Promise<boolean> {
  fill('customerProfile');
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
export function shareCustomer(tellFrame: (customer: object | null) => unknown) {
  const follow = elementsThere().then(({ customerManager }) => keepSameCustomer(customerManager, tellFrame));
  return async (customer: object | null): Promise<void> => (await follow)(customer);
}

const COUPON_IN_CART = 'coupon_in_cart';

/** The page has kept a coupon for a cart that was not there yet. Once in the cart, it can be taken out there for good. */
function handOverCoupon(cart: CartWidget): void {
  const coupon = stowedCoupon.get();
  if (!coupon || coupon === localStore.get(COUPON_IN_CART)) return;
  localStore.set(COUPON_IN_CART, coupon);
  void cart.useCoupon(coupon);
}

function connectCart({ deployer, fill }: Neighbours): Answers {
  const cart = pageSlots().cart!;
  const page = deployer as Deployer & Record<string, ((data: unknown) => unknown) | undefined>;
  const profile = () => {
    fill('customerProfile');
    return pageSlots().customerProfile!;
  };
  deployer.provider.maybeEnableExternalCheckout();
  void cart.setOrigin(deployer.getOrigin());
  handOverCoupon(cart);
  return {
    ...Object.fromEntries(CART_NEWS.map((name) => [name, (data: unknown) => page[name]?.(data)])),
    ...Object.fromEntries(FOR_THE_CUSTOMER.map((name) => [name, (data: never) => profile()[name](data)])),
    customerPhoneChange: (change: { number: string }) => profile().phoneChange(change),
    customerChanged: shareCustomer((customer) => cart.customerChanged(customer)),
    async customerLogin() {
      const isSignedIn = await signInFor('cart', fill);
      if (isSignedIn) window.ostrelElements!.analyticsManager.trackView({ title: 'checkout', path: 'checkout' });
      return isSignedIn;
    },
    openAccount: (link: string) => showAccount(link, fill),
    customerLogout: (stayOpen: boolean) => profile().logout(stayOpen),
    transactionSuccess(order) {
      stowedCoupon.discard();
      localStore.remove(COUPON_IN_CART);
      // What was bought lies in no cart any more.
      window.ostrelElements?.cartManager.initialLoad();
      return page['transactionSuccessCallback']?.(order);
    },
  };
}

/** What each panel asks for, besides being opened and closed. */
export const CONNECTIONS: Partial<Record<PanelName, (neighbours: Neighbours) => Answers>> = {
  cart: connectCart,
  customerProfile: () => ({ initiateLogin: () => open('customerProfile') }),
  wineClub: ({ fill }) => ({
    goToLogin: () => signInFor('wineClub', fill),
    goToCheckout(club: never) {
      open('cart');
      pageSlots().cart!.wineClubCheckout(club);
    },
    showDetails(club: never) {
      open('cart');
      pageSlots().cart!.wineClubSubscriptionInfo(club);
    },
  }),
  orderHistory: ({ panel, fill }) => ({
    goToLogin: () => signInFor('orderHistory', fill),
    openViews: () => panel.close(),
  }),
  giftCards: () => ({
    goToCheckout(card: Purchase) {
      open('cart');
      void pageSlots().cart!.goToCheckout(card);
    },
  }),
  notifications: ({ panel, fill }) => ({
    goToLogin: () => signInFor('notifications', fill),
    performAction(action: never, params: never) {
      perform(action, params);
      panel.close();
    },
  }),
  events: ({ panel }) => ({
    performAction(action: never, params: never) {
      panel.close();
      perform(action, params);
    },
  }),
};
