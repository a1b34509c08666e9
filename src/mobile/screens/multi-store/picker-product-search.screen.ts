/*
 * Joins a search box and a result list through one signal: the box writes the words, the results
 * read them together with the ids of the app's stores. Picking a product or a store hands the
 * store's id to the shared picker state, which changes the merchant. This screen does no searching
 * of its own.
 */
import { ChangeDetectionStrategy, Component, inject, signal } from '@angular/core';
import type { Identifier } from '../../../core/models/product-record';
import { MultiStoreProductSearchBoxComponent, MultiStoreProductSearchResultsComponent } from '../../../search';
import { States } from '../../../screens';
import { MultiStorePickerMain } from './multi-store-picker-main';
import { PickerBarComponent } from './picker-bar.component';

/** Finds the store by what it sells. A product, or all that a store has for the words, opens at that store. */
@Component({
  selector: 'qz-picker-product-search',
  imports: [MultiStoreProductSearchBoxComponent, MultiStoreProductSearchResultsComponent, PickerBarComponent],
  template: `
    <qz-picker-bar (back)="goBack()">
      <qz-multi-store-product-search-box [(query)]="query" />
    </qz-picker-bar>
    <qz-multi-store-product-search-results
      [merchantIds]="main.merchantsIds"
      [query]="query()"
      [onProductSelect]="changeStore"
      [onMerchantSelect]="changeStore"
    />
  `,
  styles: `
    qz-picker-bar {
      position: sticky;
      top: 0;
      z-index: 1;
      background: var(--qz-surface);
    }
    qz-multi-store-product-search-box {
      flex: 1;
      margin-right: var(--qz-space-3);
    }
    qz-multi-store-product-search-results {
      padding: var(--qz-space-3);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class PickerProductSearchScreenComponent {
  private readonly states = inject(States);
  protected readonly main = inject(MultiStorePickerMain);

  /**
   * Bound both ways to the box, so it may also become null or undefined; the results get such a
   * value unchanged.
   */
  protected readonly query = signal<string | null | undefined>('');
  /**
   * An arrow function, because it is handed over as an input and called from elsewhere, where a
   * plain method would lose `this`. It serves both kinds of choice, as only the first argument,
   * the store's id, is used.
   */
  protected readonly changeStore = (storeId: Identifier) => this.main.onSelect(storeId);

  protected goBack(): void {
    this.states.go('multistore.main');
  }
}
