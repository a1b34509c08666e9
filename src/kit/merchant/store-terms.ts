import { type Signal, inject, signal } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { safeAddress } from '../../shared/leave-page';

/**
 * Where a page of the store's own terms lies. Until that is known, and where the store has no such page, the sentence
 * that names it stands without a link: bind it as an attribute.
 */
export function storeTerms(page: 'getTermsOfServicePage' | 'getPrivacyPolicyPage'): Signal<string | undefined> {
  const address = signal<string | undefined>(undefined);
  const { merchantId } = inject(ConfigManagerService);
  const vornNet = inject(VornNetService);
  if (merchantId != null) {
    vornNet[page](merchantId).then(
      ({ url }) => address.set(safeAddress(url)),
      () => undefined,
    );
  }
  return address.asReadonly();
}
