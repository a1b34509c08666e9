import type { ConfigManagerService } from '../../core/configuration/config-manager.service';

/** The business that the account will pay. Where its record has no name, the site's own is the same. */
export const storeNameOf = ({ actualEntity, config }: ConfigManagerService): string | undefined =>
  actualEntity?.name ?? config?.siteName;
