import { type PanelPage, panelPageOf } from '../../shared/panel-pages';
import type { Identifier } from '../../shared/identifier';
import { SHOWN_HERE } from '../../shared/leave-page';
import { LOGIN_PAGE } from '../../shared/store-pages';
import { checkoutContext } from '../inline/checkout-context';
import { pageSlots } from '../page/slots';
import { type PanelName, panelsWhere } from '../panel/panels';
import { knownCustomer } from '../providers/page-customer';

/** Leads from one panel into another one, which closes it. */
export function open(name: PanelName): void {
  const panel = pageSlots()[`${name}Container`];
  if (!panel?.opened) panel?.open(true);
}

const showSection = (link: URL): void => pageSlots().customerProfile!.showSection(link);

/** Leads back to where he came from: another panel, or the page itself. */
async function signIn(link: URL): Promise<void> {
  const slots = pageSlots();
  const before = panelsWhere(() => true).find((name) => slots[`${name}Container`]?.opened);
  showSection(link);
  const { isLoggedIn } = await knownCustomer();
  if (isLoggedIn || !(await slots.customerProfile!.initiateLogin())) return;
  if (before && before !== 'customerProfile') open(before);
  else slots.customerProfileContainer!.close();
}

/** The panel for a page, and what it shows of that before it opens. */
type Way = (link: URL, merchantId?: Identifier) => readonly [name: PanelName, show?: () => unknown];

const WAYS: Readonly<Record<PanelPage, Way>> = {
  account: (link) => ['customerProfile', () => (link.pathname === LOGIN_PAGE ? signIn(link) : showSection(link))],
  // Another address each time, also of the same event.
  events: (address) => ['events', () => Object.assign(pageSlots().events!.customElement!, { address })],
  product({ pathname, searchParams }, merchantId) {
    const [id, optionId] = [pathname.split('/').at(-1)!, searchParams.get('option-id')];
    const seller = searchParams.get('merchant-id') ?? merchantId;
    return ['productCard', () => pageSlots().productCard!.showProduct(seller, id, { optionId })];
  },
  clubs({ searchParams }, merchantId) {
    const id = searchParams.get('club-id');
    if (!id) return ['wineClub'];
    return ['cart', () => pageSlots().cart!.wineClubSubscriptionInfo({ club: { id }, merchantId })];
  },
  notifications: () => ['notifications'],
  giftCards: () => ['giftCards'],
  checkout({ href, searchParams }) {
    const { context, contextId } = checkoutContext(href);
    const what =
      context === 'products'
        ? { context, cartId: searchParams.get('cart-id'), merchantId: undefined }
        : { context, contextId };
    return ['cart', () => pageSlots().cart!.goToCheckout({ ...what, address: href })];
  },
};

/**
 * Shows a page of the store over this one, where there is a panel for it: on the store's own site, the shopper could have
 * another cart and be a stranger. Says whether it did.
 */
export function showInPanel(link: string, merchantId?: Identifier): boolean {
  const url = new URL(link);
  const page = panelPageOf(url);
  const [name, show] = (page && WAYS[page](url, merchantId)) ?? [];
  if (!name || !pageSlots()[`${name}Container`]) return false;
  show?.();
  window.dispatchEvent(new CustomEvent(SHOWN_HERE));
  open(name);
  return true;
}
