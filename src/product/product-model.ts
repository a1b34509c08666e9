import type { Signal } from '@angular/core';
import { Product, type ProductRecord } from '../core/models/product';
import { modelFrom } from '../core/state/model-from';
import { recordFrom } from '../core/state/record-input';

/** What elements take as their product: a record, its JSON text in a page's markup, or the model itself. */
export type ProductInput = Product | ProductRecord | string | null | undefined;

/** The product as a model. One that is given as a model is used as it is, so that its later changes show. */
export function productModel(given: () => ProductInput): Signal<Product | undefined> {
  return modelFrom(recordFrom(given), (record) => (record instanceof Product ? record : record && new Product(record)));
}
