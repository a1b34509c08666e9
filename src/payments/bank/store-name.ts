import type { SellerConfig } from '../../core/configuration/seller-config';

/** The business that the account will pay. Where its record has no name, the site's own is the same. */
export const storeNameOf = ({ actualEntity, config }: SellerConfig): string | undefined =>
  actualEntity?.name ?? config?.siteName;
