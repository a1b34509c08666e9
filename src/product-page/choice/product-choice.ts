import { Injectable, computed, inject, signal, untracked } from '@angular/core';
import { chooseModifiers } from '../../core/models/chosen-modifiers';
import { type Identifier, Product, type ProductModifier, type ProductRecord } from '../../core/models/product';
import { storeOf } from '../../core/models/option-choice';
import { sameId } from '../../core/models/same-id';
import { ShownOptions, forChoosing } from '../../product';
import { sessionStore } from '../../shared/storage';
import { sameOptionAmong, withSameModifiers } from '../store-choice/option-at-store';

/** What was chosen at another store, as the record's own store sells it. Ids of options differ between stores. */
function withOwnOption(record: ProductRecord): ProductRecord {
  const { merchants, option } = record;
  const offered = storeOf(record)?.product_options;
  const isOwn = merchants?.some((store) =>
    store.product_options?.some(({ option_id }) => sameId(option_id, option?.option_id)),
  );
  if (!option || !offered?.length || isOwn) return record;
  const chosen = new Product(record);
  const same = sameOptionAmong(chosen, offered);
  return { ...record, option: same && withSameModifiers(same, chosen) };
}

/** What was chosen when the shopper went on to another store. Its page may be a new one, which knows nothing of it. */
const TAKEN_ALONG = 'qz_takenToStore';

/**
 * What the shopper has settled of the product that a page shows: which option, and what is done to it.
 *
 * It is all kept on `product`, and whatever gets that product sees the same: the price, the selectors, the rows of the
 * stores, and the cart. A page provides this service for itself.
 */
@Injectable()
export class ProductChoice {
  private readonly options = inject(ShownOptions);
  private readonly opened = signal<Product | undefined>(undefined);

  /** Another option makes it a new product. Modifiers change on it, so that typing a text loads nothing anew. */
  readonly product = this.opened.asReadonly();
  readonly modifiers = computed(() => this.opened()?.selectedModifiers ?? []);

  /** Begins with a product, as its record says or with the wanted option. The record's may be that of another store. */
  open(record: Product | ProductRecord, optionId?: Identifier): Product {
    const product = new Product(forChoosing(withOwnOption(untracked(() => ({ ...record })))));
    if (optionId != null) product.loadProductOption(optionId);
    this.bringExtras(product);
    this.begin(product);
    return product;
  }

  chooseOption(optionId: Identifier | undefined): void {
    const product = untracked(this.opened);
    if (!product) return;
    const next = new Product(product);
    next.loadProductOption(optionId);
    this.begin(next);
  }

  chooseModifiers(modifiers: readonly ProductModifier[]): void {
    const product = untracked(this.opened);
    if (product) chooseModifiers(product, modifiers);
  }

  /** The shopper goes on at another store. What is to be done to his bottle is to be done there, too. */
  takeAlong(): void {
    const { id, option } = untracked(this.opened) ?? {};
    sessionStore.setJson(TAKEN_ALONG, { id, option });
  }

  private bringExtras(product: Product): void {
    const before = sessionStore.getJson<ProductRecord>(TAKEN_ALONG);
    sessionStore.remove(TAKEN_ALONG);
    if (!before || !product.option || !sameId(before.id, product.id)) return;
    const { selected_product_modifiers } = withSameModifiers(product.option, new Product(before));
    if (selected_product_modifiers) chooseModifiers(product, selected_product_modifiers);
  }

  private begin(product: Product): void {
    this.opened.set(product);
    this.options.show(product);
  }
}
