/*
 * Hands shop reports to the analytics plugin of the native bridge, and does nothing where the
 * bridge or its plugin is absent. User and screen go to the plugin directly, while events, cart
 * steps and sales are shaped first and then pass through one logging method. No state is kept
 * here, so calls may come in any order.
 */
import { nativeBridge } from '../../shared/native-bridge';
import type { Identifier } from '../models/product-record';
import {
  ReportedEvent,
  ReportedItem,
  ReportedOrder,
  ReportedProduct,
  ReportedView,
  Tracker,
  cartList,
  purchaseFields,
} from './reports';

/** Google's analytics in the phone app, through the phone's own plugin. */
export class FirebaseAnalyticsTracker implements Tracker {
  setUserId({ id }: { readonly id: Identifier }): void {
    nativeBridge()?.analytics?.setUserId(String(id));
  }

  trackView({ title }: ReportedView): void {
    nativeBridge()?.analytics?.setCurrentScreen(title ?? '');
  }

  trackEvent({ action, category }: ReportedEvent): void {
    this.log(action, { content_type: category, item_id: 'home' });
  }

  trackRaw({ action, data }: { readonly action: string; readonly data: object }): void {
    this.log(action, data);
  }

  addToCart(item: ReportedItem): void {
    this.log('add_to_cart', { items: [item] });
  }

  openCart(products: readonly ReportedProduct[]): void {
    this.log('view_item_list', { items: cartList(products) });
  }

  purchase(order: ReportedOrder): void {
    this.log('purchase', purchaseFields(order));
  }

  subscriptionSuccess(order: ReportedOrder): void {
    this.purchase(order);
  }

  /** Firebase drops an event whose name holds anything but letters, digits and underscores. */
  private log(name: string, data: object): void {
    // Each character outside ASCII letters, digits and underscore becomes one underscore, so
    // "open-menu now" is logged as "open_menu_now".
    nativeBridge()?.analytics?.logEvent(name.replace(/\W/g, '_'), data);
  }
}
