import { Injectable, inject } from '@angular/core';
import type { ProductRecord } from '../../core/models/product-record';
import { ActionsService } from '../../kit/actions/widget-actions.service';
import { MessageService } from '../../kit/messages/message.service';
import { BaseWidgetController, InitializationParamsService, States } from '../../screens';
import { errorText } from '../../shared/error-text';
import type { ContentCalls, ContentFrame, ContentRequest, FrameEnd } from '../../shared/frame-calls';
import type { Identifier } from '../../shared/identifier';
import { leavePage, safeAddress } from '../../shared/leave-page';
import { addressOnSite } from '../../shared/page-address';

/** The page around the frame leads there, since it knows where the merchant has such pages. */
const LED_BY_THE_PAGE = [
  'openCategory',
  'openBasicCategory',
  'openProductSearch',
  'openProductsQuery',
  'openEvent',
] as const;

/** What the content of the frame asks for: some of it is done here, the rest by the merchant's page. */
@Injectable({ providedIn: 'root' })
export class ContainersWidgetController {
  private readonly widget = inject(BaseWidgetController);
  private readonly page: FrameEnd<ContentFrame> = this.widget;
  private readonly messages = inject(MessageService);
  private readonly states = inject(States);

  constructor() {
    inject(InitializationParamsService).onSet(() => {
      const storeFrontUrl = this.getStoreUrl();
      if (storeFrontUrl) Object.assign((window.qzGlobalConfig ??= {}), { storeFrontUrl });
    });
    const actions = inject(ActionsService);
    for (const name of LED_BY_THE_PAGE)
      actions.registerAction(name, (params: ContentRequest) => this.tellPage(name, params));
    actions.registerAction('openProduct', (product: ProductRecord) => this.openProduct(product));
    actions.registerAction('openProducts', (params?: ContentRequest) => this.openProducts(params));
    actions.registerAction('openURL', ({ url, name }: { url?: string; name?: string }) => this.openURL(url, name));
    actions.registerAction('useCoupon', ({ coupon_name }: { coupon_name: string }) => this.useCoupon(coupon_name));
    actions.registerAction('showMessage', ({ type, message }: { type: string; message: string }) => {
      this.messages.say(type, message);
    });
    this.page.registerCall('performAction', ({ action, params }) => actions.performAction(action, params));
  }

  /** Where the merchant's page has the store's pages, for the links in the content. */
  getStoreUrl(): string | undefined {
    const [page, site] = ['store_front_url', 'host_url'].map((name) => this.widget.getWidgetParam<string>(name));
    return addressOnSite(page, site);
  }

  openProduct({ id, option }: ProductRecord): void {
    const merchant_id = this.states.current().params['merchant_id'] as Identifier;
    this.tellPage('openProduct', { merchant_id, product_id: id, option_id: option?.option_id });
  }

  /** Whatever the products of this page are searched by holds for those that it leads to as well. */
  openProducts(params?: ContentRequest): void {
    const searched = this.states.current().params['query_params'] as ContentRequest['query_params'];
    const query = params?.query_params;
    this.tellPage('openProducts', query && searched ? { ...params, query_params: { ...query, ...searched } } : params);
  }

  openURL(url?: string, name?: string): void {
    // An address without its site would mean another page there.
    const address = safeAddress(url);
    if (!address) return;
    void this.page.makeCall('openUrl', { url: address });
    leavePage(address, { newWindow: name || true });
  }

  /** The cart that the shopper pays for is the page's. */
  async useCoupon(name: string): Promise<void> {
    try {
      await this.page.makeCall('useCoupon', { coupon_name: name });
      this.messages.say('success', `The coupon ${name} was added to this order`);
    } catch (failure) {
      this.messages.say('error', errorText(failure));
      throw failure;
    }
  }

  /** Nobody waits for the page: it may be on its way elsewhere. */
  private tellPage(request: Exclude<keyof ContentCalls, 'useCoupon'>, params?: ContentRequest): void {
    void this.page.makeCall(request, params);
  }
}
