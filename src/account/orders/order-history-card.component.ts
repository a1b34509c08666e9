/*
 * Sums up one order record for a list and lets the customer buy its goods again. The displayed
 * values are computed from the order input, with the store's configuration filling in a missing
 * time zone. Buying again first checks here that something can be bought, then leaves filling the
 * cart and reporting the outcome to OrderAgainService.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { IconComponent } from '../../core/display/icon.component';
import { Product } from '../../core/models/product';
import type { OrderRecord } from '../../core/rest/answers';
import { ToastService } from '../../core/toasts/toast.service';
import { BeautifyKeyPipe } from '../../kit/display/beautify-key.pipe';
import { CountItemsPipe } from '../../kit/display/count-items.pipe';
import { MoneyPipe } from '../../kit/display/money.pipe';
import { PageNavigationDirective } from '../../kit/navigation/page-navigation.directive';
import { PaymentStateBadgeComponent } from '../payment-state/payment-state-badge.component';
import { OrderAgainService, canBuyAgain } from './order-again.service';
import { kindOf } from './order-kind';
import { orderedProduct } from './ordered-product';
import { OrderedProductsComponent } from './ordered-products.component';
import { StockUnitSummaryComponent } from './stock-unit-summary.component';

/** One order of a customer's history. */
@Component({
  selector: 'qz-order-history-card',
  imports: [
    BeautifyKeyPipe,
    CountItemsPipe,
    IconComponent,
    MoneyPipe,
    OrderedProductsComponent,
    PageNavigationDirective,
    PaymentStateBadgeComponent,
    StockUnitSummaryComponent,
  ],
  templateUrl: './order-history-card.component.html',
  styleUrl: './order-history-card.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderHistoryCardComponent {
  readonly order = input.required<OrderRecord>();

  private readonly config = inject(ConfigManagerService);
  private readonly again = inject(OrderAgainService);
  private readonly toasts = inject(ToastService);

  /** While the goods are on their way into the cart. */
  protected readonly loading = signal(false);

  /** There the list stands right below the title of its screen. */
  protected readonly isMobileApp = this.config.isMobileApp;
  protected readonly link = computed(() => ({ orderId: this.order().id }));
  /**
   * Without a short id the first eight characters of the full one serve, so "3f9a1c2e-77b0" would
   * read "3f9a1c2e".
   */
  protected readonly number = computed(() => this.order().short_id ?? this.order().id.slice(0, 8));
  protected readonly kind = computed(() => kindOf(this.order()));
  protected readonly trackingNumbers = computed(
    () => this.order().shipping_information?.tracking_numbers?.join(', ') ?? '',
  );
  /** On the clock of the store, like all that the order says of its times. */
  protected readonly placedAt = computed(() => {
    const { created_at: time, payment_receiver: store } = this.order();
    // The receiving store's zone goes before the configured one, so the same order reads alike
    // wherever the customer's device is. An order without a creation time gives an empty text.
    const timeZone = store?.timezone ?? this.config.merchantTimezone;
    return time ? new Date(time).toLocaleString('en-US', { dateStyle: 'medium', timeStyle: 'medium', timeZone }) : '';
  });
  protected readonly products = computed(() => (this.order().single_product_orders ?? []).map(orderedProduct));

  protected async addToCart(): Promise<void> {
    // A second click during the first request would otherwise ask for the same goods twice.
    if (this.loading()) return;
    // One product that can be bought is enough to go on. With none, the customer gets a single
    // message and the cart is left alone.
    const available = this.products().some(canBuyAgain);
    if (!available) {
      this.toasts.error('All order items are not available.');
      return;
    }
    this.loading.set(true);
    // What a business once had stored is bought like anything else this time.
    const goods = this.products().map((product) => new Product({ ...product.toJSON(), stored_item_action: null }));
    // Unavailable goods are passed along too, because the service sorts them out and names them in
    // its message. With one product in stock and one sold out, the first goes to the cart, the
    // second is reported, and the message stays for 4000 + 1 * 2000 = 6000 ms.
    await this.again.addToCart(goods, 'Available order items added to cart.');
    this.loading.set(false);
  }
}
