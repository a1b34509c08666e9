/*
 * Renders a product page as plain markup that works without scripts: options are links, and buying
 * is an ordinary form. The page function takes a product and the chosen option, picks names and
 * pictures, and leaves the option line, the tabs, the price and the form to helpers. Stock, price
 * and default extra are read from the option anew in each helper, so they have to apply the same
 * rules. The class names match the style sheets of the live page.
 */
import { caseSize } from '../../src/core/cart/contents/case-size';
import { isEGiftCard } from '../../src/core/models/gift-card';
import { optionText, packText, quantityText, titleCase, unitOf } from '../../src/product/options/size-text';
import { OPTIONS_PLACE } from '../../src/shared/store-pages';
import { money } from '../checkout/order-total';
import { html, type Html } from '../pages/html';
import type { ProductOption, ProductRecord } from './shelf';

/** Style sheets of the live page: the plain one has the same places, so that nothing moves when it comes alive. */
export const LIVE_PAGE_STYLES = [
  'page/product-page-breadcrumbs',
  'pictures/product-image-slider',
  'page/product-page',
  'options/product-options-container',
  'options/product-option-label',
  'options/product-options-selector',
  'price/product-price-discount',
  'cart-actions/product-cart-actions',
  'contents/product-description',
  'offers-wrapper/product-offers-wrapper',
].map((path) => `src/product-page/${path}.component.css`);

/**
 * Addresses by the name of the size; this page reads thumbnail, medium, large and original.
 */
type Picture = Readonly<Record<string, string>>;
interface Pictures {
  readonly primary?: Picture;
  readonly more_images?: readonly Picture[];
}
/**
 * What an option may say in place of its product: a name, a subtitle and pictures of its own.
 */
interface DisplayData {
  readonly name?: string;
  readonly subtitle?: string;
  readonly images?: Pictures;
}

/**
 * Scripts go first and with their content, since the second pattern removes only tags and would
 * leave the code standing as text.
 */
export const plainText = (description: string): string =>
  description.replace(/<script[\s\S]*?<\/script>/g, '').replace(/<[^>]*>/g, '');

/**
 * Nothing left is not enough: a purchase limit of 0 marks an option as allocated. With quantity 0,
 * a limit of 12 means sold out and a limit of 0 does not.
 */
const isSoldOut = ({ quantity, max_purchase_quantity: most }: ProductOption): boolean => quantity <= 0 && most !== 0;

const availability = (option: ProductOption): string => {
  // Comes before the stock, so a special order is named as such even when some are there.
  if (option.preorder_details) return 'Special Order';
  if (option.quantity > 0) return 'Available';
  return isSoldOut(option) ? 'Out of Stock' : 'Allocated';
};

/**
 * The second parameter is the index that map hands over; it puts a comma before each brand but the
 * first.
 */
const brandLink = (brand: string, place: number): Html =>
  html`${place > 0 && ', '}<a href="/shop/?${new URLSearchParams({ brand })}">${brand}</a>`;

const describe = (option: ProductOption, hasOthers: boolean): Html => {
  const { size, vintage } = option.option_params;
  // Several brands stand in one text with commas between. Splitting an empty text gives one empty
  // entry, which the filter removes.
  const brands = String(option.additional_properties['brands'] ?? '')
    .split(', ')
    .filter(Boolean);
  // Pack and quantity form one part, trimmed in case there is no pack. Without a size only vintage
  // and availability remain, and empty parts are dropped below.
  const texts = size
    ? [`${packText(size)} ${quantityText(size)}`.trim(), vintage, titleCase(unitOf(size) ?? ''), availability(option)]
    : [vintage, availability(option)];
  return html`<div class="qz-line">
    <div class="qz-product-option-label">
      ${brands.length > 0 && html`<span class="qz-part">${brands.map(brandLink)}</span>`}
      ${texts.filter(Boolean).map((text) => html`<span class="qz-part">${text}</span> `)}
    </div>
    ${hasOthers && html`<span class="qz-toggle" aria-hidden="true">Hide more options</span>`}
  </div>`;
};

/** Without scripts each option is a link to the same page. */
const choose = (product: ProductRecord, options: readonly ProductOption[], chosen: ProductOption): Html => {
  // Sold out options move to the end, and both halves keep their order. Allocated ones stay in
  // front, since they don't count as sold out. The chosen option is recognised by identity, so it
  // has to be an object from this very list and not a copy.
  const inOrder = [...options.filter((option) => !isSoldOut(option)), ...options.filter(isSoldOut)];
  return html`<div class="qz-product-options-selector">
    ${inOrder.map((option) => {
      const address = `/shop${product.product_url_path}?option-id=${option.option_id}`;
      const isChosen = option === chosen;
      return html`<div class="qz-tab">
        <a
          href="${address}"
          id="${isChosen && OPTIONS_PLACE.slice(1)}"
          class="${isChosen && 'qz-border-primary-alt'} ${isSoldOut(option) && 'out-of-stock'}"
          aria-current="${isChosen}"
        >
          <span class="first">${optionText(option)}</span>
          <span class="qz-second">
            ${availability(option)} ${option.original_price ? html`<s>$${option.original_price}</s>` : ''}
            <span class="qz-price">$${option.price}</span>
          </span>
        </a>
      </div>`;
    })}
  </div>`;
};

/** What is done to it, and paid, until the shopper says otherwise. */
const extraAtFirst = ({ product_modifiers }: ProductOption) => product_modifiers.find(({ is_default }) => is_default);

/**
 * The fee of the default extra goes on both prices, so the amount saved stays the same while the
 * percentage shrinks. A price of 30, before 40, with a fee of 10 shows 40 instead of 50: 10 saved,
 * 20%.
 */
const priceLine = (option: ProductOption): Html => {
  const { original_price: original, option_params } = option;
  const extra = extraAtFirst(option);
  const fee = extra?.fee ?? 0;
  const price = (option.price ?? 0) + fee;
  // Null has to stay null here, since adding the fee to it would make up an earlier price.
  const before = original === null ? null : original + fee;
  const isReduced = before !== null && before > price;
  const percent = isReduced ? Math.round(100 * (1 - price / before)) : 0;
  return html`<div class="qz-product-price-discount">
    <div class="qz-size">${option_params.size ? quantityText(option_params.size) : ''}</div>
    <div class="qz-amounts">
      ${isReduced && html`<s class="qz-before">${money(before)}</s>`}
      <span class="qz-now">${money(price)}</span>
      ${extra && html`<small>with ${extra.title}</small>`}
      ${isReduced && html`<span class="qz-saving">Save ${money(before - price)} (${percent}%)</span>`}
    </div>
  </div>`;
};

/**
 * Stock is checked before the kind of product, so a gift card that has run out gets the disabled
 * button and not the link.
 */
const buyForm = (product: ProductRecord, option: ProductOption): Html => {
  // Looks at the quantity alone and not at isSoldOut, so an allocated option can't be bought here
  // either.
  if (option.quantity <= 0) {
    return html`<div class="cart-actions-container">
      <button disabled class="qz-button-solid">Out Of Stock</button>
    </div>`;
  }
  if (isEGiftCard(product)) {
    return html`<div class="cart-actions-container">
      <a class="qz-button-solid" href="/buy-gift-cards">Choose Your Gift Card</a>
    </div>`;
  }
  const pieces = caseSize(option);
  const extra = extraAtFirst(option);
  // A case is offered for wine and spirits only, and only if the stock covers a full one: with 11
  // bottles left and 12 to a case the button is missing.
  const hasCases = product.views.some((view) => ['wine', 'spirits'].includes(view)) && option.quantity >= pieces;
  // The hidden modifier is the same extra whose fee priceLine has added, so the form sends what
  // the price was made of. A browser sends the value of a button only if that button was pressed,
  // which is how an order by the case differs from one by quantity.
  return html`<form class="cart-actions-container" method="post" action="/cart">
    <input type="hidden" name="product_id" value="${product.id}" />
    <input type="hidden" name="option_id" value="${option.option_id}" />
    ${extra && html`<input type="hidden" name="modifier_id" value="${extra.id}" />`}
    <input
      class="plain-quantity"
      type="number"
      name="quantity"
      aria-label="Quantity"
      min="1"
      max="${option.quantity}"
      value="1"
    />
    <button class="qz-button-solid">Add To Cart</button>
    ${hasCases && html`<button class="qz-button-outline" name="case" value="${pieces}">Add a Case <small>${pieces} units</small></button>`}
  </form>`;
};

/**
 * Each thumbnail links to the original picture, so it can be enlarged without scripts. The first
 * one is marked because it is the picture shown large.
 */
const pictureStrip = (pictures: readonly Picture[]): Html =>
  html`<div class="qz-product-image-slider">
    <div class="qz-strip">
      ${pictures.map(
        (picture, place) =>
          html`<a href="${picture['original']}" class="${place === 0 && 'selected'}">
            <img src="${picture['thumbnail']}" alt="Picture ${place + 1}" />
          </a>`,
      )}
    </div>
  </div>`;

const imageWarning = ({ additional_properties: { type } }: ProductRecord): string =>
  `* Actual product ${type === 'wine' ? 'and/or vintage ' : ''}may differ from image.`;

/**
 * Brands are taken out because the option line already shows them as links. Everything else is
 * listed as it comes, with underscores in the names turned into spaces.
 */
const propertyTable = ({ brands: _, ...properties }: ProductRecord['additional_properties']): Html =>
  html`<dl class="plain-properties">
    ${Object.entries(properties).map(
      ([name, value]) =>
        html`<div>
          <dt>${name.replaceAll('_', ' ')}</dt>
          <dd>${value}</dd>
        </div>`,
    )}
  </dl>`;

/** One product with everything that one needs to buy it, before any script runs and also without. */
export const plainProductPage = (product: ProductRecord, option: ProductOption): Html => {
  // The product must have a merchant, and the option passed in should be from this first one, as
  // the tabs compare against its list.
  const options = product.merchants[0]!.product_options;
  const display = option.option_display_data as DisplayData | undefined;
  // Pictures come from one source as a whole: those of the option if it has images, otherwise
  // those of the product. The two are never mixed, even if the option has no further pictures.
  const { primary, more_images: others = [] } = display?.images ?? (product.images as Pictures | undefined) ?? {};
  // The live page begins with the same size.
  const picture = primary?.['medium'] ?? primary?.['large'];
  // The tabs appear only when there is a choice. Without a price above zero the whole purchase
  // section is left out, with the form in it, and the strip needs at least one picture besides the
  // primary.
  return html`<article class="qz-product-page">
    <qz-product-page-breadcrumbs>
      <nav aria-label="Breadcrumbs">
        <a href="/shop?show-search=true">Shop</a> <span>&gt;</span>
        <a class="qz-all" href="/shop?show-search=true">Explore All</a>
      </nav>
    </qz-product-page-breadcrumbs>
    <h1 class="qz-name">${display?.name ?? product.name}</h1>
    ${display?.subtitle && html`<p class="qz-subtitle">${display.subtitle}</p>`}
    <div class="product-options-root-container">
      ${describe(option, options.length > 1)} ${options.length > 1 && choose(product, options, option)}
    </div>
    <div class="qz-sides">
      <div class="qz-image-side">
        <div class="qz-product-page-picture">${picture && html`<img src="${picture}" alt="${product.name}" />`}</div>
        ${others.length > 0 && pictureStrip([primary!, ...others])}
        <p class="qz-image-warning">${imageWarning(product)}</p>
      </div>
      <div class="qz-right-side">
        ${(option.price ?? 0) > 0 && html`<section class="qz-product-page-purchase">${priceLine(option)} ${buyForm(product, option)}</section>`}
        <div class="qz-product-page-row">
          <h2>Description:</h2>
          <div class="qz-product-description"><div class="qz-text">${plainText(product.description)}</div></div>
        </div>
        ${propertyTable(product.additional_properties)}
      </div>
    </div>
  </article>`;
};
