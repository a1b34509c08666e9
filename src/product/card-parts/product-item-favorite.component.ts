/*
 * Draws a heart button that is filled or outlined by the customer's own marks. A click goes to
 * FavoritesService, which asks the server; the button sets no state itself. It changes only when
 * the marks in OwnMarks change, from which icon and aria-label are both computed.
 */
import { ChangeDetectionStrategy, Component, ViewEncapsulation, computed, inject, input } from '@angular/core';
import { faHeart as faHeartOutline } from '@fortawesome/free-regular-svg-icons/faHeart';
import { faHeart } from '@fortawesome/free-solid-svg-icons/faHeart';
import { IconComponent } from '../../core/display/icon.component';
import { StopEventDirective } from '../../kit/display/stop-event.directive';
import { OwnMarks } from '../../kit/lists/own-marks';
import { type ProductInput, productModel } from '../product-model';
import { FavoritesService } from './favorites.service';

/** The heart that puts a product among the customer's favourites, or takes it out. */
@Component({
  selector: 'qz-product-item-favorite',
  imports: [IconComponent, StopEventDirective],
  template: `<button
    type="button"
    class="qz-favorite-button qz-primary-alt-color"
    data-hook="qz-product-item-favorite"
    qzStopEvent
    [attr.aria-label]="isFavorite() ? 'Remove from favorites' : 'Add to Favorites'"
    [attr.aria-description]="model()?.name"
    (click)="toggleFavorites()"
  >
    @if (isFavorite()) {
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
  /**
   * Not private, as the template reads the product's name from it for the button's description.
   */
  protected readonly model = productModel(this.product);
  private readonly favorites = inject(FavoritesService);
  /**
   * FavoritesService reads the same marks to decide between adding and removing, so a click does
   * the opposite of what the heart shows.
   */
  private readonly marks = inject(OwnMarks);

  /** Whether the customer likes the product, as of now. */
  readonly isFavorite = computed(() => {
    const product = this.model();
    // Without a product the heart is an outline, and a click on it does nothing.
    return product !== undefined && this.marks.isFavorite(product);
  });

  toggleFavorites(): Promise<void> {
    // The service catches and logs a failed change, so a caller may leave the promise alone, as
    // the template does.
    return this.favorites.toggle(this.model());
  }
}
