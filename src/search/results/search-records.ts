import type { PromoBanner } from '../../content/index';
import type { ProductRecord } from '../../core/models/product';

/** One step on the way to the current results, from the widest search to the narrowest. */
export interface SearchStep {
  readonly title?: string;
  readonly url?: string;
  readonly query: Readonly<Record<string, unknown>>;
}

export interface Brand {
  readonly name?: string | null;
  readonly logo_image_url?: string | null;
  readonly description?: string | null;
}

export interface ProductGroup {
  readonly group_name?: string | null;
  readonly group_description?: string | null;
  readonly group_image?: string | null;
  readonly group_desktop_image?: string | null;
}

/** One page of found products with what stands above and between them. */
export interface SearchResults {
  readonly products?: readonly ProductRecord[] | null;
  readonly brand?: Brand | null;
  readonly product_group?: ProductGroup | null;
  readonly promo_banners?: readonly PromoBanner[] | null;
}

/** The server leaves out what may not be shown, so a page may be that much shorter although more follows. */
export const MISSING_FROM_FULL_PAGE = 4;

export const VIEW_TYPES = ['tiles', 'list'] as const;
export type ViewType = (typeof VIEW_TYPES)[number];

export const VIEW_TYPE_STORAGE_KEY = 'defaultViewType';

export const isViewType = (value: unknown): value is ViewType => VIEW_TYPES.includes(value as ViewType);

/** What a search has found, for those who hear the page. */
export const countedProducts = (count: number): string =>
  count === 0 ? 'No products found' : `${count} ${count === 1 ? 'product' : 'products'}`;
