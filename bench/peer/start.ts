/*
 * Takes over the product element's tag and fills it with a peer card, whose product it fetches by
 * the ids in its attributes. Connecting clears the old content and starts the request; the answer
 * sets the product, which renders the card.
 */
import { html, nothing } from 'lit';
import type { ProductRecord } from '../../server/products/shelf';
import { PlainElement } from './card';

/** Shows a product by its id in place of what the page shows for it. */
class PeerProduct extends PlainElement {
  static override properties = {
    productId: { attribute: 'product-id' },
    merchantId: { attribute: 'merchant-id' },
    product: {},
  };
  declare productId: string;
  declare merchantId: string;
  declare product: ProductRecord | undefined;

  override connectedCallback(): void {
    super.connectedCallback();
    void this.load();
  }

  protected override createRenderRoot(): HTMLElement {
    // Lit keeps what already stands in a render root, so the old content has to go first.
    this.replaceChildren();
    return this;
  }

  protected override render(): unknown {
    return this.product ? html`<peer-card .product=${this.product}></peer-card>` : nothing;
  }

  private async load(): Promise<void> {
    const query = new URLSearchParams({
      api_key: 'bench',
      new_style: 'true',
      'ids[]': this.productId,
      'merchant_ids[]': this.merchantId,
    });
    const answer = await fetch(`/api/v1/products/search.json?${query}`);
    const { data } = (await answer.json()) as { data: { products: ProductRecord[] } };
    // An empty answer gives undefined, and the element stays blank.
    this.product = data.products[0];
  }
}

customElements.define('qz-elements.product', PeerProduct);
