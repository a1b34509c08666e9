import { ChangeDetectionStrategy, Component, booleanAttribute, computed, inject, input } from '@angular/core';
import { SellerConfig } from '../../core/configuration/seller-config';
import type { Merchant } from '../../kit/merchant/merchant';
import { storeTerms } from '../../kit/merchant/store-terms';
import type { PurchaseKind } from '../../shared/purchase-kinds';

/** What the shopper agrees to by ordering, with links to the terms of the store that sells. */
@Component({
  selector: 'qz-checkout-terms-and-conditions',
  template: `
    @if (customTerms(); as terms) {
      <p>{{ terms }}</p>
    } @else {
      <p>
        By {{ deed() }} I agree to the {{ parties() }}
        <a data-hook="tos-link" target="_blank" rel="noopener" [attr.href]="terms()">terms and conditions</a> and the
        <a data-hook="pp-link" target="_blank" rel="noopener" [attr.href]="privacy()">privacy policy</a>.
      </p>
    }
  `,
  styles: `
    p {
      margin: 0;
      font-size: var(--qz-text-0);
    }
    a {
      color: inherit;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CheckoutTermsAndConditionsComponent {
  readonly merchant = input.required<Merchant>();
  readonly customTerms = input('');
  readonly context = input<PurchaseKind>();
  /** Whether the sentence leaves out whose terms they are. */
  readonly isBrief = input(false, { transform: booleanAttribute });

  private readonly config = inject(SellerConfig);
  /** An app has no site, and a merchant's page goes by the name of its store: there the seller speaks for himself. */
  private readonly siteName = computed(() => {
    const site = this.config.config?.siteName;
    const isOfStore = this.config.merchants.some((store) => store?.name === site);
    return site && !isOfStore ? site : this.merchant().name;
  });
  protected readonly parties = computed(() =>
    this.isBrief() ? '' : ['Ostrel Inc.', this.siteName() || []].flat().join(' and '),
  );
  protected readonly deed = computed(() => (this.context() === 'invoice' ? 'paying my invoice' : 'placing my order'));
  protected readonly terms = storeTerms('getTermsOfServicePage', () => this.merchant().id);
  protected readonly privacy = storeTerms('getPrivacyPolicyPage', () => this.merchant().id);
}
