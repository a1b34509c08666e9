import { ChangeDetectionStrategy, Component, computed, effect, inject, input, untracked } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { CustomerManager } from '../../core/customer/customer-manager';
import type { Identifier } from '../../core/models/product';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { PageNavigationDirective } from '../../kit/navigation/page-navigation.directive';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import type { PurchaseKind } from '../../shared/purchase-kinds';
import { sameData } from '../../shared/same-data';
import { LOGIN_PAGE, onStoreSite } from '../../shared/store-pages';
import { CheckoutConfirmationComponent } from './checkout-confirmation.component';
import type { ConfirmationDetails } from './confirmation-details';
import { guestTokenFor, takeGuestToken } from '../../shared/guest-token';
import { PURCHASE_LISTS } from './purchase-lists';
import { PurchaseSources } from './purchase-sources';

/** What a buyer sees after any kind of purchase. What the page places inside it shows until the purchase is there. */
@Component({
  selector: 'qz-dynamic-confirmation-page',
  imports: [CheckoutConfirmationComponent, LoadFailureComponent, PageNavigationDirective, SpinnerComponent],
  templateUrl: './dynamic-confirmation-page.component.html',
  styleUrl: './dynamic-confirmation-page.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DynamicConfirmationPageComponent {
  static readonly needs = ['order-id', 'order-context-type'] as const;

  /** The purchase: an order, a subscription or a payment. */
  readonly orderId = input<Identifier | null>();
  /** What was bought. */
  readonly orderContextType = input<PurchaseKind | null>();

  private readonly customers = inject(CustomerManager);
  private readonly sources = inject(PurchaseSources);

  private readonly config = inject(ConfigManagerService);
  protected readonly appMode = this.config.isMobileApp;
  protected readonly loginPage = onStoreSite(LOGIN_PAGE);
  protected readonly load = latestLoad<ConfirmationDetails>();
  protected readonly confirmationDetails = this.load.value;
  protected readonly isSignedIn = computed(() => this.customers.getCustomer().isLoggedIn);

  private readonly kind = computed(() => {
    const kind = this.orderContextType();
    return kind && this.sources.knows(kind) ? kind : undefined;
  });
  /** The page was opened without naming a purchase. */
  protected readonly errorMessage = computed(() => {
    if (!this.orderId()) return 'Invalid order ID parameter provided';
    return this.kind() ? undefined : 'Invalid order type parameter provided';
  });
  protected readonly list = computed(() => {
    const kind = this.kind();
    return (kind && PURCHASE_LISTS[kind]) ?? 'USER_PROFILE';
  });
  protected readonly isPayment = computed(() => this.list() === 'ORDER_HISTORY_INVOICES');

  /** The customer and the purchase. Whatever else becomes known of the customer later is no reason to ask again. */
  private readonly question = computed(
    () => {
      // A merchant's page learns late for which store it stands.
      if (this.errorMessage() || !this.config.actualEntity) return undefined;
      const purchase = { id: String(this.orderId()), kind: this.kind()! };
      if (guestTokenFor(purchase.id)) return purchase;
      const { isReady, id, merchant } = this.customers.getCustomer();
      return isReady ? { ...purchase, customer: id, merchant: merchant?.id } : undefined;
    },
    { equal: sameData },
  );

  constructor() {
    takeGuestToken();
    effect(() => {
      const purchase = this.question();
      untracked(() => this.fetchOrderData(purchase));
    });
  }

  private fetchOrderData(purchase: { readonly id: string; readonly kind: PurchaseKind } | undefined): void {
    // Another customer must not see what this one bought.
    this.load.clear();
    if (purchase) void this.load.run(() => this.sources.find(purchase.kind, purchase.id));
  }
}
