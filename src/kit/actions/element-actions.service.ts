import { Injectable, inject } from '@angular/core';
import { ELEMENT_ACTIONS, type ElementAction, findAction } from '../../shared/actions';
import { leavePage } from '../../shared/leave-page';
import { Logger } from '../../shared/logger';
import { PageAddress } from '../../shared/page-address';
import { jsonText } from '../../shared/plain-data';
import { callRemote } from '../../shared/remote-functions';
import {
  SHOP_PAGE,
  blogPage,
  contentPage,
  eventPage,
  filteredShopPage,
  onStoreSite,
  productGroupPage,
  storeOrigin,
} from '../../shared/store-pages';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import { CartManager } from '../../core/cart/cart-manager';
import { CouponStoreService } from '../../core/cart/order/coupon-store.service';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { Product, ProductRecord, StockUnit } from '../../core/models/product';
import { storeOf } from '../../core/models/option-choice';
import { productAddress } from '../../core/models/product-address';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { Outcome } from '../../core/state/outcome';
import { type ActionRequest, fieldsOf, performInTurn } from '../../shared/action-chain';
import type { Identifier } from '../../shared/identifier';
import { latePost } from './late-post';
import type { PostToUrlPage, PostToUrlParams } from './post-to-url';

export type { ActionRequest };

export interface OpenUrlParams {
  readonly url: string;
  readonly openInSameWindow?: boolean;
}

export interface AddToCartParams {
  readonly product: Product | ProductRecord;
  readonly quantity: number;
  readonly stock_unit?: StockUnit;
}

/** Products of a container, or of a search. */
export interface OpenProductsParams {
  readonly container_id?: Identifier;
  readonly query_params?: {
    readonly filtered_group_id?: Identifier;
    readonly views?: string | readonly string[];
    readonly [key: string]: unknown;
  } | null;
  readonly title?: string;
}

/** A page or a blog post that the store wrote. */
interface WrittenPageParams {
  readonly id: Identifier;
  readonly page_slug?: string;
}

/** Widgets that perform their elements' actions in the elements' own window. */
const SAME_FRAME_WIDGETS = new Set([
  'StoreFront',
  'Containers',
  'App',
  'OrderHistory',
  'Events',
  'ProductPage',
  'ProfilePage',
  'CartPage',
  'Checkout',
  'CorporateOrders',
]);

/** Moves to a page of the store, whatever page this is. */
const goTo = (path: string): void => void leavePage(new URL(path, storeOrigin()));

/**
 * Performs what content of the server, push messages and elements ask for by name: open a product, use a coupon.
 *
 * On the hosted storefront the page does it itself. On merchants' sites and in the phone app the action is handed to
 * the widget or the app that hosts the elements.
 */
@Injectable({ providedIn: 'root' })
export class ElementActionsService {
  private readonly config = inject(ConfigManagerService);
  private readonly vornNet = inject(VornNetService);
  private readonly analytics = inject(AnalyticsManager);
  private readonly cart = inject(CartManager);
  private readonly coupons = inject(CouponStoreService);

  readonly __definedActions: ElementAction[] = [...ELEMENT_ACTIONS];
  readonly standAloneMode = window.ostrelWidgetLoaderConfig?.UseStandaloneRequests === true;

  /**
   * What the page itself can do. The operations are looked up at each call: an element may put its own in place of
   * `openProduct`.
   */
  private readonly operations: Readonly<Record<string, (params: never) => unknown>> = {
    performNestedActions: ({ actions }: { actions?: ActionRequest[] }) => this.performActions(actions, true),
    openProduct: (product: Product | ProductRecord) => this.openProduct(product, true),
    openProductSearch: ({ text }: { text?: string }) => this.openFiltered('qz-query', text),
    openURL: (params: OpenUrlParams) => this.openURL(params, true),
    useCoupon: (params: { coupon_name: string }) => this.useCoupon(params, true),
    openBasicCategory: ({ basic_category: name }: { basic_category?: string }) =>
      this.openFiltered('basic-category', name),
    openProductsQuery: (params: OpenProductsParams) => this.openProductsQuery(params),
    openCategory: (params: OpenProductsParams) => this.openCategory(params),
    openProducts: (params: OpenProductsParams) => this.openProducts(params),
    openEvent: (params: { event_slug?: string; event_id?: Identifier }) => this.openEvent(params, true),
    showMessage: ({ type, message }: { type: string; message: string }) => this.showMessage(type, message, true),
    addToCart: (params: AddToCartParams) => this.cart.processAddToCartAppAction(params),
    openConsumerPage: (params: WrittenPageParams) => this.openConsumerPage(params),
    openBlogPost: (params: WrittenPageParams) => this.openBlogPost(params),
    openProductGroupPage: (params: { id: Identifier }) => this.openProductGroupPage(params),
    postToURL: (params: PostToUrlParams) => this.postToURL(params),
    noAction: fieldsOf,
  };

  defineAction(name: string, title: string, aliases: readonly string[]): void {
    this.__definedActions.push({ name, title, aliases });
  }

  findAction(nameOrAlias: string | undefined): ElementAction | undefined {
    return findAction(nameOrAlias, this.__definedActions);
  }

  /** Performs an action wherever this page's actions are performed, and gives its outcome. */
  performAction(name: string, params?: unknown): unknown {
    return this.standAloneMode ? this.performStandAloneAction(name, params) : this.performWidgetAction(name, params);
  }

  /** Performs an action in the page itself, by its name or one of its aliases. */
  performStandAloneAction(nameOrAlias: string | undefined, params?: unknown): unknown {
    const action = this.findAction(nameOrAlias);
    if (!action) {
      Logger.error(`Can't location action: ${nameOrAlias}`);
      return undefined;
    }
    Logger.debug('performing the action: ', action.name, params);
    const operation = Object.hasOwn(this.operations, action.name) ? this.operations[action.name] : undefined;
    if (operation) return operation((params ?? {}) as never);
    Logger.log(`The action ${action.name} can't be performed in the page`);
    return undefined;
  }

  /** Hands an action to the widget or the app that hosts the elements. */
  async performWidgetAction(name: string, params?: unknown): Promise<unknown> {
    const widget = window.ostrelWidget?.__currentWidgetName ?? '';
    const host = widget === 'SliderExternal' ? 'Containers' : widget;
    const target = this.config.isMobileApp ? 'App' : host;
    // Around elements that a merchant placed himself there is nobody who could do it.
    if (!target) return this.performStandAloneAction(name, params);
    return callRemote(`${target}_performAction`, { action: name, params }, SAME_FRAME_WIDGETS.has(widget));
  }

  /** Performs actions one after the other. Each gets the fields of the one before beneath its own parameters. */
  performActions(list?: readonly ActionRequest[] | null, inPage = this.standAloneMode): Promise<void> {
    const perform = inPage ? this.performStandAloneAction : this.performWidgetAction;
    return new Outcome(performInTurn(list, perform.bind(this)).then(() => undefined));
  }

  /**
   * Gives true where the page is left for it.
   *
   * @param place the fragment of a place on the product's page
   */
  openProduct(product: Product | ProductRecord, inPage = this.standAloneMode, place = ''): unknown {
    const address = productAddress(product);
    const url = address && address + place;
    const merchantId = storeOf(product)?.merchant_id;
    return inPage
      ? leavePage(url, { merchantId })
      : this.performWidgetAction('openProduct', { ...fieldsOf(product), url });
  }

  openURL(params: OpenUrlParams, inPage = this.standAloneMode): unknown {
    if (!inPage) return this.performWidgetAction('openURL', params);
    const { url, openInSameWindow } = params;
    if (!url) return undefined;
    const { storeUrl } = this.config;
    const isOwn = url.startsWith('/') || Boolean(storeUrl && url.includes(storeUrl));
    return void leavePage(onStoreSite(url), { newWindow: !openInSameWindow && !isOwn });
  }

  openEvent(params: { event_slug?: string; event_id?: Identifier }, inPage = this.standAloneMode): unknown {
    if (!inPage) return this.performWidgetAction('openEvent', params);
    return goTo(eventPage(params.event_slug ?? params.event_id));
  }

  useCoupon(params: { coupon_name: string }, inPage = this.standAloneMode): unknown {
    if (!inPage) return this.performWidgetAction('useCoupon', params);
    const { coupon_name: name } = params;
    this.analytics.trackEvent({ action: 'StoreFront_useCoupon', category: 'USE_COUPON', label: name });
    this.coupons.stowCoupon(name);
    return this.showMessage('success', `The coupon ${name} was added to your order`, true);
  }

  showMessage(type: string, message: string, inPage = this.standAloneMode): unknown {
    return inPage ? window.alert(message) : this.performWidgetAction('showMessage', { type, message });
  }

  openProductsQuery(params: OpenProductsParams): void {
    const address = new PageAddress(new URL(SHOP_PAGE, storeOrigin()));
    const { filtered_group_id: group, views, ...query } = params.query_params ?? {};
    if (params.container_id) {
      address.set('container-id', params.container_id);
    } else {
      if (group) address.set('group-id', group);
      for (const view of [views ?? []].flat()) address.add('category', view);
      // The shop page decodes the query once more than the browser does.
      if (Object.keys(query).length) address.set('products-query', encodeURIComponent(jsonText(query)));
    }
    if (params.title) address.set('title', params.title);
    leavePage(address.url);
  }

  openProducts(params: OpenProductsParams): void {
    this.openProductsQuery(params);
  }

  openCategory(params: OpenProductsParams): void {
    this.openProductsQuery(params);
  }

  /** The shop's products under one filter of its address. */
  private openFiltered(filter: string, value: string | undefined): void {
    if (value) leavePage(filteredShopPage({ [filter]: value }));
  }

  async openConsumerPage(params: WrittenPageParams): Promise<void> {
    goTo(contentPage(await this.slugOf(params)));
  }

  async openBlogPost(params: WrittenPageParams): Promise<void> {
    goTo(blogPage(await this.slugOf(params, true)));
  }

  private async slugOf({ id, page_slug: slug }: WrittenPageParams, isBlogPost?: boolean) {
    if (id === 'use_slug') return slug;
    const merchantId = this.config.mainMerchantId;
    return (await this.vornNet.getPageOrBlogPost({ merchantId, pageId: id, isBlogPost })).page_slug;
  }

  async openProductGroupPage({ id }: { id: Identifier }): Promise<void> {
    try {
      const category = await this.vornNet.getProductGroupCategory({ groupId: id });
      goTo(productGroupPage(category.params?.product_group?.group_name_slug));
    } catch (failure) {
      Logger.error('[ElementActionsService] The product group could not be loaded:', failure);
    }
  }

  /** Sends what the store's content asks for, also values of the page's fields, and hands parts of the answer on. */
  postToURL(params: PostToUrlParams): Outcome<object> {
    const page: PostToUrlPage = {
      post: (path, body) => this.vornNet.postJSON(path, body),
      showError: (message) => void this.showMessage('error', message, true),
    };
    return new Outcome(latePost(params, page));
  }
}
