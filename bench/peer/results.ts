/*
 * Draws the results page around the peer's cards and keeps the cart for them. A card's cart event
 * bubbles to the grid, the count changes here, and the next render hands each card its quantity.
 * Cards are keyed by product id, so ids must be unique.
 */
import { html, type TemplateResult } from 'lit';
import { repeat } from 'lit/directives/repeat.js';
import type { ProductRecord } from '../../server/products/shelf';
import { PlainElement } from './card';

/** The same page of results: it knows the cart and tells each card its quantity. */
export class PeerResults extends PlainElement {
  static override properties = { searchResults: {}, cart: { state: true } };
  declare searchResults: { readonly products: readonly ProductRecord[] };
  declare cart: ReadonlyMap<string, number>;

  constructor() {
    super();
    this.cart = new Map();
  }

  protected override render(): TemplateResult {
    return html`<h1><a href="/shop?show-search=true">Shop</a></h1>
      <div class="bench-grid" @cart=${this.changeCart}>
        ${repeat(
          this.searchResults.products,
          ({ id }) => id,
          (product) =>
            html`<div data-hook="search-item" class="qz-product">
              <peer-card .product=${product} .quantity=${this.cart.get(product.id)}></peer-card>
            </div>`,
        )}
      </div>`;
  }

  private changeCart({ detail: { id, step } }: CustomEvent<{ id: string; step: number }>): void {
    // Lit compares by identity, so a changed old Map would cause no update. A first press makes 0
    // + 1 = 1; taking it out leaves an entry of 0.
    this.cart = new Map(this.cart).set(id, (this.cart.get(id) ?? 0) + step);
  }
}

customElements.define('peer-results', PeerResults);
