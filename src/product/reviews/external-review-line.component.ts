/*
 * Shows one critic's review: rating, acronym, name and the text as reduced markup. The host
 * element takes its id from the acronym, "external-review-line-CR" for "CR", so that a link or a
 * script on the page can find it. A change to that prefix has to be made wherever the id is looked
 * up.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { SafeHtmlDirective } from '../../kit/html/safe-html.directive';
import type { ProductReview } from './product-review';

/** What a critic thinks of a product. The product's badges lead here by the element's id. */
@Component({
  selector: 'qz-external-review-line',
  imports: [SafeHtmlDirective],
  template: `@let shown = review();
    <div class="qz-from">
      <div class="qz-rating qz-primary-alt-color">
        <b>{{ shown.rating }}</b> <span class="qz-acronym">{{ shown.acronym }}</span>
      </div>
      <div>{{ shown.reviewerName }}</div>
    </div>
    <div class="qz-review" htmlStrength="words" [safeHtml]="shown.review"></div>`,
  styleUrl: './review-line.css',
  host: { '[id]': '"external-review-line-" + review().acronym' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ExternalReviewLineComponent {
  readonly review = input.required<ProductReview>();
}
