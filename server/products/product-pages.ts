import { firstOption, soldBy } from '../search/product-search';
import { findProduct, type ProductOption, type ProductRecord, type Size } from './shelf';
import { forVisitor } from './visitor-products';
import { liveElement } from '../pages/elements';
import { html, type Html } from '../pages/html';
import type { Page, PageRoute, Visit } from '../pages/page';
import { money } from '../checkout/order-total';

const plainText = (description: string): string =>
  description.replace(/<script[\s\S]*?<\/script>/g, '').replace(/<[^>]*>/g, '');

const sizeText = (option: ProductOption): string => {
  if (typeof option['option_str'] === 'string') return option['option_str'];
  const { pack, quantity, measure, unit } = (option.option_params['size'] ?? {}) as Partial<Size>;
  return [option.option_params['vintage'], pack, quantity, measure, unit].filter(Boolean).join(' ');
};

const buyForm = (product: ProductRecord): Html => {
  const options = (product.merchants[0]?.product_options ?? []).filter((option) => option.price > 0);
  const inStock = options.filter((option) => option.quantity > 0);
  if (inStock.length === 0) {
    return html`<p>
      ${options.length > 0 ? 'Not in stock right now. Ask us when it comes back.' : 'Ask in the store.'}
    </p>`;
  }
  return html`<form class="plain-form" method="post" action="/cart">
    <input type="hidden" name="product_id" value="${product.id}" />
    <label>
      Size
      <select name="option_id">
        ${inStock.map(
          (option) =>
            html`<option value="${option.option_id}">
              ${[sizeText(option), money(option.price)].filter(Boolean).join(', ')}
            </option>`,
        )}
      </select>
    </label>
    <button class="store-button">Add to cart</button>
  </form>`;
};

const propertyTable = (properties: ProductRecord['additional_properties']): Html =>
  html`<dl class="plain-properties">
    ${Object.entries(properties).map(
      ([name, value]) =>
        html`<div>
          <dt>${name.replaceAll('_', ' ')}</dt>
          <dd>${value}</dd>
        </div>`,
    )}
  </dl>`;

/** A product's page out of the single live elements, each with something plain to start from. */
const plainProduct = (product: ProductRecord): Html => {
  const option = firstOption(product);
  const { brands: _, ...properties } = product.additional_properties;
  return html`<article class="plain-product">
      <div class="plain-product-picture">
        ${liveElement(
          'product.image',
          { product, size: 'large' },
          html`<img src="/pictures/large/${product.id}.svg" alt="${product.name}" width="600" height="800" />`,
        )}
      </div>
      <div>
        <h1 class="store-heading">${product.name}</h1>
        ${liveElement('product.rating', { product, style: 'horizontal' })}
        ${liveElement('product-badges', { productOption: option })}
        <p>${plainText(product.description)}</p>
        ${buyForm(product)}
      </div>
    </article>
    ${liveElement(
      'product.details',
      { additionalProperties: properties, richProperties: option?.['rich_properties'] },
      propertyTable(properties),
    )}
    ${liveElement('external-reviews-main', { product })} ${liveElement('customer-reviews-main', { product })}`;
};

/** The page of one product, by its path or by the key `product-id` of the address. */
export const productPage = (visit: Visit): Page => {
  const known = findProduct(visit.params['productId'] ?? visit.query.get('product-id') ?? '');
  const sold = known && (soldBy(known, [visit.storeId]) ?? soldBy(known, visit.session.site.storeIds));
  if (!sold) {
    return {
      title: 'Not found',
      status: 404,
      main: liveElement(
        'product-not-found',
        {},
        html`<h1 class="store-heading">We don’t sell this bottle any more</h1>
          <p><a class="store-button" href="/shop">See what is on the shelf</a></p>`,
      ),
    };
  }
  const product = forVisitor({ session: visit.session, data: {} }, sold);
  return {
    title: sold.name,
    description: plainText(sold.description),
    main: liveElement('product.page', { product, optionId: visit.query.get('option-id') }, plainProduct(product)),
  };
};

export const productPages: readonly PageRoute[] = [
  {
    paths: ['/shop/product/:slug/:productId', '/product/:slug/:productId'],
    samples: ['/product/orrowby-estate-pinot-noir/6101'],
    page: productPage,
  },
];
