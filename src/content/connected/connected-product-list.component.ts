/*
 * Searches for the products of the configured merchant and shows them as cards in a grid. The
 * first search waits until the configuration names a merchant, and the failure notice can start
 * another. Both go through load(), and the template chooses between cards, notice and spinner by
 * what that load holds.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { FoundProducts } from '../../core/rest/answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { ToastService } from '../../core/toasts/toast.service';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { latestLoad } from '../../kit/state/latest-load';
import { whenKnown } from '../../kit/state/when-known';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { ConnectedProductCardComponent } from './connected-product-card.component';

/** What a supplier sells, as cards that lead to the products' pages. */
@Component({
  selector: 'qz-connected-product-list',
  imports: [ConnectedProductCardComponent, LoadFailureComponent, SpinnerComponent],
  template: `@if (found.value(); as answer) {
      <div class="qz-cards">
        @for (product of answer.products; track product.id) {
          <qz-connected-product-card [product]="product" />
        }
      </div>
    } @else if (found.error(); as reason) {
      <qz-load-failure [reason]="reason" (again)="load()" />
    } @else {
      <qz-spinner role="status" aria-label="Loading products" />
    }`,
  styles: `
    :host {
      display: block;
      max-width: 1140px;
      margin-inline: auto;
    }
    .qz-cards {
      display: grid;
      grid-template-columns: repeat(4, minmax(0, 1fr));
      gap: var(--qz-space-4);
    }
    qz-spinner {
      display: block;
      margin: var(--qz-space-6) auto;
      font-size: 40px;
    }
    @media (width <= 1140px) {
      .qz-cards {
        grid-template-columns: repeat(2, minmax(0, 1fr));
      }
    }
    @media (width <= 768px) {
      .qz-cards {
        grid-template-columns: minmax(0, 1fr);
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ConnectedProductListComponent {
  private readonly network = inject(VornNetService);
  private readonly config = inject(ConfigManagerService);
  private readonly toasts = inject(ToastService);

  /**
   * The template asks for a value first and for an error second. While there is neither, the
   * spinner turns, which covers the wait for the merchant, too.
   */
  protected readonly found = latestLoad<FoundProducts>();

  constructor() {
    // Searching straight away would send a request without a merchant where the configuration
    // comes later than this element.
    whenKnown(
      () => this.config.merchantId,
      () => void this.load(),
    );
  }

  protected async load(): Promise<void> {
    // Read anew at each call, so a second try asks for the merchant that is configured by then.
    const criteria = { merchant_id: this.config.merchantId, new_style: true };
    await this.found.run(() => this.network.productsSearch(criteria));
    // The outcome is read from the state once run() has ended. A failure is told twice: by this
    // toast, and in place of the cards, where the button for another try stands.
    if (this.found.state() === 'failed') this.toasts.error('Oops something went wrong');
  }
}
