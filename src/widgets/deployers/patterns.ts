import type { pageProviders } from '../providers/page-providers';

/** In what the deployers of pages differ, before they put anything on the page. */
export interface DeployerPattern {
  readonly provider: keyof typeof pageProviders;
  /** Names the kind of page to the server, with each request. */
  readonly originWord: string;
  /** What the page's own record settles before the configuration has come. */
  readonly early?: readonly ('colours' | 'origin')[];
  /** Under which name it reports that its main widget stands. */
  readonly reportedAs?: string;
}

export const PATTERNS = {
  Containers: {
    provider: 'ContainersProvider',
    originWord: 'containers',
    early: ['colours', 'origin'],
    reportedAs: 'ContainersWidget',
  },
  CorporateOrders: {
    provider: 'CorporateOrdersProvider',
    originWord: 'corporateOrders',
    early: ['colours', 'origin'],
    reportedAs: 'CorporateOrdersWidget',
  },
  ServerlessContainers: { provider: 'ContainersProvider', originWord: 'containers' },
  CustomerProfileIcon: { provider: 'CustomerProfileIconProvider', originWord: 'customerProfileIcon' },
  CartPage: {
    provider: 'CartPageProvider',
    originWord: 'cartPage',
    early: ['origin'],
    reportedAs: 'CartPageWidget',
  },
  Checkout: { provider: 'CheckoutProvider', originWord: 'checkout', reportedAs: 'CheckoutWidget' },
  /** A page that says nothing but its web identifier. */
  Site: { provider: 'ContainersProvider', originWord: 'containers' },
} satisfies Record<string, DeployerPattern>;
