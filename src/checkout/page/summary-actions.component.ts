/*
 * Joins the ways to make an order cheaper and sorts the store's complaints for them. The strategy
 * hands in the actions, and the failure of the latest total comes in as text, from which it is
 * worked out whether a coupon is to blame and whether the reason adds anything. A gift card's code
 * goes to the actions; the answer is kept in a signal, while a failure becomes a toast.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { SellerConfig } from '../../core/configuration/seller-config';
import { ToastService } from '../../core/toasts/toast.service';
import { ProblemOfDirective } from '../../kit/forms/problem-of.directive';
import { errorText } from '../../shared/error-text';
import { NOTIFICATIONS_PAGE, onStoreSite } from '../../shared/store-pages';
import { CouponCodeComponent } from '../cart/coupon-code.component';
import type { SummaryActions } from '../framework/checkout-strategy';
import { ChoiceComponent } from '../steps/choice/choice.component';
import { RedeemGiftCardComponent } from './redeem-gift-card.component';

/** What can make the order cheaper: a coupon, an eGift card, store credit. */
@Component({
  selector: 'qz-summary-actions',
  imports: [ChoiceComponent, CouponCodeComponent, ProblemOfDirective, RedeemGiftCardComponent],
  templateUrl: './summary-actions.component.html',
  styleUrl: './summary-actions.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SummaryActionsComponent {
  readonly actions = input.required<SummaryActions>();
  /** Why the latest total failed. */
  readonly errorMessage = input<string>();
  /** The same, when it is to be explained here. */
  readonly couponError = input<string>();

  private readonly toasts = inject(ToastService);

  /**
   * Goes by the wording, in upper or lower case: "Coupon has expired" counts as a refused code,
   * "Out of stock" doesn't, nor does a missing message.
   */
  protected readonly isCodeRefused = computed(() => /coupon/i.test(this.errorMessage() ?? ''));
  /** Beyond that the code isn't valid, which is said already. */
  protected readonly reason = computed(() => (/\bvalid\b/i.test(this.couponError() ?? '') ? '' : this.couponError()));
  protected readonly creditName = inject(SellerConfig).storeCreditNickname;
  protected readonly promotions = onStoreSite(NOTIFICATIONS_PAGE);
  protected readonly redeemed = signal<string | undefined>(undefined);

  protected async redeemGiftCard(code: string): Promise<void> {
    // A code that arrives while another is being redeemed is dropped, so that no two requests run
    // side by side.
    if (this.actions().isRedeeming()) return;
    try {
      // Set after success alone: a refusal jumps to the catch and leaves the signal as it was, so
      // another code can be tried.
      this.redeemed.set(await this.actions().redeemGiftCard(code));
    } catch (failure) {
      this.toasts.error(errorText(failure));
    }
  }
}
