/*
 * Loads one order by its id and prepares it for a detailed view with status, tracking, prices and
 * products. The loaded record feeds two derived values: a confirmation made by the mapper, and the
 * product list, which also decides whether buying again is possible. Until the record arrives the
 * confirmation is undefined and the product list is empty. Adding to the cart hands that same list
 * to OrderAgainService.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, signal, untracked } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { OrderRecord } from '../../core/rest/answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { ContentLoadingPlaceholderComponent } from '../../kit/display/content-loading-placeholder.component';
import { CountItemsPipe } from '../../kit/display/count-items.pipe';
import { ProfilePageService } from '../../kit/navigation/profile-page.service';
import { PriceDescriptorsComponent } from '../../kit/price-lines/price-descriptors.component';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { confirmationFromProductOrder } from '../confirmation/purchase-mappers';
import { itemPage } from '../profile/item-page';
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
    CountItemsPipe,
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
  private readonly profile = inject(ProfilePageService);
  private readonly again = inject(OrderAgainService);

  protected readonly isMobileApp = this.config.isMobileApp;
  protected readonly load = itemPage<OrderRecord>({
    // A function, since the input has no value yet while the fields are being set up; reading it
    // here directly would give undefined.
    itemId: () => (this.isMobileApp ? this.itemId() : this.profile.itemId),
    fetch: async (id) => this.vornNet.orderHistory.fetchOrder(this.config.actualEntity, id),
  });
  protected readonly item = computed(() => {
    const order = this.load.value();
    // The mapper runs untracked, so signals it may read don't cause the confirmation to be built
    // again; a newly loaded order does.
    return order && untracked(() => confirmationFromProductOrder(order));
  });
  protected readonly products = computed(() => (this.load.value()?.single_product_orders ?? []).map(orderedProduct));
  /**
   * The name on the right is the imported function, not this field, which would need this in front
   * of it.
   */
  protected readonly canBuyAgain = computed(() => this.products().some(canBuyAgain));
  protected readonly isAdding = signal(false);

  protected async addToCart(): Promise<void> {
    // Ignores further clicks until the running request is through, so one order isn't added twice
    // at once.
    if (this.isAdding()) return;
    this.isAdding.set(true);
    // The whole list goes in, sold-out products included, so that the service can tell the
    // customer what is lacking. The text is said only if the cart ends up holding more of
    // something than before.
    await this.again.addToCart(this.products(), 'Added to cart');
    this.isAdding.set(false);
  }
}
