import { InjectionToken, type Signal, computed, inject } from '@angular/core';
import { AnalyticsManager } from '../../../core/analytics/analytics-manager';
import type { Identifier } from '../../../core/models/product';
import { isRefusal } from '../../../core/rest/request-outcome';
import { latestLoad } from '../../../kit/state/latest-load';
import { errorText } from '../../../shared/error-text';
import type { CheckoutStrategy, Obstacle } from '../../framework/checkout-strategy';

/** A line of an order, as it is priced and placed. */
export interface OrderItem {
  readonly item_type: 'event_ticket' | 'gift_card';
  readonly item_id: Identifier;
  readonly item_quantity: number;
  /** Where the buyer chooses it. */
  readonly item_price?: number;
  readonly item_metadata?: object;
}

type PartsOfStrategy = Pick<
  CheckoutStrategy,
  'isLoaded' | 'obstacle' | 'status' | 'sections' | 'orderSummarySection' | 'isComplete' | 'words'
>;

/** In what the checkouts of things without a cart differ. `ItemCheckout` does the rest for all of them. */
export interface ItemToBuy extends PartsOfStrategy {
  /** Nothing until it is known. */
  readonly orderItem: Signal<OrderItem | undefined>;
  /** What the store learns about the buyer. */
  readonly customerFields?: Signal<object>;
  /** What it costs as far as the page itself can tell. */
  readonly price: Signal<number | undefined>;
  trackBeginCheckout(): void;
}

export const ITEM_TO_BUY = new InjectionToken<ItemToBuy>('ITEM_TO_BUY');

/** Loads the one thing that a checkout is about. A store that does not have it is no broken line. */
export function loadItem<T>(find: () => Promise<T | undefined>, missing: string) {
  const found = latestLoad<T | undefined>();
  const analytics = inject(AnalyticsManager);
  const report = (description: string) => analytics.trackException({ description, fatal: true });
  void found.run(async () => {
    const item = await find().catch((failure: unknown) => {
      if (isRefusal(failure)) return undefined;
      report(errorText(failure));
      throw failure;
    });
    if (!item) report(missing);
    return item;
  });
  return {
    item: found.value,
    isLoaded: computed(() => !['idle', 'loading'].includes(found.state())),
    obstacle: computed<Obstacle | undefined>(() => {
      if (found.state() === 'failed') return { text: found.error(), retry: () => void found.retry() };
      return found.state() === 'empty' ? { text: missing } : undefined;
    }),
  };
}
