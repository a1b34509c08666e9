import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  computed,
  effect,
  inject,
  input,
  signal,
  untracked,
} from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { CustomerManager } from '../../core/customer/customer-manager';
import type { OrderRecord } from '../../core/rest/answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { ContentLoadingPlaceholderComponent } from '../../kit/display/content-loading-placeholder.component';
import { ProfilePageService } from '../../kit/navigation/profile-page.service';
import { PriceDescriptorsComponent } from '../../kit/price-lines/price-descriptors.component';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { confirmationFromProductOrder } from '../confirmation/purchase-mappers';
import { OrderStatusComponent } from '../tracking/order-status.component';
import { TrackingDetailsComponent } from '../tracking/tracking-details.component';
import { OrderAgainService, canBuyAgain } from './order-again.service';
import { OrderProductItemsComponent } from './order-product-items.component';
import { orderedProduct } from './ordered-product';
import { ProfilePageRightPaneComponent } from './profile-page-right-pane.component';
import { StockUnitSummaryComponent } from './stock-unit-summary.component';

/** One order of a customer's history with all that is known of it. */
@Component({
  selector: 'qz-order-history-item',
  imports: [
    ContentLoadingPlaceholderComponent,
    LoadFailureComponent,
    OrderProductItemsComponent,
    OrderStatusComponent,
    PriceDescriptorsComponent,
    ProfilePageRightPaneComponent,
    StockUnitSummaryComponent,
    TrackingDetailsComponent,
  ],
  templateUrl: './order-history-item.component.html',
  styleUrl: './order-history-item.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderHistoryItemComponent {
  /** The order's id, in the phone app. On the web the page's address names it. */
  readonly itemId = input<string>();

  private readonly vornNet = inject(VornNetService);
  private readonly config = inject(ConfigManagerService);
  private readonly customers = inject(CustomerManager);
  private readonly profile = inject(ProfilePageService);
  private readonly again = inject(OrderAgainService);

  protected readonly isMobileApp = this.config.isMobileApp;
  protected readonly load = latestLoad<OrderRecord>();
  protected readonly item = computed(() => {
    const order = this.load.value();
    return order && untracked(() => confirmationFromProductOrder(order));
  });
  protected readonly products = computed(() => (this.load.value()?.single_product_orders ?? []).map(orderedProduct));
  protected readonly canBuyAgain = computed(() => this.products().some(canBuyAgain));
  protected readonly isAdding = signal(false);

  /** Who asks for which order. */
  private readonly question = computed(
    () => {
      const { isReady, id, merchant } = this.customers.getCustomer();
      const order = this.isMobileApp ? this.itemId() : this.profile.itemId;
      return isReady && order ? { order, customer: `${id ?? ''} for ${merchant?.id ?? ''}` } : undefined;
    },
    { equal: (one, other) => one?.order === other?.order && one?.customer === other?.customer },
  );

  constructor() {
    effect(() => {
      const question = this.question();
      if (question) untracked(() => this.show(question.order));
    });
    effect(() => {
      const order = this.load.value();
      untracked(() => this.profile.setActiveItem(order));
    });
    inject(DestroyRef).onDestroy(() => this.profile.clearActiveItem());
  }

  protected async addToCart(): Promise<void> {
    if (this.isAdding()) return;
    this.isAdding.set(true);
    await this.again.addToCart(this.products(), 'Added to cart');
    this.isAdding.set(false);
  }

  private show(id: string): void {
    // Another order, or that of somebody else, must not stand there under the new one's number.
    this.load.clear();
    void this.load.run(() => this.vornNet.orderHistory.fetchOrder(this.config.actualEntity, id));
  }
}
