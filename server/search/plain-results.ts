import { html, rawHtml, type Html } from '../pages/html';
import { plainCard } from '../products/plain-products';
import type { ProductRecord } from '../products/shelf';
import type { RequestData } from '../rest/request-data';
import type { searchSurroundings } from './catalogue-calls';

/** One step on the way to the current results, from the widest search to the narrowest. */
export interface SearchStep {
  readonly title: string;
  readonly url: string;
  readonly query: RequestData;
}

export interface PlainResults extends ReturnType<typeof searchSurroundings> {
  readonly steps: readonly SearchStep[];
  readonly products: readonly ProductRecord[];
  /** The live page has a column of filters beside the products. */
  readonly hasFilters: boolean;
  /** Links to the pages before and after this one. */
  readonly pageLinks: Html;
}

/** The title with the capitals that the live page gives it. */
const inCapitals = (text: string): string =>
  text === text.toUpperCase()
    ? text
    : text.replaceAll('_', ' ').replace(/\S+/g, (word) => word[0]!.toUpperCase() + word.slice(1).toLowerCase());

/** The way here in small letters, and below it where one is. */
const trail = (steps: readonly SearchStep[]): Html => {
  const links = [{ title: 'Shop', url: '/shop' }, ...steps];
  const separator = html`<span aria-hidden="true"> &gt; </span>`;
  return html`<h1 class="plain-trail">
    ${links.map(
      ({ title, url }, index) =>
        html`${index > 0 && index < links.length - 1 ? separator : ''}<a href="${url}">${inCapitals(title)}</a>`,
    )}
  </h1>`;
};

const aboutBrand = ({ brand, product_group: group }: PlainResults): Html => {
  const logo = brand?.logo_image_url;
  return html`${
    brand &&
    html`<section class="plain-about">
      ${logo && html`<img class="plain-logo" src="${logo}" alt="${brand.name}" width="360" height="120" />`}
      <div>
        <small>Brand</small>
        <h2>${brand.name}</h2>
        <div>${brand.description}</div>
      </div>
    </section>`
  }
  ${
    group &&
    html`<section class="plain-about">
      <img src="${group.group_desktop_image}" alt="${group.group_name}" width="1200" height="300" />
      <div>
        <h2>${group.group_name}</h2>
        ${rawHtml(group.group_description)}
      </div>
    </section>`
  }`;
};

/**
 * What stands where the live results will be: the same words, prices and places, so that nothing moves under the
 * shopper's finger when they come alive.
 */
export const plainResults = (results: PlainResults): Html => {
  const { steps, products, promo_banners: banners, hasFilters, pageLinks } = results;
  const [banner] = banners;
  const bannerEvery = hasFilters ? 6 : 8;
  const hasBanner = (index: number) => index % bannerEvery === bannerEvery - 1 && index / bannerEvery <= banners.length;
  return html`<div class="plain-head">${trail(steps)}</div>
    <div class="${hasFilters ? 'plain-beside-filters' : ''}">
      ${aboutBrand(results)}
      ${
        products.length === 0
          ? html`<p>We couldn’t find any results. <a href="/shop">Explore all products</a></p>`
          : html`<ul class="plain-shelf">
              ${products.map(
                (product, index) =>
                  html`<li>${plainCard(product, index)}</li>
                    ${
                      banner &&
                      hasBanner(index) &&
                      html`<li class="plain-banner">
                        <a href="${banner.actions[0]?.params.url}"
                          ><picture
                            ><source media="(width > 768px)" srcset="${banner.desktop_image_url}" />
                            <img src="${banner.image_url}" alt="${banner.description}" loading="lazy" /></picture
                        ></a>
                      </li>`
                    }`,
              )}
            </ul>`
      }
      ${pageLinks}
    </div>`;
};
