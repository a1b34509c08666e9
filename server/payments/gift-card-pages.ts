/*
 * Shows the gift cards of the visitor's store, with plain links and forms inside a live element. A
 * store that takes no cards says so, one that only takes them points to the others, and one that
 * sells them lists those enabled. Every way to buy leads to the checkout with the card's id in the
 * address.
 */
import { money } from '../checkout/order-total';
import { liveElement } from '../pages/elements';
import { heading, html, type Html } from '../pages/html';
import type { PageRoute } from '../pages/page';
import { GIFT_CARDS, sellsGiftCards, takesGiftCards } from './gift-cards';

type GiftCard = (typeof GIFT_CARDS)[number];

/**
 * The form has no method, so the browser sends it with GET: 40 dollars on card 1402 opens
 * `/checkout/?gift-card-id=1402&gift-card-selected-price=40`. The browser holds the amount between
 * the card's two prices.
 */
const plainCard = (card: GiftCard): Html => {
  if (card.type === 'fixed_price') {
    return html`<h2>${money(card.price)}</h2>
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
          value="${card.min_price}"
          required
        />
      </label>
      <button class="store-button">Buy a gift card<span class="store-hidden"> for this amount</span></button>
    </form>`;
};

/**
 * A card that isn't enabled, such as 1405, puts `false` in the list, which `html` has to leave
 * out.
 */
const plainCards = (storeId: string): Html =>
  sellsGiftCards(storeId)
    ? html`<ul class="store-cards">
        ${GIFT_CARDS.map((card) => card.enabled && html`<li class="store-card">${plainCard(card)}</li>`)}
      </ul>`
    : html`<p>This store takes gift cards, and our other stores sell them.</p>`;

export const giftCardPages: readonly PageRoute[] = [
  {
    paths: ['/buy-gift-cards', '/gift-cards'],
    page: ({ storeId }) => ({
      title: 'Gift cards',
      main: html`${heading('Gift cards')}
      ${
        takesGiftCards(storeId)
          ? html`<p class="store-prose">They arrive by email, and every one of our stores takes them.</p>
              ${liveElement('gift-cards', {}, plainCards(storeId))}`
          : html`<p>This store has no gift cards.</p>`
      }`,
    }),
  },
];
