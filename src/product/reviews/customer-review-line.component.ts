/*
 * Shows one customer's review: the rating as a number and as stars, the shortened name, the date
 * and the text. The parent hands in a ProductReview, and the template passes its name and date
 * through the two helpers here. Nothing is kept between renderings, so what is seen follows from
 * the input alone.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { SafeHtmlDirective } from '../../kit/html/safe-html.directive';
import type { ProductReview } from './product-review';
import { ReviewStarsComponent } from './review-stars.component';

/** What one customer thinks of a product. */
@Component({
  selector: 'qz-customer-review-line',
  imports: [ReviewStarsComponent, SafeHtmlDirective],
  template: `@let shown = review();
    <div class="qz-from">
      <div class="qz-rating">
        <b class="qz-primary-alt-color" tabindex="0" [attr.aria-label]="'Received ' + shown.rating + ' star rating'">{{
          shown.rating
        }}</b>
        <qz-review-stars [rating]="shown.rating" />
      </div>
      <div tabindex="0">{{ convertReviewerName(shown.reviewerName) }}</div>
      @if (longDate(shown.date); as date) {
        <div class="qz-date" tabindex="0" [attr.aria-label]="date">{{ date }}</div>
      }
    </div>
    <div
      class="qz-review"
      tabindex="0"
      htmlStrength="words"
      [class.empty-review]="shown.isEmpty"
      [safeHtml]="shown.review"
    ></div>`,
  styleUrl: './review-line.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CustomerReviewLineComponent {
  readonly review = input.required<ProductReview>();

  /** "December 11, 2026"; nothing for a missing or unreadable date. */
  protected longDate(date: string | null | undefined): string {
    // NaN stands in for a missing date, because new Date(null) would be a valid day in 1970.
    const day = new Date(date ?? NaN);
    return isNaN(day.getTime()) ? '' : day.toLocaleDateString('en-US', { dateStyle: 'long' });
  }

  /** First name and initials. */
  convertReviewerName(name: string | null | undefined): string {
    // "Ana Lucia Ferreira" becomes "Ana L. F."; the filter drops the empty parts that double
    // spaces leave, which would otherwise show as lone dots.
    const [first = '', ...others] = (name ?? '').split(' ');
    return [first, ...others.filter(Boolean).map((part) => `${part.charAt(0)}.`)].join(' ');
  }
}
