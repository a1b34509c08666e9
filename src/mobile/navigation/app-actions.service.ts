/*
 * Turns named requests into moves between screens, changes of the cart, messages and changes of
 * store. The constructor registers one operation for each name, and performAction of the base
 * class is how serve and OutsideActions ask for them. Operations that have to wait return their
 * promise, so that a failure reaches whoever asked. Those that concern another store go through
 * changeMerchant first, since what follows depends on the store that is open.
 */
import { Injectable, Injector, inject } from '@angular/core';
import { CartManager } from '../../core/cart/cart-manager';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { Identifier, ProductRecord } from '../../core/models/product';
import { sameId } from '../../core/models/same-id';
import { BaseActionsService } from '../../kit/actions/base-actions.service';
import type { AddToCartParams, OpenProductsParams } from '../../kit/actions/element-actions.service';
import { MessageService } from '../../kit/messages/message.service';
import { type Params, States } from '../../screens';
import { leavePage } from '../../shared/leave-page';
import { registerRemote } from '../../shared/remote-functions';
import type { Sender } from '../../shared/window';
import { MultiStoreAppService } from '../shell/multi-store-app.service';
import { isPickerScreen } from './picker-screens';
import { ProductsNavigationService } from './products-navigation.service';

interface AppAction {
  readonly action: string;
  readonly params?: object;
}
interface OfferedProduct extends ProductRecord {
  readonly merchant_id?: Identifier;
}

/** What elements, the store's content and push messages ask the app to do, by name. */
@Injectable({ providedIn: 'root' })
export class AppActionsService extends BaseActionsService {
  private readonly carts = inject(CartManager);
  private readonly config = inject(ConfigManagerService);
  /**
   * MultiStoreAppService is looked up through this at the time of the call. A field with inject()
   * could close a circle of dependencies, as that service performs actions itself.
   */
  private readonly injector = inject(Injector);
  private readonly messages = inject(MessageService);
  private readonly navigation = inject(ProductsNavigationService);
  private readonly states = inject(States);

  constructor() {
    super();
    const { navigation, states } = this;
    // The void drops the answer of go, so the caller of an action does not learn from it whether
    // the screen was opened.
    const open = (state: string, params?: Params) => void states.go(state, params);
    // With never as parameter type, operations with different params fit into one table. Nothing
    // checks the params at run time: each operation relies on the shape it declares.
    const operations: Readonly<Record<string, (params: never) => unknown>> = {
      openProduct: (product: OfferedProduct) => this.openProduct(product),
      openProductSearch: ({ title, text }: { title?: string; text: string }) => navigation.openSearch(title, text),
      openURL: ({ url }: { url?: string }) => this.openURL({ url }),
      useCoupon: ({ coupon_name }: { coupon_name: string }) => this.useCoupon(coupon_name),
      openBasicCategory: ({ basic_category }: { basic_category: string }) =>
        navigation.openBasicCategory(basic_category),
      openProductsQuery: ({ title, query_params }: OpenProductsParams) =>
        navigation.openSearch(title, query_params ?? {}),
      goToState: ({ state, state_params }: { state: string; state_params?: Params }) => open(state, state_params),
      // The random number makes the params differ from those of the last call even when category,
      // title and query are the same.
      openCategory: ({ container_id, title, query_params }: OpenProductsParams) =>
        open('core.container', {
          containerId: container_id,
          title,
          queryParams: query_params ?? {},
          __refresher: Math.random(),
        }),
      openProducts: ({ title, query_params, section_text }: OpenProductsParams & { section_text?: string }) =>
        // A customer's own list comes without a title.
        navigation.openProducts(
          title ?? (query_params?.['list_name'] as string | undefined),
          query_params,
          section_text,
        ),
      // The slug comes first and the id fills in for it: { event_id: 7 } opens the screen with
      // event_slug 7.
      openEvent: ({ event_slug, event_id }: { event_slug?: string; event_id?: Identifier }) =>
        open('singleEvent', { event_slug: event_slug ?? event_id }),
      openConsumerPage: ({ id, page_slug }: { id: Identifier; page_slug?: string }) =>
        open('consumerPage', { page_id: id, page_slug }),
      // Shares the screen of openConsumerPage, and is_blog_post tells the two apart.
      openBlogPost: ({ id }: { id: Identifier }) => open('consumerPage', { page_id: id, is_blog_post: true }),
      openProductGroupPage: ({ id }: { id: Identifier }) => open('productGroupPage', { group_id: id }),
      changeMerchant: async ({ merchant_id }: { merchant_id?: Identifier }) => {
        // Covers null and undefined alike. No store named means nothing to change, which is not a
        // failure, so the action ends normally.
        if (merchant_id == null) return;
        // What is to follow there must not happen here.
        if (!(await this.changeMerchant(merchant_id))) throw new Error(`The store ${merchant_id} is not open`);
      },
      showMessage: ({ type, message }: { type: string; message: string }) => this.messages.say(type, message),
      addToCart: (params: AddToCartParams) => this.carts.processAddToCartAppAction(params),
    };
    for (const [name, operation] of Object.entries(operations)) this.registerAction(name, operation);
  }

  /** Frames in the app show pages of others, who must not steer it. */
  serve(): void {
    // An ostrelWidget that is already there is kept and only gets the name.
    (window.ostrelWidget ??= {}).__currentWidgetName = 'App';
    // The sender's window is compared, not its origin, so even a frame of the same origin is
    // turned away. The refusal is a rejected promise with a description, and performAction is not
    // reached.
    const perform = ({ action, params }: AppAction, { source }: Sender) =>
      source === window
        ? this.performAction(action, params, 'App')
        : Promise.reject({ description: `Only the app itself may ask for ${action}` });
    registerRemote('App_performAction', perform, true);
  }

  openURL({ url }: { readonly url?: string }): void {
    // An absent or empty address does nothing.
    if (url) leavePage(url, { newWindow: '_system' });
  }

  /** What a message names is not believed to be the product: its price may be an old one. */
  private async openProduct(product: OfferedProduct): Promise<void> {
    const { id, merchant_id: storeId, merchants, option } = product;
    // On a picker screen no store has been chosen yet, so the configured one must not pass for the
    // customer's choice.
    const isPicked = isPickerScreen(this.states.current().name);
    // With store 3 configured, a product of store 3 is not elsewhere, unless a picker screen is
    // showing: then store 3 is opened first. A product that names no store is looked for in the
    // present one.
    const isElsewhere = storeId != null && (isPicked || !sameId(storeId, this.config.merchantId));
    // When the store cannot be opened the product is left alone without an error, unlike the
    // changeMerchant action, which throws.
    if (isElsewhere && !(await this.changeMerchant(storeId))) return;
    // The record is passed on as it is only if it lists its merchants and no change of store was
    // needed. Otherwise only the id and the option are used, and the product is opened by its id.
    if (merchants?.length && !isElsewhere) this.navigation.openProduct(product);
    else await this.navigation.openProductById(id, option);
  }

  /** Ends when the store is there: what is asked for next is asked of it. */
  private changeMerchant(storeId: Identifier | undefined): Promise<boolean> {
    // The way to another store performs actions, too.
    return this.injector.get(MultiStoreAppService).changeMerchant(storeId);
  }

  private useCoupon(name: string): void {
    this.carts.useCoupon(name);
    this.messages.say('success', `The coupon ${name} was added to this order`);
  }
}
