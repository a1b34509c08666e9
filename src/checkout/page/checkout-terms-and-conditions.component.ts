import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { safeAddress } from '../../shared/leave-page';

/** What the shopper agrees to by ordering, with links to the store's own terms. */
@Component({
  selector: 'qz-checkout-terms-and-conditions',
  template: `
    @if (customTerms(); as terms) {
      <p>{{ terms }}</p>
    } @else {
      <p>
        By {{ deed() }} I agree to the Ostrel Inc. and {{ siteName }}
        <a data-hook="tos-link" target="_blank" rel="noopener" [href]="terms()">terms and conditions</a> and the
        <a data-hook="pp-link" target="_blank" rel="noopener" [href]="privacy()">privacy policy</a>.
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
  readonly customTerms = input('');
  readonly context = input<string | null>();

  private readonly config = inject(ConfigManagerService);
  private readonly vornNet = inject(VornNetService);

  protected readonly siteName = this.config.config?.siteName;
  protected readonly deed = computed(() => (this.context() === 'invoice' ? 'paying my invoice' : 'placing my order'));
  protected readonly terms = signal<string | undefined>(undefined);
  protected readonly privacy = signal<string | undefined>(undefined);

  constructor() {
    const { merchantId } = this.config;
    if (merchantId == null) return;
    // A page that can't be found leaves the sentence without its link.
    this.vornNet.getTermsOfServicePage(merchantId).then(
      ({ url }) => this.terms.set(safeAddress(url)),
      () => undefined,
    );
    this.vornNet.getPrivacyPolicyPage(merchantId).then(
      ({ url }) => this.privacy.set(safeAddress(url)),
      () => undefined,
    );
  }
}
