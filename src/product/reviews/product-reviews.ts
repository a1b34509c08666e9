import { type Signal, computed, effect, inject, untracked } from '@angular/core';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import type { Product } from '../../core/models/product';
import type { CustomerReviews, ExternalReviews } from '../../core/rest/answers/catalogue-answers';
import { latestLoad } from '../../kit/state/latest-load';

/**
 * The reviews of the product that is shown. They stay while the same product loads them again; another product starts
 * without any.
 *
 * @param subject what they are about: the product, or one of its vintages
 */
export function productReviews<A extends CustomerReviews | ExternalReviews>(
  product: Signal<Product | undefined>,
  ask: (product: Product) => Promise<A>,
  subject: (product: Product) => unknown = ({ id }) => id,
) {
  const actions = inject(ElementActionsService);
  const load = latestLoad<A>(() => false);
  let shown: unknown;

  const reload = async (): Promise<void> => {
    const current = product();
    const wanted = current && subject(current);
    if (wanted !== shown) load.clear();
    shown = wanted;
    if (!current?.id || !current.merchants?.length) return;
    const isLatest = await load.run(() => ask(current));
    if (isLatest && load.state() === 'failed') actions.showMessage('Error', load.error());
  };
  effect(() => {
    const current = product();
    if (current) subject(current);
    untracked(() => void reload());
  });

  return { answer: load.value, noOfRatings: computed(() => load.value()?.number_of_ratings ?? 0), reload };
}
