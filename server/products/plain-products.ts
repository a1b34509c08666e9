import { html, type Html } from '../pages/html';
import { cardTexts } from './card-texts';
import type { ProductRecord } from './shelf';

/**
 * Stands in for a product's card until the live one is there, with the same words in the same places. It is a link, so
 * it also works on its own.
 */
export const plainCard = (product: ProductRecord): Html => {
  const { name, address, picture, price, originalPrice, options, brand } = cardTexts(product);
  return html`<a class="plain-card" href="${address}">
    <span class="plain-card-picture">
      ${picture && html`<img src="${picture}" alt="" width="150" height="200" loading="lazy" />`}
    </span>
    ${price ? html`<span class="plain-card-price">${price} ${originalPrice ? html`<s>${originalPrice}</s>` : ''}</span>` : ''}
    <span class="plain-card-options">${options} ${brand && html`<span>${brand}</span>`}</span>
    <span class="plain-card-name">${name}</span>
  </a>`;
};

export const plainShelf = (products: readonly ProductRecord[]): Html =>
  html`<ul class="plain-shelf">
    ${products.map((product) => html`<li>${plainCard(product)}</li>`)}
  </ul>`;
