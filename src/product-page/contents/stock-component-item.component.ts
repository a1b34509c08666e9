/*
 * Draws one product of a pack as a button that opens this product. Its single input feeds the
 * wording of the option, which in turn feeds the spoken label, so a new input renews both.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import type { Product } from '../../core/models/product';
import { ElementActionsService } from '../../kit/actions/element-actions.service';
import { ProductImageComponent, ProductOptionsPipe } from '../../product';

/** A product of a pack, with its only option the one that lies in the pack. */
export interface MatchedComponent {
  readonly product: Product;
  readonly quantity: number;
}

/** One of the bottles in a pack. */
@Component({
  selector: 'qz-stock-component-item',
  imports: [ProductImageComponent],
  template: `@let part = stockComponent();
    <button type="button" [attr.aria-label]="label()" (click)="open()">
      <span class="qz-picture"><qz-product-image size="thumbnail" [product]="part.product" /></span>
      <span class="qz-name">{{ part.product.name }}</span>
      <span class="qz-option">{{ option() }}</span>
      <span class="qz-quantity">x{{ part.quantity }}</span>
    </button>`,
  styleUrl: './stock-component-item.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StockComponentItemComponent {
  /**
   * Required inputs throw when read before they are set, so the fields below read it inside
   * `computed`.
   */
  readonly stockComponent = input.required<MatchedComponent>();

  /**
   * The class calls the pipe itself, so it is injected; `imports` would serve only the template.
   */
  private readonly wording = inject(ProductOptionsPipe);
  private readonly actions = inject(ElementActionsService);

  protected readonly option = computed(() => this.wording.transform(this.stockComponent().product));
  /**
   * Replaces the button's content for screen readers, for example "Product: Red - quantity: 6 -
   * 750 mL".
   */
  protected readonly label = computed(() => {
    const { product, quantity } = this.stockComponent();
    return `Product: ${product.name} - quantity: ${quantity} - ${this.option()}`;
  });

  protected open(): void {
    this.actions.openProduct(this.stockComponent().product);
  }
}
