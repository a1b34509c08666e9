/*
 * Shows one discount badge with its label as text and its value as tooltip. Product and option
 * each come in as an input and are turned into signals of records, from which a single computed
 * value picks the badge. The template draws only when that value is defined. Style, label and
 * tooltip are read from the same badge record.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { TooltipDirective } from '../../kit/display/tooltip.directive';
import type { ProductOptionRecord } from '../../core/models/product';
import { recordFrom } from '../../kit/state/record-input';
import { type ProductInput, productModel } from '../product-model';
import { BadgeLabelPipe, type BadgeRecord, BadgeValuePipe } from '../reviews/badge-texts.pipe';

/** The discount badge of a product, or of one of its options. */
@Component({
  selector: 'qz-product-badge',
  imports: [BadgeLabelPipe, BadgeValuePipe, TooltipDirective],
  template: `@if (badge(); as badge) {
    <div
      class="qz-product-badge qz-discount-banner-alt-color qz-primary-alt-background"
      role="note"
      qzTooltipClass="qz-product-badge-tooltip"
      qzTooltipSide="right"
      [style]="badge['style']"
      [attr.aria-label]="badge | badgeLabel"
      [qzTooltip]="badge | badgeValue"
    >
      {{ badge | badgeLabel }}
    </div>
  }`,
  styles: `
    :host {
      display: block;
      min-width: 0;
    }
    .qz-product-badge {
      box-sizing: border-box;
      width: fit-content;
      max-width: 100%;
      padding: calc(0.15 * var(--qz-rem)) calc(0.5 * var(--qz-rem));
      overflow: hidden;
      border-radius: var(--qz-radius-1);
      font-size: var(--qz-text-0);
      font-weight: var(--qz-weight-strong);
      line-height: 1.35;
      text-overflow: ellipsis;
      white-space: nowrap;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductBadgeComponent {
  static readonly needs = ['product or option'] as const;

  /** The product whose badge is shown. */
  readonly product = input<ProductInput>();
  /** A size or pack of the product, whose own badge then takes the place of the product's. */
  readonly option = input<ProductOptionRecord | string | null>();

  private readonly model = productModel(this.product);
  /**
   * The option may also come as a string or null; the computed value below works on the record
   * made from it.
   */
  private readonly optionRecord = recordFrom(this.option);

  /**
   * An option that is given decides alone: if it has no badge, nothing is shown, even when the
   * product has one. The product's badge counts only without an option.
   */
  protected readonly badge = computed(() => {
    const option = this.optionRecord();
    const badge = (option ? option.badge : this.model()?.badge) as BadgeRecord | null | undefined;
    // An empty object is truthy and would draw an empty box, so a badge needs at least one key: {}
    // becomes undefined, { label: 'Save $4' } stays.
    return badge && Object.keys(badge).length ? badge : undefined;
  });
}
