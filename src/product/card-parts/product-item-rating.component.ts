import { ChangeDetectionStrategy, Component, ViewEncapsulation, input } from '@angular/core';
import { faStar } from '@fortawesome/free-regular-svg-icons/faStar';
import { IconComponent } from '../../core/display/icon.component';
import { type ProductInput, productModel } from '../product-model';
import { ProductRatingPipe } from './product-rating.pipe';

/** A star with the average of all ratings. */
@Component({
  selector: 'qz-product-item-rating',
  imports: [IconComponent, ProductRatingPipe],
  template: `@let isHorizontal = style() === 'horizontal';
    @let text = model() | productRating: isHorizontal;
    <div
      class="rating"
      role="img"
      [attr.tabindex]="model()?.hasRating ? 0 : null"
      [class.horizontal]="isHorizontal"
      [attr.aria-label]="'Product rating is ' + text"
    >
      @if (model()?.hasRating) {
        <qz-icon class="qz-primary-alt-color" [icon]="star" />
        <span>{{ text }}</span>
      }
    </div>`,
  styles: `
    .qz-product-rating {
      display: block;

      .rating {
        display: flex;
        flex-direction: column;
        align-items: center;
        width: fit-content;
        color: var(--qz-ink-soft);
        font-size: var(--qz-text-0);
        font-variant-numeric: tabular-nums;
        line-height: var(--qz-line-tight);
      }
      .horizontal {
        flex-direction: row;
        gap: 10px;
        font-size: var(--qz-text-1);
      }
      qz-icon {
        justify-content: center;
        box-sizing: border-box;
        width: 24px;
        height: 24px;
        padding: 2px;
      }
    }
  `,
  host: { class: 'qz-product-rating' },
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductItemRatingComponent {
  /** The product whose ratings count. */
  readonly product = input<ProductInput>();
  /** Where the text stands: under the star, or beside it with the number of reviews. */
  readonly style = input<'vertical' | 'horizontal'>('vertical');

  protected readonly star = faStar;
  protected readonly model = productModel(this.product);
}
