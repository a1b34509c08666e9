import { ChangeDetectionStrategy, Component, ViewEncapsulation, inject, input } from '@angular/core';
import { faHeart as faHeartOutline } from '@fortawesome/free-regular-svg-icons/faHeart';
import { faHeart } from '@fortawesome/free-solid-svg-icons/faHeart';
import { IconComponent } from '../../core/display/icon.component';
import { StopEventDirective } from '../../kit/display/qz-stop-event.directive';
import { type ProductInput, productModel } from '../product-model';
import { FavoritesService } from './favorites.service';

/** The heart that puts a product among the customer's favourites, or takes it out. */
@Component({
  selector: 'qz-product-item-favorite',
  imports: [IconComponent, StopEventDirective],
  template: `@let isFavorite = model()?.customer_favorite;
    <button
      type="button"
      class="qz-favorite-button qz-primary-alt-color"
      data-hook="qz-product-item-favorite"
      qzStopEvent
      [attr.aria-label]="isFavorite ? 'Remove from favorites' : 'Add to Favorites'"
      [attr.aria-description]="model()?.name"
      (click)="toggleFavorites()"
    >
      @if (isFavorite) {
        <qz-icon class="favorite-product" [icon]="filled" />
      } @else {
        <qz-icon class="not-favorite-product" [icon]="outline" />
      }
    </button>`,
  styleUrl: './product-item-favorite.component.css',
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductItemFavoriteComponent {
  readonly product = input<ProductInput>();

  protected readonly filled = faHeart;
  protected readonly outline = faHeartOutline;
  protected readonly model = productModel(this.product);
  private readonly favorites = inject(FavoritesService);

  toggleFavorites(): Promise<void> {
    return this.favorites.toggle(this.model());
  }
}
