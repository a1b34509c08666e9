/*
 * Collects two ratings, a free text and a consent to be contacted, and sends them as a review of
 * the purchase. The form's state sits in signals: both ratings open canSubmit, submit closes it
 * again while a request is under way, and the outcome ends in either submissionSuccessful or an
 * error toast. The whole element stays hidden unless the visitor is a customer and the purchase
 * was of products.
 */
import { jsonText } from '../../shared/plain-data';
import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { CustomerManager } from '../../core/customer/customer-manager';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { ToastService } from '../../core/toasts/toast.service';
import { CheckoutFeedbackQuestionComponent } from './checkout-feedback-question.component';
import type { ConfirmationDetails } from './confirmation-details';

/** Asks customers how they liked the shop after they ordered products. */
@Component({
  selector: 'qz-confirmation-feedback',
  imports: [CheckoutFeedbackQuestionComponent],
  templateUrl: './confirmation-feedback.component.html',
  styleUrls: ['./confirmation-part.css', '../../kit/forms/text-field.css', './confirmation-feedback.component.css'],
  host: { '[hidden]': '!isShown()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ConfirmationFeedbackComponent {
  readonly confirmationDetails = input.required<ConfirmationDetails>();

  private readonly vornNet = inject(VornNetService);
  private readonly config = inject(ConfigManagerService);
  private readonly customers = inject(CustomerManager);
  private readonly toasts = inject(ToastService);

  protected readonly isShown = computed(
    () => this.customers.getCustomer().isCustomer && this.confirmationDetails().contextType === 'products',
  );
  protected readonly selectedNeedsRating = signal<number | undefined>(undefined);
  protected readonly selectedEaseRating = signal<number | undefined>(undefined);
  protected readonly howCouldWeImprove = signal<string | null>(null);
  protected readonly isOptedInForContact = signal(false);
  protected readonly isSubmitting = signal(false);
  protected readonly submissionSuccessful = signal(false);
  /**
   * Boolean drops 0 as well as undefined, so a scale for these questions has to start above 0.
   */
  protected readonly canSubmit = computed(
    () => Boolean(this.selectedNeedsRating() && this.selectedEaseRating()) && !this.isSubmitting(),
  );

  protected async submit(event: Event): Promise<void> {
    event.preventDefault();
    // Checked here as well, so that a submit event arriving during a request does not start a
    // second one.
    if (!this.canSubmit()) return;
    this.isSubmitting.set(true);
    try {
      const review = {
        review_type: 'store',
        ratings: {
          the_website_meets_my_needs: this.selectedNeedsRating(),
          the_website_is_easy_to_use: this.selectedEaseRating(),
        },
        answers: { how_could_we_improve: this.howCouldWeImprove() },
        reviewable: `lref_MultipleProductOrder_${this.confirmationDetails().purchaseId}`,
        metadata: { contact_opt_in: this.isOptedInForContact() },
      };
      // The review goes in as text and is also the body of the request; the fields of name are
      // spread last and would replace equal keys.
      await this.customers.sendOrFind(jsonText(review), (name) =>
        this.vornNet.submitGeneralReview(this.config.mainMerchantId, { ...review, ...name }),
      );
      this.submissionSuccessful.set(true);
    } catch {
      // The ratings and the text are kept, so the customer can submit once more.
      this.toasts.error('Feedback submission failed');
    } finally {
      // Runs on both paths; without it a failed attempt would leave canSubmit false for good.
      this.isSubmitting.set(false);
    }
  }
}
