/*
 * Loads and shows the customers' reviews of one product, together with the form for a new one. The
 * product input becomes a model, productReviews asks the service whenever that model changes, and
 * the signals here are derived from its latest answer. A submitted review leads to another load of
 * the same product, during which the old list stays.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, computed, inject, input } from '@angular/core';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { CoveredTopDirective } from '../../kit/display/covered-top.directive';
import { type ProductInput, productModel } from '../product-model';
import { CustomerReviewLineComponent } from './customer-review-line.component';
import { ProductReview } from './product-review';
import { ProductReviewCommentComponent } from './product-review-comment.component';
import { productReviews } from './product-reviews';
import { ReviewStarsComponent } from './review-stars.component';

/** What customers think of a product, and the form in which they say so. */
@Component({
  selector: 'qz-customer-reviews-main',
  imports: [CoveredTopDirective, CustomerReviewLineComponent, ProductReviewCommentComponent, ReviewStarsComponent],
  templateUrl: './customer-reviews-main.component.html',
  styleUrl: './reviews-main.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CustomerReviewsMainComponent {
  static readonly needs = ['product'] as const;

  /** The product that is reviewed. */
  readonly product = input<ProductInput>();
  /** Leaves out the heading, for pages that have one of their own. */
  readonly headless = input(false, { transform: booleanAttribute });

  private readonly vornNet = inject(VornNetService);
  readonly myProduct = productModel(this.product);
  /**
   * Has to be a field initializer below myProduct: productReviews injects a service and starts an
   * effect, which Angular allows only in an injection context.
   */
  private readonly loaded = productReviews(this.myProduct, (product) => this.vornNet.customerReviews(product));

  readonly noOfRatings = this.loaded.noOfRatings;
  readonly avgRating = computed(() => this.loaded.answer()?.avarage_rating ?? 0);
  /**
   * Translates the server's field names into those of ProductReview. Before the first answer, and
   * after another product has cleared it, the list is empty.
   */
  readonly reviews = computed(() =>
    (this.loaded.answer()?.reviews ?? []).map(
      (record) =>
        new ProductReview({
          reviewerName: record.reviewer_name,
          rating: record.rating,
          date: record.created_at,
          review: record.review,
          isEmpty: record.is_empty_review,
        }),
    ),
  );

  hasReviews(): boolean {
    return this.reviews().length > 0;
  }

  /**
   * The server's list is asked for again, so the new review shows up only if the server already
   * returns it.
   */
  onReviewSubmit(): void {
    void this.loaded.reload();
  }
}
