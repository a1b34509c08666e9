import { type Signal, computed, inject } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { VornNetService } from '../../core/rest/vorn-net.service';
import type { Identifier } from '../../shared/identifier';
import { safeAddress } from '../../shared/leave-page';
import { latestLoad } from '../state/latest-load';
import { whenKnown } from '../state/when-known';

/**
 * Where a page of a store's own terms lies. Until that is known, and where the store has no such page, the sentence
 * that names it stands without a link: bind it as an attribute.
 *
 * @param storeId the store that sells, where that may be another than the page's
 */
export function storeTerms(
  page: 'getTermsOfServicePage' | 'getPrivacyPolicyPage',
  storeId?: () => Identifier | undefined,
): Signal<string | undefined> {
  const { merchantId } = inject(ConfigManagerService);
  const vornNet = inject(VornNetService);
  const address = latestLoad<string | undefined>();
  whenKnown(storeId ?? (() => merchantId), (id) => {
    void address.run(() => vornNet[page](id).then(({ url }) => safeAddress(url)));
  });
  return computed(() => (address.state() === 'ready' ? address.value() : undefined));
}
