import { Injectable, Injector, inject } from '@angular/core';
import type { Product } from '../../core/models/product';
import { OwnMarks } from '../../kit/lists/own-marks';
import { ProductListsService } from '../../kit/lists/product-lists.service';
import { Logger } from '../../shared/logger';

/** What the heart of a product does. */
@Injectable({ providedIn: 'root' })
export class FavoritesService {
  private readonly injector = inject(Injector);
  private readonly marks = inject(OwnMarks);

  /** The heart turns once the server has agreed. */
  async toggle(product: Product | undefined): Promise<void> {
    if (!product) return;
    try {
      // The lists load with the first heart that is given.
      await this.injector
        .get(ProductListsService)
        .updateProductListItem(product, !this.marks.isFavorite(product), 'favorites');
    } catch (failure) {
      Logger.error('The favorite could not be changed', failure);
    }
  }
}
