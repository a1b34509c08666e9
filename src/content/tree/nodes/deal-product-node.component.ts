/*
 * Shows a discounted product as a card that opens the product on a click anywhere or on Enter. The
 * node's params supply the raw product, productModel turns it into the model that the template
 * draws, and without one nothing appears. The former price is left out when the money pipe gives
 * no text for it. The card holds a real link and the cart controls, whose events bubble up to it,
 * so open first sorts out which events are meant for the card itself.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import type { Product } from '../../../core/models/product';
import type { NodeRecord } from '../../../core/rest/answers';
import { ElementActionsService } from '../../../kit/actions/element-actions.service';
import { NamedByDirective } from '../../../kit/display/named-by.directive';
import { MoneyPipe } from '../../../kit/display/money.pipe';
import { opensElsewhere } from '../../../kit/display/stop-event.directive';
import { recordFrom } from '../../../kit/state/record-input';
import {
  ProductImageComponent,
  ProductItemCartComponent,
  ProductOptionsPipe,
  productModel,
} from '../../../product/index';
import type { Styles } from '../node-style';

/** A product that is cheaper just now. */
@Component({
  selector: 'qz-deal-product-node',
  imports: [MoneyPipe, NamedByDirective, ProductImageComponent, ProductItemCartComponent, ProductOptionsPipe],
  template: `@if (product(); as product) {
    <div
      #card
      class="qz-card"
      role="group"
      tabindex="0"
      [attr.aria-label]="product.name"
      [qzNamedBy]="[card, options, prices]"
      (click)="open($event, product)"
      (keydown.enter)="open($event, product)"
    >
      <a class="qz-name" tabindex="-1" [attr.href]="product.url">{{ product.name }}</a>
      <span #options class="qz-options">{{ product | productOptions: true }}</span>
      <qz-product-image [product]="product" />
      <div class="qz-foot">
        <span #prices class="qz-prices">
          @let before = product.formerPrice | money;
          @let now = product.priceWithModifiers | money;
          @if (before) {
            <s [attr.aria-label]="'Original price ' + before">{{ before }}</s>
          }
          <b [attr.aria-label]="'Discounted price ' + now">{{ now }}</b>
        </span>
        <qz-product-item-cart [product]="product" />
      </div>
    </div>
  }`,
  styles: `
    :host {
      display: block;
    }
    .qz-card {
      display: flex;
      flex-direction: column;
      gap: var(--qz-space-1);
      box-sizing: border-box;
      height: 250px;
      padding: var(--qz-space-3);
      border: 1px solid var(--qz-line-color);
      border-radius: var(--qz-radius-2);
      background: var(--qz-surface);
      color: var(--qz-ink);
      font: var(--qz-weight) var(--qz-text-2) / var(--qz-line-tight) var(--qz-font);
      cursor: pointer;
    }
    .qz-card:hover {
      box-shadow: var(--qz-shadow-2);
    }
    .qz-name {
      display: -webkit-box;
      overflow: hidden;
      color: inherit;
      font-weight: 700;
      text-decoration: none;
      -webkit-box-orient: vertical;
      -webkit-line-clamp: 2;
    }
    .qz-options {
      color: var(--qz-ink-soft);
      font-size: var(--qz-text-0);
    }
    qz-product-image {
      position: relative;
      display: block;
      flex: 1;
      min-height: 0;
    }
    .qz-foot {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      justify-content: space-between;
      gap: var(--qz-space-1) var(--qz-space-2);
    }
    qz-product-item-cart {
      flex: 1 0 144px;
    }
    .qz-prices {
      display: flex;
      flex-wrap: wrap;
      align-items: baseline;
      gap: 0 var(--qz-space-2);
    }
    .qz-prices b {
      font-size: var(--qz-text-4);
    }
    .qz-prices s {
      color: var(--qz-ink-soft);
      font-size: var(--qz-text-1);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DealProductNodeComponent {
  static readonly needs = ['node'] as const;

  /** The item with its product, or its JSON text. */
  readonly node = input<NodeRecord | string | null>();
  /** Its place in its container. */
  readonly nodeIndex = input<number>();
  /** Has no effect: the card has a look of its own. */
  readonly nodeInnerStyle = input<Styles>();

  private readonly actions = inject(ElementActionsService);
  private readonly record = recordFrom(this.node);
  /**
   * A function is handed over instead of a value because inputs are not set yet when fields are
   * initialised. The params are read without a guard, so a record must have them; NodeComponent
   * fills in an empty object where they are absent.
   */
  protected readonly product = productModel(() => this.record()?.params.product);

  /**
   * Handles both the click and the Enter key of the card. Events that belong elsewhere return
   * early with the browser's default untouched; the rest end in openProduct.
   */
  protected open(event: Event, product: Product): void {
    // This is the element that carries the listener, not the one that was hit. With focus on a
    // cart button, Enter arrives with that button as target and the card as currentTarget, so the
    // next check drops it; a click on the product image passes.
    const card = event.currentTarget as Element;
    // Enter on a control inside belongs to that control.
    if (event.type !== 'click' && event.target !== card) return;
    // Has to come before preventDefault, or the browser could no longer do what the event asks
    // for, such as following the link in its own way.
    if (opensElsewhere(event, card)) return;
    // The product name is a link with an address. Without this a plain click on it would load that
    // page as well as open the product here.
    event.preventDefault();
    this.actions.openProduct(product);
  }
}
