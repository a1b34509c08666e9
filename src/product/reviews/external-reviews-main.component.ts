/*
 * Loads and shows the critics' reviews of a product's current option, and renders nothing while
 * there are none. The product input becomes a model, ShownOptions tells which of its options is
 * current, and productReviews loads again when either changes. The template reads only signals
 * that are derived from the latest answer.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, computed, inject, input } from '@angular/core';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { ShownOptions } from '../options/shown-options';
import { type ProductInput, productModel } from '../product-model';
import { ExternalReviewLineComponent } from './external-review-line.component';
import { ProductReview } from './product-review';
import { productReviews } from './product-reviews';

/** What critics think of a product's current option. Without any review there is nothing to see. */
@Component({
  selector: 'qz-external-reviews-main',
  imports: [ExternalReviewLineComponent],
  template: `@if (hasReviews()) {
    <div class="external-reviews-main-root-container" data-hook="external-reviews-main-root-container">
      @if (!headless()) {
        <h2 data-hook="expert-reviews-title">
          Professional Reviews
          <span class="qz-count">({{ noOfRatings() }} {{ noOfRatings() === 1 ? 'Review' : 'Reviews' }})</span>
        </h2>
      }
      <div class="qz-area">
        @for (review of reviews(); track $index) {
          <qz-external-review-line class="qz-line" data-hook="single-external-review-line" [review]="review" />
        }
      </div>
    </div>
  }`,
  styleUrl: './reviews-main.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ExternalReviewsMainComponent {
  static readonly needs = ['product'] as const;

  /** The product that is reviewed. */
  readonly product = input<ProductInput>();
  /** Leaves out the heading, for pages that have one of their own. */
  readonly headless = input(false, { transform: booleanAttribute });

  private readonly vornNet = inject(VornNetService);
  readonly myProduct = productModel(this.product);
  private readonly options = inject(ShownOptions);
  /**
   * Uses myProduct, vornNet and options, so it has to stay below them; it also needs the injection
   * context of a field initializer.
   */
  private readonly loaded = productReviews(
    this.myProduct,
    (product) => {
      const { id, merchants } = product;
      // The option is read when the request is made, so it matches the subject that was worked out
      // just before.
      return this.vornNet.externalReviews({ id, merchants, currentOptionId: this.options.of(product) });
    },
    (product) => `${product.id} ${this.options.of(product)}`,
  );

  /**
   * The server's own count, which may differ from the length of the list below.
   */
  readonly noOfRatings = this.loaded.noOfRatings;
  readonly reviews = computed(() =>
    (this.loaded.answer()?.reviews ?? []).map(
      ({ pretty_name, rating, acronym, review }) =>
        new ProductReview({ reviewerName: pretty_name, rating, acronym, review, type: 'external' }),
    ),
  );

  /**
   * Decides over the whole template: while a new option loads, the list has been cleared and the
   * heading goes with it.
   */
  hasReviews(): boolean {
    return this.reviews().length > 0;
  }
}
