/*
 * Builds the page of one product, or the page of offers where the site is a marketplace or the
 * visitor's store does not sell it. productPage looks the product up, first as that store sells it
 * and then as any store of the site does, and answers 404 if neither works. After that it fits the
 * product to the visitor and chooses an option. The live elements get the product as data, and the
 * main one also gets a plain version of itself.
 */
import { chooseOption } from '../../src/core/models/option-choice';
import { sameOptionParams } from '../../src/core/models/same-option';
import { businessUserOf } from '../accounts/who';
import { soldBy } from '../search/product-search';
import { plainProductPage, plainText } from './plain-product-page';
import { offersPage } from './offers-page';
import { type ProductOption, type ProductRecord, findProduct } from './shelf';
import { STORE_REVIEWS } from './store-reviews';
import { forVisitor } from './visitor-products';
import { liveElement } from '../pages/elements';
import { html, rawHtml } from '../pages/html';
import type { Page, PageRoute, Visit } from '../pages/page';

/** What a page does for its product: a reload shows the chosen option again, and another store its own prices. */
const hosting = rawHtml(`<script>
  {
    const page = document.currentScript.previousElementSibling;
    const addressWith = (key, value) => {
      const address = new URL(location.href);
      address.searchParams.set(key, value);
      return address;
    };
    page.addEventListener('currentOptionChanged', ({ detail }) => {
      if (detail.option) history.replaceState(history.state, '', addressWith('option-id', detail.option.option_id));
    });
    page.addEventListener('switchStore', ({ detail }) => location.assign(addressWith('store', detail.merchant.id)));
  }
</script>`);

/** The size that the address names, as this store sells it: another one may have named it, by a number of its own. */
const namedOption = (
  visit: Visit,
  known: ProductRecord,
  offered: readonly ProductOption[],
): ProductOption | undefined => {
  const id = visit.query.get('option-id');
  // Searches all stores of the site, since the id may come from an address made for another store.
  const everywhere = soldBy(known, visit.session.site.storeIds)?.merchants.flatMap((store) => store.product_options);
  const named = everywhere?.find(({ option_id }) => option_id === id);
  if (!named) return undefined;
  const isSame = ({ option_params }: ProductOption) => sameOptionParams(named.option_params, option_params, false);
  // The same id wins; failing that, an option with matching parameters. So a size chosen at one
  // store stays chosen after a switch to another that numbers it differently.
  return offered.find(({ option_id }) => option_id === id) ?? offered.find(isSame);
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
  // The fallback above may have found the product at other stores only, so this has to be checked
  // again.
  const isSoldHere = sold.merchants.some(({ merchant_id }) => merchant_id === visit.storeId);
  if (visit.session.site.isMarketplace || !isSoldHere) return offersPage(visit, sold);
  // No request data comes with a page, so forVisitor and businessUserOf get an empty object for
  // it.
  const visitor = { session: visit.session, data: {} };
  const product = forVisitor(visitor, sold);
  // What a business pays is between it and the store.
  const hasOwnPrices = visit.session.site.behavior.display_only_price_rules === true;
  // The product is sold here by now, so there is a first merchant.
  const named = namedOption(visit, known, product.merchants[0]!.product_options);
  const option = named ?? (chooseOption(product) as ProductOption);
  // The script in hosting finds its element through previousElementSibling, so it has to follow
  // the product element directly. That element gets an optionId only if the address named one; the
  // plain version always gets an option, with price 0 where businesses have prices of their own.
  return {
    title: sold.name,
    description: plainText(sold.description),
    main: html`
      ${hasOwnPrices && !businessUserOf(visitor) && html`<p class="store-prose"><a href="/login">Sign in with your business account</a> to see your prices and order.</p>`}
      ${liveElement('product.page', { product, optionId: named?.option_id }, plainProductPage(product, hasOwnPrices ? { ...option, price: 0 } : option))}
      ${hosting} ${liveElement('external-reviews-main', { product })}
      ${liveElement('store-reviews', { reviews: STORE_REVIEWS })}
    `,
  };
};

/**
 * Both paths lead to the same page. The slug is for readers of the address: productPage looks at
 * the productId alone, so an outdated slug still works.
 */
export const productPages: readonly PageRoute[] = [
  {
    paths: ['/shop/product/:slug/:productId', '/product/:slug/:productId'],
    samples: [
      '/product/orrowby-estate-pinot-noir/6101',
      '/product/lakeside-chardonnay/6521',
      '/product/made-yours/6522',
      '/product/hillside-syrah/6525',
      '/product/lakeside-chardonnay/6521?site=marketplace',
      '/product/house-red/6501',
    ],
    page: productPage,
  },
];
