import { money } from '../checkout/order-total';
import { liveElement } from '../pages/elements';
import { heading, html, type Html } from '../pages/html';
import type { PageRoute } from '../pages/page';
import { GIFT_CARDS, sellsGiftCards } from './gift-cards';

type GiftCard = (typeof GIFT_CARDS)[number];

const plainCard = (card: GiftCard): Html => {
  if (card.type === 'fixed_price') {
    return html`<h2>${money(card.price)}</h2>
      <p>A bottle for dinner, with change for the cheese.</p>
      <p><a class="store-button" href="/checkout/?gift-card-id=${card.id}">Buy a gift card</a></p>`;
  }
  return html`<h2>${money(card.min_price)} to ${money(card.max_price)}</h2>
    <p>As much as you like to give.</p>
    <form class="plain-form" action="/checkout/">
      <input type="hidden" name="gift-card-id" value="${card.id}" />
      <label
        >Amount in whole dollars
        <input
          type="number"
          name="gift-card-selected-price"
          min="${card.min_price}"
          max="${card.max_price}"
          value="${card.price}"
          required
        />
      </label>
      <button class="store-button">Buy a gift card<span class="store-hidden"> for this amount</span></button>
    </form>`;
};

export const giftCardPages: readonly PageRoute[] = [
  {
    paths: ['/gift-cards'],
    page: ({ storeId }) => ({
      title: 'Gift cards',
      main: html`${heading('Gift cards')}
      ${
        sellsGiftCards(storeId)
          ? html`<p class="store-prose">They arrive by email, and every one of our stores takes them.</p>
              ${liveElement(
                'gift-cards',
                {},
                html`<ul class="store-cards">
                  ${GIFT_CARDS.map((card) => html`<li class="store-card">${plainCard(card)}</li>`)}
                </ul>`,
              )}`
          : html`<p>This store sells no gift cards.</p>`
      }`,
    }),
  },
];
