import { ChangeDetectionStrategy, Component, ViewEncapsulation, computed, input } from '@angular/core';
import { SafeHtmlDirective } from '../../kit/html/safe-html.directive';
import { type ProductInput, productModel } from '../product-model';
import type { BadgeRecord } from '../reviews/badge-texts.pipe';

/**
 * A product's small badges, which the server draws. A discount badge takes the place of one of them.
 *
 * The styles have to reach the server's markup, so they are not bound to this component.
 */
@Component({
  selector: 'qz-product-item-badges',
  imports: [SafeHtmlDirective],
  template: `@if (badges().length) {
    <div class="qz-mini-badges {{ type() }}">
      @for (badge of badges(); track $index) {
        <div [safeHtml]="badge.mini_badge_html"></div>
      }
    </div>
  }`,
  styleUrl: './product-item-badges.component.css',
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductItemBadgesComponent {
  readonly product = input<ProductInput>();
  /** Style class: "list-item-display" lays the badges out in a row. */
  readonly type = input('');

  private readonly model = productModel(this.product);

  protected readonly badges = computed(() => {
    const product = this.model();
    const badges = product?.productBadges;
    return Array.isArray(badges) ? (badges as BadgeRecord[]).slice(0, product?.badge ? 2 : 3) : [];
  });
}
