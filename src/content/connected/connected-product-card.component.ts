/*
 * Shows one product as a single link with its picture, its name and, in a marketplace, its price.
 * The input is turned into a model first, and address, price and picture are all taken from that,
 * so nothing is drawn until there is one.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { type ProductInput, ProductImageComponent, ProductPriceComponent, productModel } from '../../product/index';
import { supplierProductPage } from '../../shared/store-pages';

/** A product of a supplier: a card that leads to its page. */
@Component({
  selector: 'qz-connected-product-card',
  imports: [ProductImageComponent, ProductPriceComponent],
  template: `@if (model(); as product) {
    <a [attr.href]="address()">
      <span class="qz-picture"><qz-product-image [product]="product" /></span>
      <span class="qz-name">{{ product.name }}</span>
      @if (showsPrice()) {
        <qz-product-price [product]="product" [focusable]="false" />
      }
      <span class="qz-buy">Buy Now</span>
    </a>
  }`,
  styles: `
    :host {
      display: block;
    }
    a {
      display: flex;
      flex-direction: column;
      gap: var(--qz-space-2);
      box-sizing: border-box;
      height: 400px;
      padding: var(--qz-space-3);
      border: 1px solid var(--qz-line-color);
      border-radius: var(--qz-radius-2);
      background: var(--qz-surface);
      color: var(--qz-ink);
      font: var(--qz-weight) var(--qz-text-2) / var(--qz-line-tight) var(--qz-font);
      text-decoration: none;
      transition: box-shadow var(--qz-quick);
    }
    a:hover {
      box-shadow: var(--qz-shadow-2);
    }
    .qz-picture {
      position: relative;
      display: block;
      flex: 0 0 250px;
    }
    .qz-name {
      display: -webkit-box;
      overflow: hidden;
      -webkit-box-orient: vertical;
      -webkit-line-clamp: 2;
    }
    .qz-buy {
      display: grid;
      place-items: center;
      min-height: var(--qz-target);
      margin-top: auto;
      border: 1px solid var(--qz-alt-words, transparent);
      border-radius: var(--qz-radius-pill);
      background: var(--qz-main-alt);
      color: var(--qz-on-main-alt);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ConnectedProductCardComponent {
  static readonly needs = ['product'] as const;

  /** The product, or its JSON text. */
  readonly product = input<ProductInput>();

  private readonly config = inject(ConfigManagerService);
  /**
   * The signal itself is handed over and not its value, so that a later product can reach the
   * model. It has to stand below the input, since fields are set up in their order.
   */
  protected readonly model = productModel(this.product);

  /**
   * The template reads it only inside the block that needs a model, so the link is not built from
   * a missing id. A product with id 42 leads to /product/?product-id=42.
   */
  protected readonly address = computed(() => supplierProductPage(this.model()?.id));
  /**
   * Both must hold, and a price of 0 counts as none. The price takes no focus of its own, as the
   * whole card is a link already.
   */
  protected readonly showsPrice = computed(() => Boolean(this.model()?.price) && this.config.isMarketplace);
}
