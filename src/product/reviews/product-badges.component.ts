/*
 * Shows up to three badges of a product option as buttons and reports the one that is clicked. The
 * option may come as a record or as its JSON text; it is read into a signal, from which the list
 * of badges is computed. The badge's own markup is the button's content and passes through the
 * safeHtml directive.
 */
import { ChangeDetectionStrategy, Component, computed, input, output } from '@angular/core';
import { TooltipDirective } from '../../kit/display/tooltip.directive';
import { SafeHtmlDirective } from '../../kit/html/safe-html.directive';
import type { ProductOptionRecord } from '../../core/models/product';
import { recordFrom } from '../../kit/state/record-input';
import type { BadgeRecord } from './badge-texts.pipe';

/** The marks that professional reviewers gave an option. Each leads to the review behind it. */
@Component({
  selector: 'qz-product-badges',
  imports: [SafeHtmlDirective, TooltipDirective],
  template: `@for (badge of badges(); track $index) {
    <button
      type="button"
      class="qz-product-review-badge"
      qzTooltip="Click to see the full review"
      qzTooltipSide="right"
      [safeHtml]="badge.badge_html"
      (click)="triggerBadgeClicked(badge)"
    ></button>
  }`,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      gap: var(--qz-space-2);
    }
    button {
      min-width: var(--qz-target);
      min-height: var(--qz-target);
      padding: 0;
      border: 0;
      border-radius: var(--qz-radius-1);
      background: none;
      color: inherit;
      font: inherit;
      cursor: pointer;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductBadgesComponent {
  static readonly needs = ['product-option'] as const;

  /** The size or pack of a product whose marks are shown. */
  readonly productOption = input<ProductOptionRecord | string | null>();
  /** The customer has clicked this mark. */
  readonly badgeClicked = output<BadgeRecord>();

  private readonly option = recordFrom(this.productOption);
  /**
   * An option without badges, or with something other than an array there, gives an empty list. Of
   * four badges the first three are shown, in the server's order; slice copies, so the record
   * keeps all four.
   */
  protected readonly badges = computed(() => {
    const badges = this.option()?.product_badges;
    return Array.isArray(badges) ? (badges as BadgeRecord[]).slice(0, 3) : [];
  });

  /**
   * Hands on the very record from the option and not a copy, so a host can compare it with its
   * own.
   */
  triggerBadgeClicked(badge: BadgeRecord): void {
    this.badgeClicked.emit(badge);
  }
}
