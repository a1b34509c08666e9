import type { Product, ProductRecord } from '../../core/models/product';

export interface BrandRecord {
  readonly name?: string;
  readonly logo_image_url?: string | null;
  readonly description?: string | null;
  readonly number_of_products_for_merchant?: number | null;
}

/** What a keyword stands for: one of the three. */
export interface KeywordParams {
  readonly basic_category?: readonly string[] | null;
  readonly brand?: BrandRecord | null;
  readonly additional_properties?: Readonly<Record<string, readonly unknown[]>> | null;
}

export interface KeywordRecord {
  readonly name?: string;
  readonly type?: string;
  readonly params?: KeywordParams | null;
}

/** What the server finds for a text that is still being typed. */
export interface SearchPreview {
  readonly keywords?: readonly KeywordRecord[] | null;
  readonly products?: readonly ProductRecord[] | null;
}

export interface TagLink {
  readonly name: string;
  readonly url: string;
}

export interface KeywordRow extends KeywordRecord {
  readonly url: string;
}

export interface ProductRow extends Omit<ProductRecord, 'type'> {
  readonly type: 'product';
  readonly url: string | undefined;
  readonly product: Product;
  readonly tags: readonly TagLink[];
}

export type SearchRow = KeywordRow | ProductRow;

export const isProductRow = (row: SearchRow): row is ProductRow => row.type === 'product';
