import { ChangeDetectionStrategy, Component, ViewEncapsulation, computed, input } from '@angular/core';
import { faStar } from '@fortawesome/free-regular-svg-icons/faStar';
import { IconComponent } from '../../core/display/icon.component';
import { type ProductInput, productModel } from '../product-model';
import { ratingText } from './rating-text';

/** A star with the average of all ratings. Cards draw the same by themselves. */
@Component({
  selector: 'qz-product-item-rating',
  imports: [IconComponent],
  template: `@if (model()?.hasRating) {
    <qz-icon class="qz-primary-alt-color" [icon]="star" />
    <span>{{ text() }}</span>
  }`,
  styleUrl: './product-item-rating.component.css',
  host: {
    class: 'qz-product-rating',
    '[attr.role]': "model()?.hasRating ? 'img' : null",
    '[class.horizontal]': "style() === 'horizontal'",
    '[attr.tabindex]': 'model()?.hasRating ? 0 : null',
    '[attr.aria-label]': "model()?.hasRating ? 'Product rating is ' + text() : null",
  },
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductItemRatingComponent {
  static readonly needs = ['product'] as const;

  /** The product whose ratings count. */
  readonly product = input<ProductInput>();
  /** Where the text stands: under the star, or beside it with the number of reviews. */
  readonly style = input<'vertical' | 'horizontal'>('vertical');

  protected readonly star = faStar;
  protected readonly model = productModel(this.product);
  protected readonly text = computed(() => ratingText(this.model(), this.style() === 'horizontal'));
}
