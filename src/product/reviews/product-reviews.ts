import { type Signal, computed, effect, inject, untracked } from '@angular/core';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import type { Product } from '../../core/models/product';
import { latestLoad } from '../../kit/state/latest-load';

export interface ReviewAnswer<R> {
  readonly reviews?: readonly R[] | null;
  readonly number_of_ratings?: number | null;
}

/**
 * The reviews of the product that is shown. They stay while the same product loads them again; another product starts
 * without any.
 */
export function productReviews<A extends ReviewAnswer<unknown>>(
  product: Signal<Product | undefined>,
  ask: (product: Product) => Promise<A>,
) {
  const actions = inject(ElementActionsService);
  const load = latestLoad<A>(() => false);
  let shownId: unknown;

  const reload = async (): Promise<void> => {
    const current = product();
    if (current?.id !== shownId) load.clear();
    shownId = current?.id;
    if (!current?.id || !current.merchants?.length) return;
    const isLatest = await load.run(() => ask(current));
    if (isLatest && load.state() === 'failed') actions.showMessage('Error', load.error());
  };
  effect(() => {
    product();
    untracked(() => void reload());
  });

  return { answer: load.value, noOfRatings: computed(() => load.value()?.number_of_ratings ?? 0), reload };
}
