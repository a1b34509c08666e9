import type { ContentRequest } from '../../shared/frame-calls';
import type { Identifier } from '../../shared/identifier';
import { leavePage } from '../../shared/leave-page';
import { PageAddress } from '../../shared/page-address';
import { jsonText } from '../../shared/plain-data';
import { settings } from '../../shared/settings';
import type { Deployer } from './deployer';

type Values = readonly (readonly [key: string, value: unknown])[];

/** The storefront page with a query of its own, in place of what its address already says under those keys. */
export function storefrontAddress(page: string, values: Values): URL {
  const address = new PageAddress(page);
  for (const [key] of values) address.remove(key);
  for (const [key, value] of values) if (value || value === 0) address.add(key, value);
  // Not every page reads a plus as the space that it stands for here.
  address.url.search = address.url.search.replaceAll('+', '%20');
  return address.url;
}

/** A page that decodes what it reads once more than needed still reads the same. */
const queryText = (query: unknown): string => jsonText(query).replaceAll('%', '\\u0025');

/** Which products a request leads to, as storefront pages read it. */
export const searchedProducts = ({ query_params, title }: ContentRequest): Values => [
  ['products-query', queryText(query_params)],
  ['title', title],
];

/** The way to one product. Only one store of the platform has pages for its options. */
export const productValues = (merchantId?: Identifier, productId?: Identifier, optionId?: Identifier): Values => [
  ['product-id', productId],
  ...(settings.optionLinkMerchantId && String(merchantId) === settings.optionLinkMerchantId
    ? [['option-id', optionId] as const]
    : []),
];

/** The ways from a merchant's page to the storefront page that its configuration names. */
export interface StorefrontPages {
  /** Without a storefront page, the shopper stays where he is. */
  openStorefront(values: Values): void;
  redirectToContainerPage(request: ContentRequest): void;
  redirectToCategoryPage(category: string | readonly string[]): void;
  redirectToSearchPage(text: string): void;
  redirectToSearchPageWithQuery(request: ContentRequest): void;
  redirectToSearchPageWithProductGroup(request: ContentRequest): void;
  redirectToSearchPageWithBannerId(request: ContentRequest): void;
  redirectToEvent(eventId: Identifier): void;
  redirectWithBasicCategory(basicCategory: string): void;
}

export const storefrontPages: StorefrontPages & ThisType<Deployer & StorefrontPages> = {
  openStorefront(values) {
    const { storeFrontUrl } = this.config;
    if (storeFrontUrl) leavePage(storefrontAddress(storeFrontUrl, values));
  },

  redirectToContainerPage({ container_id, title }) {
    this.openStorefront([
      ['container-id', container_id],
      ['title', title],
    ]);
  },

  redirectToCategoryPage(category) {
    this.openStorefront([['category', category]]);
  },

  redirectToSearchPage(text) {
    this.openStorefront([['qz-query', text]]);
  },

  redirectToSearchPageWithQuery(request) {
    this.openStorefront(searchedProducts(request));
  },

  redirectToSearchPageWithProductGroup({ query_params, title }) {
    this.openStorefront([
      ['group-id', query_params?.filtered_group_id],
      ['title', title],
    ]);
  },

  redirectToSearchPageWithBannerId({ query_params, title }) {
    this.openStorefront([
      ['banner-id', query_params?.pb_id],
      ['title', title],
    ]);
  },

  redirectToEvent(eventId) {
    this.openStorefront([['event-id', eventId]]);
  },

  redirectWithBasicCategory(basicCategory) {
    this.openStorefront([['basic-category', basicCategory]]);
  },
};
