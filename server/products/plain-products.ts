import { html, rawHtml, type Html } from '../pages/html';
import { cardTexts } from './card-texts';
import type { ProductRecord } from './shelf';

/** As many as a phone shows at once. A browser asks for a lazy picture only once it has laid out the page. */
const SEEN_AT_ONCE = 4;

/**
 * Stands in for a product's card until the live one is there, with the same words in the same places. It is a link, so
 * it also works on its own.
 */
export const plainCard = (product: ProductRecord, place = SEEN_AT_ONCE): Html => {
  const { name, address, picture, price, originalPrice, options, brand } = cardTexts(product);
  return html`<a class="plain-card" href="${address}">
    <span class="plain-card-picture">
      ${picture && html`<img src="${picture}" alt="" width="150" height="200" ${place < SEEN_AT_ONCE ? '' : rawHtml('loading="lazy"')} />`}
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
