/*
 * Renders the shop's search page and the page of a single product group on the server. For a
 * search, the address is read into steps, each with a title, a link and the query gathered so far;
 * the last query runs the product search, and one slice of what it finds goes both to the live
 * element and to the plain markup inside it. The steps also give the page its title and the
 * element its search parameters. The address alone holds filters and position, so links between
 * result pages are copies of it with another "skip".
 */
import { PRODUCT_GROUPS } from '../products/groups-and-brands';
import { productsById, searchProducts } from './product-search';
import { PRODUCTS } from '../products/shelf';
import { textOf, type RequestData } from '../rest/request-data';
import { searchSurroundings } from './catalogue-calls';
import { forVisitor, listReader } from '../products/visitor-products';
import { liveElement } from '../pages/elements';
import { html, rawHtml, type Html } from '../pages/html';
import { missingPage, type Page, type PageRoute, type Visit } from '../pages/page';
import { takeTrouble } from '../trouble/troubles';
import { plainResults, type SearchStep } from './plain-results';
import { plainShelf } from '../products/plain-products';
import { productPage } from '../products/product-pages';
import { titleCase } from '../../src/product/options/size-text';

/** Address keys that are criteria of their own, and what the product search calls them. */
const CRITERIA: Readonly<Record<string, string>> = {
  'qz-query': 'text',
  category: 'views',
  'basic-category': 'basic_category',
  brands: 'brands',
  brand: 'brands',
  'group-id': 'filtered_group_id',
  list_name: 'list_name',
  customer_favorites: 'customer_favorites',
  customer_purchased_products: 'customer_purchased_products',
  min_price: 'min_price',
  max_price: 'max_price',
};

/**
 * Criteria that the search takes as one value. searchSteps passes the first value given for these
 * and an array for the others.
 */
const SINGLE = new Set([
  'text',
  'filtered_group_id',
  'list_name',
  'min_price',
  'max_price',
  'customer_favorites',
  'customer_purchased_products',
]);

/** Keys by which products can be filtered; every other key of the address means something else, or nothing. */
const PROPERTIES = new Set(PRODUCTS.flatMap((product) => Object.keys(product.additional_properties)));

/** Values of "style" that say how results are laid out. Any other is the style of a drink, which shares the key. */
const LAYOUTS = new Set(['tiles', 'list']);

/** A query that an action wrote into the address as JSON, encoded twice. */
const writtenQuery = (query: URLSearchParams): RequestData => {
  // Reading the parameter undoes one encoding, and decodeURIComponent below undoes the second.
  const text = query.get('products-query');
  if (!text) return {};
  try {
    const value: unknown = JSON.parse(decodeURIComponent(text));
    // Valid JSON need not be a record: "null", "7" or "[1]" also parse. They count as no query,
    // because searchSteps spreads the result and counts its keys.
    return typeof value === 'object' && value !== null && !Array.isArray(value) ? (value as RequestData) : {};
  } catch {
    // Both a stray percent sign and broken JSON throw, and the page then opens as if nothing had
    // been written.
    return {};
  }
};

const nameOfList = (name: string): string => titleCase(name.replaceAll('_', ' '));

/**
 * Words for one value of a step: min_price "20" becomes "From $20", and customer_favorites becomes
 * "favorites" whatever its value. A group id that no group has is shown as it stands.
 */
const titleOf = (key: string, value: string): string => {
  if (key === 'group-id') return PRODUCT_GROUPS.find((group) => group.id === value)?.group_name ?? value;
  if (key === 'min_price') return `From $${value}`;
  if (key === 'max_price') return `Up to $${value}`;
  if (key === 'list_name') return nameOfList(value);
  if (key.startsWith('customer_')) return key.replace('customer_', '').replaceAll('_', ' ');
  return value;
};

/**
 * Older widgets on merchants' pages name the wanted search as the first screen of a widget that this page once was. A
 * browser keeps that part of the address to itself.
 */
const olderSearches = html`<script>
  ${rawHtml(`(() => {
    const route = /StoreFrontLocationHash=([^&]*)/.exec(location.hash)?.[1];
    const asked = new URLSearchParams(decodeURIComponent(route ?? '').split('?')[1]);
    if (!asked.has('query_params')) return;
    const [{ title = '' } = {}] = JSON.parse(asked.get('nav_path') ?? '[]');
    const query = encodeURIComponent(asked.get('query_params'));
    location.replace('/shop?' + new URLSearchParams({ 'products-query': query, title }));
  })()`)};
</script>`;

/** Reads the address into the steps that led here. Each step's query holds everything before it, too. */
const searchSteps = (address: URLSearchParams): SearchStep[] => {
  const steps: SearchStep[] = [];
  const written = writtenQuery(address);
  const order = address.get('order');
  // The address's own order wins over one in the written query. It makes no step, but every later
  // query inherits it.
  let query: RequestData = { ...written, ...(order ? { order } : {}) };
  const link = new URLSearchParams();
  if (Object.keys(written).length > 0) {
    // The text has been decoded once by now; writing it into the link encodes it again, so the
    // link can be read the same way.
    link.set('products-query', address.get('products-query') ?? '');
    steps.push({
      title: address.get('title') || nameOfList(textOf(written['list_name'])) || 'Selection',
      url: `/shop?${link}`,
      query,
    });
  }
  // The set visits a repeated key once, at its first place: "brands=a&category=x&brands=b" gives a
  // step for brands with both values, then one for the category.
  for (const key of new Set(address.keys())) {
    // The own-property check keeps a key such as "constructor" from finding something that every
    // object inherits.
    const criterion = Object.hasOwn(CRITERIA, key) ? CRITERIA[key] : undefined;
    const given = key === 'category' ? address.getAll(key).flatMap((text) => text.split(',')) : address.getAll(key);
    // "style=list" leaves no value here and so makes no step, while "style=list&style=Stout" still
    // filters by Stout.
    const values = given.filter((value) => value !== '' && !(key === 'style' && LAYOUTS.has(value)));
    if ((!criterion && !PROPERTIES.has(key)) || values.length === 0) continue;
    const value = criterion && SINGLE.has(criterion) ? values[0] : values;
    const properties = { ...(query['additional_properties'] as RequestData | undefined), [key]: values };
    // Each step gets a new object, never a changed one, since the steps before it hold on to their
    // narrower queries.
    query = criterion ? { ...query, [criterion]: value } : { ...query, additional_properties: properties };
    for (const text of values) link.append(key, text);
    // The link is turned into text now, before later keys are appended. "qz-query=red&brand=X"
    // gives "/shop?qz-query=red" first, then "/shop?qz-query=red&brand=X".
    steps.push({ title: values.map((text) => titleOf(key, text)).join(', '), url: `/shop?${link}`, query });
  }
  return steps;
};

const titleOfSteps = (steps: readonly SearchStep[]): string => steps.map((step) => step.title).join(', ') || 'Shop';

/**
 * Missing, negative and unreadable numbers become 0, and fractions are cut: "36.7" gives 36.
 */
const numberFrom = (text: string | null): number => Math.max(0, Math.floor(Number(text)) || 0);

/**
 * Links to the neighboring slices. With 40 products, 18 to a page and 18 skipped, Back leads to
 * the start and More to 36; there More disappears, as 54 is past the end.
 */
const plainPages = (visit: Visit, skip: number, size: number, count: number): Html => {
  const pageLink = (start: number, text: string): Html => {
    // A copy, so that the visit's own query stays whole for whoever reads it next. The first page
    // goes without "skip".
    const query = new URLSearchParams(visit.query);
    query.delete('skip');
    if (start > 0) query.set('skip', String(start));
    return html`<a class="store-button" href="/shop?${query}">${text}</a>`;
  };
  return html`<nav class="plain-pages" aria-label="Pages">
    ${skip > 0 ? pageLink(Math.max(0, skip - size), 'Back') : ''}
    ${skip + size < count ? pageLink(skip + size, 'More') : ''}
  </nav>`;
};

const shop = (visit: Visit): Page => {
  const steps = searchSteps(visit.query);
  // The last step's query contains all the earlier ones. Without steps, the order alone has to be
  // carried over by hand.
  const current = steps.at(-1)?.query ?? { order: visit.query.get('order') ?? '' };
  const hasFilters = visit.session.site.behavior.show_search_filters === true;
  const size = hasFilters ? 18 : 20;
  const skip = numberFrom(visit.query.get('skip'));
  const visitor = { session: visit.session, data: {} };
  const { site } = visit.session;
  const sellers = site.isMarketplace ? site.storeIds : [visit.storeId];
  // The sellers come after the spread, so a merchant_ids inside a written query cannot replace
  // them.
  const found = searchProducts({ ...current, merchant_ids: sellers }, listReader(visitor));
  const results = {
    products: found.slice(skip, skip + size).map((product) => forVisitor(visitor, product)),
    ...searchSurroundings(current, visit.session.site),
  };
  const title = titleOfSteps(steps);
  // The page has asked the same search, so what happens to that call also happens to the page.
  const trouble = takeTrouble(visit.session, 'get products/search');
  // A late answer still brings its products. Other troubles leave the element without results and
  // put a sentence in their place.
  const isBroken = trouble !== undefined && trouble.kind !== 'late';
  return {
    title,
    main: html`
      ${olderSearches}
      ${liveElement(
        'search-results',
        { merchantId: visit.storeId, searchResults: isBroken ? undefined : results, searchParams: steps },
        isBroken
          ? html`<p>The products could not be loaded.</p>`
          : plainResults({ ...results, steps, hasFilters, pageLinks: plainPages(visit, skip, size, found.length) }),
      )}
      <script>
        // "Clear All" keeps what was typed and drops every filter.
        ${rawHtml(`document.querySelector('qz-elements\\\\.search-results').addEventListener('onResetFilter', () => {
          const text = new URLSearchParams(location.search).get('qz-query');
          location.assign(text ? '/shop?' + new URLSearchParams({ 'qz-query': text }) : '/shop');
        });`)};
      </script>
    `,
  };
};

const productGroup = (visit: Visit): Page => {
  // The slug must match exactly; an unknown one gets the missing page with a way back to the shop.
  const group = PRODUCT_GROUPS.find((candidate) => candidate.group_name_slug === visit.params['slug']);
  if (!group) return missingPage('We don’t know this selection', 'See all products', '/shop');
  return {
    title: group.group_name,
    main: html`<h1 class="store-heading">${group.group_name}</h1>
      ${liveElement(
        'product-group-page',
        { groupId: group.id },
        html`<div class="qz-content">
          <div class="qz-content-list">
            <div class="plain-text">${rawHtml(group.group_description)}</div>
            ${plainShelf(productsById(group.product_ids, [visit.storeId]))}
          </div>
        </div>`,
      )}`,
  };
};

export const shopPages: readonly PageRoute[] = [
  { paths: ['/shop/product-groups/:slug'], samples: ['/shop/product-groups/winter-warmers'], page: productGroup },
  // Products without a path of their own are linked by their id, and those of suppliers on a page that needs one.
  {
    paths: ['/shop', '/product'],
    samples: ['/shop', '/shop?qz-query=red', '/shop?brand=Fenwhistle+Brewing', '/shop?qz-query=nothing'],
    // The mere presence of "product-id" decides, even when it is empty, and both paths behave
    // alike.
    page: (visit) => (visit.query.has('product-id') ? productPage(visit) : shop(visit)),
  },
];
