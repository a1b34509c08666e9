import { firstOption } from '../search/product-search';
import type { ProductRecord } from './shelf';
import { html, type Html } from '../pages/html';

export const money = (amount: number): string => `$${amount.toFixed(2)}`;

/** Stands in for a product's card until the live one is there. It is a link, so it also works on its own. */
export const plainCard = (product: ProductRecord): Html => {
  const price = firstOption(product)?.price ?? 0;
  return html`<a class="plain-card" href="/shop${product.product_url_path}">
    <img src="/pictures/medium/${product.id}.svg" alt="" width="150" height="200" loading="lazy" />
    <span class="plain-card-name">${product.name}</span>
    <span class="plain-card-price">${price > 0 ? money(price) : 'Ask in the store'}</span>
  </a>`;
};

export const plainShelf = (products: readonly ProductRecord[]): Html =>
  html`<ul class="plain-shelf">
    ${products.map((product) => html`<li>${plainCard(product)}</li>`)}
  </ul>`;
