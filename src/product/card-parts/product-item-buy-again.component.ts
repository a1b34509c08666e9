/*
 * Shows the words "Buy again" for a product that is on offer and does not come from storage. The
 * product input becomes a model, and one computed flag decides whether the template draws the
 * label.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { type ProductInput, isOffered, productModel } from '../product-model';

/** Reminds the customer that he has bought this before. Its host knows that he has. */
@Component({
  selector: 'qz-product-item-buy-again',
  template: `@if (isShown()) {
    <span class="qz-primary-alt-color qz-primary-alt-border-color">Buy again</span>
  }`,
  styles: `
    :host {
      display: block;
    }
    span {
      display: inline-block;
      padding: calc(0.1 * var(--qz-rem)) calc(0.5 * var(--qz-rem));
      border: 1px solid;
      border-radius: var(--qz-radius-1);
      background: color-mix(in srgb, var(--qz-main-alt) 10%, var(--qz-surface));
      font-size: var(--qz-text-0);
      font-weight: var(--qz-weight-strong);
      line-height: 1.35;
      white-space: nowrap;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductItemBuyAgainComponent {
  readonly product = input<ProductInput>();

  private readonly model = productModel(this.product);

  /**
   * The order matters: isOffered has to rule out a missing product first, because the second half
   * reads the model without a check.
   */
  protected readonly isShown = computed(() => isOffered(this.model()) && !this.model()!.fromStorage);
}
