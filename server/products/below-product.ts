/*
 * Puts together the block of content that stands below a product. One search of the store's shelf
 * feeds both the related products and the neighbouring categories. The result is a tree of
 * containers, in which the store's own word and the reviews appear only when the call asks for the
 * merchant's section.
 */
import type * as Answers from '../../src/core/rest/answers';
import { titleCase } from '../../src/product/options/size-text';
import { ASSETS } from '../assets';
import { container } from '../content/container';
import { liveElement } from '../pages/elements';
import { html, phoneLink } from '../pages/html';
import type { ApiCall } from '../rest/api';
import { flagOf } from '../rest/request-data';
import { searchProducts } from '../search/product-search';
import type { StoreRecord } from '../stores/stores';
import type { ProductRecord } from './shelf';
import { forVisitor, listReader } from './visitor-products';

/** Text of the content tools stands 10 pixels in; here it lines up with the shelves. */
const text = (markup: string): Answers.NodeRecord => ({
  type: 'text',
  params: { text: `<div class="flush-text">${markup}</div>` },
});

/** The neighbouring shelves, each with its first bottle. */
const categories = (shelf: readonly ProductRecord[]): Answers.NodeRecord[] => {
  // A map keeps the order of insertion, so the categories appear in the order in which the shelf
  // first brings them.
  const firsts = new Map<string, ProductRecord>();
  for (const product of shelf) {
    // Only the first category of a product counts; products without one share the empty key.
    const [category = ''] = product.basic_category;
    if (!firsts.has(category)) firsts.set(category, product);
  }
  return Array.from(firsts, ([category, { id }]) => ({
    type: 'text',
    params: {
      title: titleCase(category),
      text: html`<span class="neighbor">
        <img src="${ASSETS}/pictures/small/${id}.svg" alt="" width="60" height="80" />${titleCase(category)}
      </span>`.text,
      width: '150px',
    },
    actions: [{ type: 'openURL', params: { url: `/shop?${new URLSearchParams({ 'basic-category': category })}` } }],
  }));
};

/** What a store shows below a product: others from its shelf, the shelves beside it, a word of its own, the reviews. */
export const belowProduct = (call: ApiCall, store: StoreRecord, product: ProductRecord): Answers.ContainerRecord => {
  // The search is limited to this store and to the views of the product. The product itself is
  // left out of the related row but not of the shelf given to categories, so it may be the bottle
  // pictured for its own category.
  const shelf = searchProducts({ merchant_id: store.id, views: product.views }, listReader(call));
  const related = shelf
    .filter((other) => other.id !== product.id)
    .slice(0, 10)
    .map((other) => ({ type: 'product', params: { product: forVisitor(call, other), right_space: 12 }, actions: [] }));
  // Without a phone number the sentence ends at the counter instead of in a link.
  const word = html`<p>
    <b>Not sure?</b> Every bottle here was tasted by someone you can
    ${store.phone_number ? html`call: ${phoneLink(store.phone_number)}` : 'ask at the counter'}.
  </p>`;
  const { id, merchants } = product;
  // The reviews element gets just the id of the product and of its first merchant, not the whole
  // record.
  const reviewed = { id, merchants: merchants.slice(0, 1).map(({ merchant_id }) => ({ merchant_id })) };
  const reviews = liveElement('customer-reviews-main', { product: reviewed });
  // Decides on both the word above and the reviews below; the two rows of products are there
  // either way.
  const isWhole = flagOf(call.data['render_merchant_defined_section']);
  return container(`product-${id}`, 'vertical_list', '', isWhole ? [text(word.text)] : [], [
    container('related', 'horizontal_list', 'You may also like', related),
    container('shelves', 'horizontal_list', 'On the shelves beside it', categories(shelf)),
    ...(isWhole ? [container('reviews', 'vertical_list', '', [text(reviews.text)])] : []),
  ]);
};
