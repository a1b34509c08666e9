/*
 * Describes the rows under the search field, keywords and products, which `isProductRow` tells
 * apart by their `type`.
 */
import type { Product, ProductRecord } from '../../core/models/product';
import type { KeywordRecord } from '../../core/rest/answers/catalogue-answers';

export interface TagLink {
  readonly name: string;
  readonly url: string;
}

export interface KeywordRow extends KeywordRecord {
  readonly url: string;
}

export interface ProductRow extends Omit<ProductRecord, 'type'> {
  readonly type: 'product';
  /**
   * May be missing for a product, whereas a keyword row has to have one.
   */
  readonly url: string | undefined;
  readonly product: Product;
  readonly tags: readonly TagLink[];
}

export type SearchRow = KeywordRow | ProductRow;

export const isProductRow = (row: SearchRow): row is ProductRow => row.type === 'product';
