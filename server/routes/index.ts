import type { ApiRoutes } from './api';
import { catalogueRoutes } from './catalogue';
import { siteDataRoutes } from './site-data';

/**
 * All areas of the REST server, one file each. Areas are asked in this order, so an area with fixed words
 * (`merchants/preferred_merchants`) stands before one whose path takes any word (`merchants/:merchantId`).
 */
export const API_AREAS: readonly ((api: ApiRoutes) => void)[] = [catalogueRoutes, siteDataRoutes];
