/*
 * Works out for which business somebody pays and what keeps him from paying here. The customer of
 * the visit gives the business, and the store's metadata and settings give its terms. `obstacle`
 * is also undefined while these are still on their way, so `areKnown` has to be asked before its
 * silence is taken for a yes.
 */
import { Injectable, computed, inject } from '@angular/core';
import { SellerConfig } from '../../../core/configuration/seller-config';
import { richText } from '../../../kit/steps/rich-text';
import { B2bPaymentSettingsService } from '../../../kit/supply-link/b2b-payment-settings.service';
import { EntityMetadataService } from '../../../kit/supply-link/entity-metadata.service';
import { unlinkedStore } from '../../../kit/supply-link/unlinked-store';
import type { Obstacle } from '../../framework/checkout-strategy';
import { CheckoutVisit } from '../../framework/checkout-visit';

/** For which business the customer pays, and whether the store lets it pay here. */
@Injectable()
export class BusinessTerms {
  private readonly visit = inject(CheckoutVisit);
  private readonly config = inject(SellerConfig);
  private readonly metadata = inject(EntityMetadataService);
  private readonly settings = inject(B2bPaymentSettingsService);

  readonly businessId = computed(() => {
    const { isLoggedIn, merchant } = this.visit.customer();
    return isLoggedIn ? merchant?.id : undefined;
  });
  /** Nothing has to be known of somebody who has no business. */
  readonly areKnown = computed(
    () => this.businessId() == null || this.config.hasSupplyLinkMetadata || this.metadata.hasFailed(),
  );

  /**
   * The order matters: who the customer is gets settled first, as the terms mean nothing without a
   * business.
   */
  readonly obstacle = computed<Obstacle | undefined>(() => {
    const customer = this.visit.customer();
    if (!customer.isLoggedIn || !customer.isReady) return undefined;
    if (this.businessId() == null) return { text: 'Please sign in with your business account to pay here.' };
    // He has none of its means of payment, and can't add any.
    if (customer.isDistributorUser) {
      return { text: richText`<b>${customer.merchant?.name}</b> pays its bills itself, with its own account.` };
    }
    // Settings count once the metadata is there; before that, `enabled` would say nothing about
    // this store.
    if (this.config.hasSupplyLinkMetadata) {
      return this.settings.enabled
        ? undefined
        : { text: 'This store takes no online payments from your business yet.' };
    }
    // A refusal is asked for ahead of other failures, since it gets its own answer and no retry.
    if (this.metadata.isRefused()) return unlinkedStore();
    if (!this.metadata.hasFailed()) return undefined;
    return { text: 'We couldn’t load your terms.', retry: () => this.metadata.customerChanged(customer) };
  });
}
