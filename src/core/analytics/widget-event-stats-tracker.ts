import { Injectable, inject } from '@angular/core';
import { Logger } from '../../shared/logger';
import { VornNetService } from '../rest/vorn-net.service';
import type { ReportedItem, ReportedOrder, ReportedProduct } from './reports';

/** Tells the page around the elements, and the platform's own statistics, what happens in the shop. */
@Injectable({ providedIn: 'root' })
export class WidgetEventStatsTracker {
  private readonly vornNet = inject(VornNetService);

  purchase(order: ReportedOrder<unknown>): void {
    this.tellPage('QZ_purchase', order);
  }

  addToCart(item: ReportedItem): void {
    this.tellPage('QZ_addToCart', item);
  }

  removeFromCart(item: ReportedItem): void {
    this.tellPage('QZ_removeFromCart', item);
  }

  productPage({ product, pageType }: { readonly product: ReportedProduct; readonly pageType?: string }): void {
    this.tellPage('QZ_productPage', { product });
    this.count('view_product', { product_id: product.id, page_type: pageType });
  }

  clickProductOffer(data: object): void {
    this.count('click_offer', data);
  }

  private tellPage(name: string, detail: object): void {
    window.dispatchEvent(new CustomEvent(name, { detail }));
  }

  /** Nobody waits for the answer, and a shop without statistics is still a shop. */
  private count(name: string, params: object): void {
    try {
      this.vornNet.sendEventStat('ContainersWidget', name, { ...params });
    } catch (failure) {
      Logger.error('[WidgetEventStatsTracker]', failure);
    }
  }
}
