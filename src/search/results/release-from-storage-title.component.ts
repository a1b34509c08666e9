/*
 * Shows how many products the customer has put into the store's release cart, and leads to the
 * checkout of that cart. Everything derives from one lookup: the cart is found by its type in the
 * content of the cart manager, its products give the count and enable the button, and its id goes
 * into the checkout address. A missing cart is treated as an empty one.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { CartManager } from '../../core/cart/cart-manager';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { CountItemsPipe } from '../../kit/display/count-items.pipe';
import { TooltipDirective } from '../../kit/display/tooltip.directive';
import { leavePage } from '../../shared/leave-page';
import { checkoutPage } from '../../shared/store-pages';
import { cartsOf } from '../../kit/state/carts-of';

/** How many of the goods in storage the customer has chosen to take out, and the way to their checkout. */
@Component({
  selector: 'qz-release-from-storage-title',
  imports: [CountItemsPipe, TooltipDirective],
  template: `
    <div>
      <strong data-hook="release-from-storage-title-count"
        >Release From Storage: {{ products() | countItems: 'Item' }}</strong
      >
      <p>All standard Bill and Store fees will apply</p>
    </div>
    <span [qzTooltip]="products().length ? '' : 'Please add products you want to release to the cart'">
      <button
        type="button"
        class="qz-button qz-white-color qz-primary-alt-background"
        data-hook="release-from-storage-title-button"
        [disabled]="!products().length"
        (click)="release()"
      >
        Release from storage
      </button>
    </span>
  `,
  styles: `
    :host {
      display: flex;
      flex-wrap: wrap;
      align-items: center;
      justify-content: space-between;
      gap: var(--qz-space-3) var(--qz-space-5);
      margin-bottom: var(--qz-space-4);
      padding: var(--qz-space-4);
      border-radius: var(--qz-radius-3);
      background: var(--qz-surface-soft);
    }
    p {
      margin: 0;
      color: var(--qz-ink-soft);
      font-size: var(--qz-text-1);
    }
    button {
      min-height: var(--qz-target);
      padding: 0 var(--qz-space-5);
      border: 0;
      border-radius: var(--qz-radius-pill);
      font: inherit;
      cursor: pointer;
    }
    button:disabled {
      opacity: 0.55;
      cursor: not-allowed;
    }
  `,
  host: { 'data-hook': 'search-page-release-from-storage-title' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ReleaseFromStorageTitleComponent {
  private readonly cartManager = inject(CartManager);
  private readonly config = inject(ConfigManagerService);

  /**
   * The type starts with the id of the store: for a merchantId of 42 it is
   * "42-release_from_storage". The result may be missing, which both readers below allow for.
   */
  private readonly releaseCart = computed(() =>
    cartsOf(this.cartManager.cartContent).getCartFromType(`${this.config.merchantId}-release_from_storage`),
  );
  /**
   * The empty list spares the template a check for a missing cart: the count, the tooltip and the
   * disabled button all go by its length.
   */
  protected readonly products = computed(() => this.releaseCart()?.products ?? []);

  /**
   * Checks nothing itself. It relies on the button being disabled while there are no products,
   * which includes having no cart. Any other caller has to make sure of a cart first, as the id
   * would be undefined without one.
   */
  release(): void {
    leavePage(checkoutPage({ 'cart-id': this.releaseCart()?.cart_id }));
  }
}
