import type { ApiRoutes } from './api';
import { businessSessionRoutes } from './business-session';
import { cartRoutes } from './carts';
import { catalogueRoutes } from './catalogue';
import { consumerSessionRoutes } from './consumer-session';
import { contentRoutes } from './content';
import { corporateOrderRoutes } from './corporate-orders';
import { customerDetailsRoutes } from './customer-details';
import { giftCardRoutes } from './gift-cards';
import { olderCatalogueRoutes } from './older-catalogue';
import { olderSiteDataRoutes } from './older-site-data';
import { orderRoutes } from './orders';
import { paymentMethodRoutes } from './payment-methods';
import { paymentOrderRoutes } from './payment-orders';
import { productListRoutes } from './product-lists';
import { productPageRoutes } from './product-page';
import { reviewRoutes } from './reviews';
import { searchFilterRoutes } from './search-filters';
import { siteDataRoutes } from './site-data';
import { storeRoutes } from './stores';
import { transactionRoutes } from './transactions';
import { wineClubRoutes } from './wine-clubs';

/**
 * All areas of the REST server, one file each. Areas are asked in this order, so an area with fixed words
 * (`merchants/preferred_merchants`) stands before one whose path takes any word (`merchants/:merchantId`).
 */
export const API_AREAS: readonly ((api: ApiRoutes) => void)[] = [
  searchFilterRoutes,
  olderCatalogueRoutes,
  catalogueRoutes,
  consumerSessionRoutes,
  businessSessionRoutes,
  customerDetailsRoutes,
  paymentMethodRoutes,
  cartRoutes,
  transactionRoutes,
  orderRoutes,
  paymentOrderRoutes,
  corporateOrderRoutes,
  giftCardRoutes,
  wineClubRoutes,
  productPageRoutes,
  productListRoutes,
  reviewRoutes,
  storeRoutes,
  contentRoutes,
  olderSiteDataRoutes,
  siteDataRoutes,
];
