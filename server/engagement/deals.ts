/*
 * Offers a store's deals twice: through a call that hands them out in pages, and on /deals as a
 * list inside a live element. Both go through dealsAt, which puts the coupons first and the
 * store's reduced bottles after them, each group only if its kind was asked for. The reduced
 * bottles are worked out from PRODUCTS every time.
 */
import type * as Answers from '../../src/core/rest/answers';
import { PROMOTIONS } from '../content/promotions';
import { liveElement } from '../pages/elements';
import { heading, html } from '../pages/html';
import type { PageRoute } from '../pages/page';
import { cardTexts } from '../products/card-texts';
import { PRODUCTS } from '../products/shelf';
import { ResultCode, refuse } from '../rest/envelope';
import { pageOf, textsOf } from '../rest/request-data';
import type { ApiRoutes } from '../rest/api';
import { soldBy } from '../search/product-search';
import { findStore } from '../stores/stores';

/** Bottles that cost less at a store right now, each as a deal that leads to it. */
const discountsAt = (storeId: string): Answers.DealRecord[] =>
  PRODUCTS.flatMap((known) => {
    // A bottle drops out as an empty array, either here because the store doesn't sell it or below
    // because it has no originalPrice to compare with.
    const product = soldBy(known, [storeId]);
    if (!product) return [];
    const { name, price, originalPrice } = cardTexts(product);
    if (!originalPrice) return [];
    return {
      title: name,
      subtitle: `${price} instead of ${originalPrice}, as long as we have some.`,
      theme_params: { badge: 'This week', button_label: 'See the bottle' },
      action: { type: 'openProduct', params: { ...product } },
    };
  });

const dealsAt = (storeId: string, kinds: readonly string[]): Answers.DealRecord[] => [
  ...(kinds.includes('coupons') ? PROMOTIONS : []),
  ...(kinds.includes('rules') ? discountsAt(storeId) : []),
];

export const dealCalls = (api: ApiRoutes): void => {
  api.get<Answers.Deals>('merchants/:merchantId/promotions/relevant_promotions', (call) => {
    const storeId = call.params['merchantId'] ?? '';
    if (!findStore(storeId)) refuse('We don’t know this store.', ResultCode.notFound);
    // Without coupons or rules among the kinds the list is empty, and the answer is a count of 0,
    // not a refusal.
    const deals = dealsAt(storeId, textsOf(call.data['reflected_discounts']));
    // The count is taken before pageOf cuts the list, so the caller learns how many deals there
    // are beyond this page.
    return { promotion_count: deals.length, promotions: pageOf(deals, call.data) };
  });
};

export const dealPages: readonly PageRoute[] = [
  {
    paths: ['/deals'],
    page: ({ storeId }) => ({
      title: 'Deals',
      main: html`${heading('Deals')}
      ${liveElement(
        'deals',
        // One row, so that there is a second page.
        { pageItemsLimit: 4 },
        html`<ul>
          ${dealsAt(storeId, ['coupons', 'rules']).map(({ title, subtitle }) => html`<li><b>${title}</b> ${subtitle}</li>`)}
        </ul>`,
      )}`,
    }),
  },
];
