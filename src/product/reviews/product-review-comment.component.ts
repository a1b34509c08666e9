import { ChangeDetectionStrategy, Component, computed, inject, input, output, signal } from '@angular/core';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import type { Product } from '../../core/models/product';
import { CustomerManager } from '../../core/customer/customer-manager';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { ToastService } from '../../core/toasts/toast.service';
import { errorText } from '../../shared/error-text';
import { ReviewStarsComponent } from './review-stars.component';

let fields = 0;

/** Asks a customer for stars and words about a product. */
@Component({
  selector: 'qz-product-review-comment',
  imports: [ReviewStarsComponent],
  templateUrl: './product-review-comment.component.html',
  styleUrl: './product-review-comment.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductReviewCommentComponent {
  readonly product = input.required<Product>();
  readonly hasReviews = input(true);
  readonly submittedReview = output<true>();

  readonly myRating = signal(5);
  readonly review = signal<string | undefined>(undefined);
  readonly error = signal('');
  protected readonly isSending = signal(false);
  protected readonly isLoggedIn = computed(() => this.customers.getCustomer().isLoggedIn);

  protected readonly fieldId = `qz-review-${++fields}`;
  private readonly customers = inject(CustomerManager);
  private readonly vornNet = inject(VornNetService);
  private readonly actions = inject(ElementActionsService);
  private readonly toasts = inject(ToastService);
  private posted = '';

  getHeaderText(): string {
    return this.hasReviews() ? 'Write a review' : 'Be the first to write a review';
  }

  onSelectedRating(rating: number): void {
    this.myRating.set(rating);
  }

  /**
   * Whether somebody may review, and what, is for the server to say.
   *
   * The form stays filled in, and on a phone the new review stands above the window. Who sends the same once more has
   * not seen that it is there, and does not mean a second one.
   */
  async submit(): Promise<void> {
    if (this.isSending()) return;
    this.isSending.set(true);
    this.error.set('');
    const review = [this.customers.getCustomer().id, this.product().id, this.myRating(), this.review()].join();
    try {
      if (review !== this.posted) {
        await this.vornNet.customerReview(this.product(), this.review(), this.myRating());
        this.posted = review;
        this.submittedReview.emit(true);
      }
      this.toasts.success('Thank you for your review.');
    } catch (failure) {
      const text = errorText(failure);
      this.error.set(text);
      this.actions.showMessage('Error', text);
    } finally {
      this.isSending.set(false);
    }
  }
}
