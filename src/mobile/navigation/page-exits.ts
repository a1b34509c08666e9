/*
 * Decides for every address that somebody taps, or that code wants to leave for, whether it is a
 * screen of the app. Once follow() has run, clicks on links and calls of pageExit.leave meet in
 * one private method. It compares the path with a table of the store's pages and opens the
 * matching screen, or else hands the address to the exit that was there before.
 */
import { DestroyRef, Injectable, inject } from '@angular/core';
import { States } from '../../screens';
import { pageExit, safeAddress } from '../../shared/leave-page';
import { askedPurchase } from '../../shared/purchase-kinds';
import {
  CART_PAGE,
  CHECKOUT_PAGE,
  EVENTS_PAGE,
  GIFT_CARDS_PAGE,
  HOME_PAGE,
  LOGIN_PAGE,
  NOTIFICATIONS_PAGE,
  PROFILE_PAGE,
  SHOP_PAGE,
  UNDERAGE_PAGE,
  clubsPage,
  contentPage,
  eventPage,
  policyPage,
  storeOrigin,
} from '../../shared/store-pages';
import { CheckoutRoad } from './checkout-road';
import { ProductsNavigationService } from './products-navigation.service';
import { shopQuery } from './shop-query';

/**
 * The id is the last variable part of the path, decoded. For a page without one it is the whole
 * matched path, so such ways must ignore it.
 */
type Way = (query: URLSearchParams, id: string, address: string) => unknown;

/** Finds the page of an address; what is written as ":id" can be any part of a path. */
const pageAt = (address: string): RegExp => {
  // The base serves only to parse paths without a host. As a colon may arrive encoded, both forms
  // count as a placeholder: /shop/product/:name/:id becomes ^/shop/product/([^/]+)/([^/]+)/?$,
  // which takes the path with or without a final slash.
  const path = new URL(address, 'https://store.invalid').pathname;
  return new RegExp(`^${path.replace(/(?:%3A|:)\w+/g, '([^/]+)').replace(/(.)\/$/, '$1')}/?$`);
};

/**
 * Elements and the store's content link to pages of the store's web site. In the app each of these is a screen, and
 * whatever else somebody taps opens in the phone's browser: nothing replaces the app's own page.
 */
@Injectable({ providedIn: 'root' })
export class PageExits {
  private readonly ends = inject(DestroyRef);
  private readonly navigation = inject(ProductsNavigationService);
  private readonly road = inject(CheckoutRoad);
  private readonly states = inject(States);

  private openOutside = pageExit.leave;

  /**
   * The first match wins. Patterns cover the whole path, so the shop's own page does not swallow
   * those of its products. From /shop/product/house-red/6102 only 6102 is handed on.
   */
  private readonly ways: readonly (readonly [page: RegExp, open: Way])[] = [
    [pageAt(`${SHOP_PAGE}/product/:name/:id`), (_, id) => this.navigation.openProductById(id)],
    [pageAt(SHOP_PAGE), (query) => this.openShop(query)],
    // A search leads to whatever page it stands on.
    [pageAt(HOME_PAGE), (query) => this.openShop(query)],
    [pageAt(CART_PAGE), () => this.states.go('checkout')],
    [pageAt(CHECKOUT_PAGE), (query, _, address) => this.openCheckout(query, address)],
    [pageAt(LOGIN_PAGE), () => this.states.go('login')],
    [pageAt(PROFILE_PAGE), (query, _, address) => this.openProfile(query, address)],
    [pageAt(EVENTS_PAGE), () => this.states.go('events')],
    [pageAt(eventPage(':id')), (_, slug) => this.states.go('singleEvent', { event_slug: slug })],
    [pageAt(contentPage(':id')), (_, slug) => this.openContent(slug)],
    [pageAt(clubsPage()), (query) => this.openClubs(query.get('club-id'))],
    [pageAt(policyPage('')), () => this.states.go('fulfillmentPolicy')],
    [pageAt(NOTIFICATIONS_PAGE), () => this.states.go('messages')],
    [pageAt(GIFT_CARDS_PAGE), () => this.states.go('giftCard')],
    [pageAt(UNDERAGE_PAGE), () => this.states.go('under21')],
  ];

  /**
   * To be called once. A second call would keep the replacement as the way outside, and an outside
   * address would then lead back into itself without end.
   */
  follow(): void {
    this.openOutside = pageExit.leave;
    pageExit.leave = (address, options) => this.leave(address, options?.newWindow === '_system');
    const catchLink = ({ target }: Event): void => this.catchLink(target as Element);
    document.addEventListener('click', catchLink, true);
    // The listener is found for removal only with the same capture flag that it was added with.
    this.ends.onDestroy(() => document.removeEventListener('click', catchLink, true));
  }

  private leave(address: unknown, isOutside = false): ReturnType<typeof pageExit.leave> {
    // An address that safeAddress turns down opens nothing, and the caller learns so by false.
    const target = safeAddress(address, storeOrigin());
    if (!target) return false;
    const url = new URL(target);
    const way = this.ways.find(([page]) => page.test(url.pathname));
    // A caller that asks for '_system' gets the browser even for a page that the app has as a
    // screen. The origin counts too, since another site may have the same paths.
    if (!isOutside && way && url.origin === storeOrigin()) {
      const [page, open] = way;
      open(url.searchParams, decodeURIComponent(page.exec(url.pathname)?.at(-1) ?? ''), target);
      return true;
    }
    return this.openOutside(target, { newWindow: '_system' });
  }

  /** Comes after the link's own listeners, also where these keep the click from whatever lies around it. */
  private catchLink(target: Element): void {
    const link = target.closest<HTMLAnchorElement>('a[href]:not([download])');
    // Added while the click is still on its way down, it is the last of the link's listeners to
    // run. A listener that has already prevented the default has dealt with the click itself.
    const follow = (event: Event): void => {
      if (event.defaultPrevented) return;
      event.preventDefault();
      const address = link!.getAttribute('href')!;
      // The default is prevented by now, so a jump within the page has to be done by hand.
      if (address.startsWith('#')) document.getElementById(address.slice(1))?.scrollIntoView();
      else this.leave(address);
    };
    // Each click adds the listener anew; without once, a second tap would open the address twice.
    link?.addEventListener('click', follow, { once: true });
  }

  /**
   * The first of these that is present decides: a product, a container, a search. With none of
   * them, the shop is simply home.
   */
  private openShop(address: URLSearchParams): void {
    const [productId, containerId] = [address.get('product-id'), address.get('container-id')];
    const search = shopQuery(address);
    if (productId) void this.navigation.openProductById(productId);
    else if (containerId) this.states.go('core.container', { containerId, title: address.get('title') });
    else if (search) this.navigation.openProducts(search.title, search.query);
    else this.navigation.goBackToHome();
  }

  private openCheckout(query: URLSearchParams, address: string): void {
    // A purchase other than products goes before a cart id. It takes the whole address along, as
    // an invoice's amount, for example, stands only there.
    const { context, contextId } = askedPurchase((key) => query.get(key));
    const cartId = query.get('cart-id');
    if (context !== 'products') this.road.buy(context, contextId, { address });
    else if (cartId) this.road.toPaymentFormOf(cartId);
    else this.states.go('checkout');
  }

  private openProfile(query: URLSearchParams, address: string): void {
    const [section, item_id] = [query.get('section'), query.get('item_id')];
    // Without an item_id, this section falls through to the profile, which gets the address and
    // can read the section from it.
    if (section === 'order_history_item' && item_id) this.states.go('orderHistoryItem', { item_id });
    else if (section === 'order_history') this.states.go('orderHistory');
    else if (section) this.states.go('profile', { address: new URL(address), canGoBack: true });
    else this.states.go('profile');
  }

  private openContent(slug: string): void {
    this.states.go('consumerPage', { page_id: 'use_slug', page_slug: slug });
  }

  private openClubs(clubId: string | null): void {
    // An empty club-id counts as none and leads to the list.
    if (clubId) this.states.go('club', { clubId });
    else this.states.go('wineClub');
  }
}
