/*
 * Takes a customer's stars and words about a product and sends them to the server. The draft holds
 * what is entered, submit sends it, and the parent hears of success through submittedReview. A
 * repeated review is recognised twice over: by the last accepted one, and after a lost answer by a
 * look at the published reviews.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, output, signal } from '@angular/core';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import { ProblemOfDirective } from '../../kit/forms/problem-of.directive';
import { CustomerTurns } from '../../kit/state/customer-turns';
import { failureText } from '../../kit/state/failure-text';
import type { Product } from '../../core/models/product';
import { CustomerManager } from '../../core/customer/customer-manager';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { ToastService } from '../../core/toasts/toast.service';
import { errorText } from '../../shared/error-text';
import { reviewDraft } from './review-draft';
import { ReviewStarsComponent } from './review-stars.component';

/**
 * Counts the forms on the page, so that each gets field ids of its own: "qz-review-1",
 * "qz-review-2".
 */
let fields = 0;

/** The server gives texts as markup, with breaks of its own. */
const lettersOf = (markup: string | null | undefined): string =>
  new DOMParser().parseFromString(markup ?? '', 'text/html').body.textContent.replace(/\s+/g, '');

/** Asks a customer for stars and words about a product. */
@Component({
  selector: 'qz-product-review-comment',
  imports: [ProblemOfDirective, ReviewStarsComponent],
  templateUrl: './product-review-comment.component.html',
  styleUrl: './product-review-comment.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductReviewCommentComponent {
  readonly product = input.required<Product>();
  readonly hasReviews = input(true);
  readonly submittedReview = output<true>();

  private readonly customers = inject(CustomerManager);
  private readonly turns = inject(CustomerTurns);
  protected readonly draft = reviewDraft(this.product);
  readonly error = failureText();
  protected readonly isSending = signal(false);
  protected readonly customer = computed(() => this.customers.getCustomer());

  protected readonly fieldId = `qz-review-${++fields}`;
  private readonly vornNet = inject(VornNetService);
  private readonly actions = inject(ElementActionsService);
  private readonly toasts = inject(ToastService);
  private posted = '';

  getHeaderText(): string {
    return this.hasReviews() ? 'Write a review' : 'Be the first to write a review';
  }

  /**
   * Whether somebody may review, and what, is for the server to say.
   *
   * The form stays filled in, and on a phone the new review stands above the window. Who sends the same once more has
   * not seen that it is there, and does not mean a second one.
   */
  async submit(): Promise<void> {
    // A second click while the first request runs ends here; without this a double click would
    // send twice.
    if (this.isSending()) return;
    this.isSending.set(true);
    this.error.set('');
    const { draft, product } = this;
    // Product, stars, words and the turn count together tell one review from another, so changing
    // any of them allows a new request.
    const review = [this.turns.count(), product().id, draft.rating(), draft.text()].join();
    try {
      if (review !== this.posted) {
        // Taken before the wait, so that the request and the later search use the same values even
        // if the form changes meanwhile.
        const [rating, text] = [draft.rating(), draft.text()];
        await this.customers.sendOrFind(
          `review ${review}`,
          () => this.vornNet.customerReview(product(), text, rating),
          () => this.isPublished(rating, text),
        );
        // Set only after success, so a failed review can be sent again.
        this.posted = review;
        draft.forget();
        this.submittedReview.emit(true);
      }
      // Also reached when the same review was already accepted: the customer is thanked, but
      // nothing is sent.
      this.toasts.success('Thank you for your review.');
    } catch (failure) {
      const text = errorText(failure);
      this.error.set(text);
      this.actions.showMessage('Error', text);
    } finally {
      this.isSending.set(false);
    }
  }

  /**
   * Looks for a review with the same stars, name and words. Both sides are reduced to their
   * letters, so "Dry & long", a line break and "Fine" match "Dry &amp; long<br>Fine": both become
   * "Dry&longFine".
   */
  private async isPublished(rating: number, text = ''): Promise<boolean> {
    const { name } = this.customer();
    const { reviews } = await this.vornNet.customerReviews(this.product());
    return (reviews ?? []).some(
      (one) =>
        one.rating === rating &&
        lettersOf(one.reviewer_name) === lettersOf(name) &&
        lettersOf(one.is_empty_review ? '' : one.review) === lettersOf(text),
    );
  }
}
