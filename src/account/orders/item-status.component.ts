/*
 * Loads a business's rows, or takes those handed in, and shows them as product cards with states
 * for loading, failure and emptiness. One effect starts the load once rows are given or the
 * customer is ready; a second passes the number of rows on to the profile page. Both go through
 * load, whose state picks the branch of the template and whose value is mapped to cards by
 * statusCard.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, input, untracked } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { CustomerManager } from '../../core/customer/customer-manager';
import { Product, type StoredProductOptionRow } from '../../core/models/product';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { ProfilePageService } from '../../kit/navigation/profile-page.service';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { orderedProduct } from './ordered-product';
import { OrderedProductsComponent } from './ordered-products.component';

/** A card counts in the units of the stock. What nobody may buy shows no price. */
function statusCard(row: StoredProductOptionRow): Product {
  const product = orderedProduct(row);
  const { option, quantityInStockUnits: history_count } = product;
  // Only an exact 0 means not for sale. A product without merchant options, or without a limit,
  // yields undefined here and keeps its price.
  const isForSale = product.merchantOptions[0]?.max_purchase_quantity !== 0;
  // Builds a new product from the serialised one, with the two fields after the spread overriding
  // its own. The option is copied before its price becomes 0, so the product it came from keeps
  // its price.
  return new Product({ ...product.toJSON(), history_count, option: isForSale ? option : { ...option, price: 0 } });
}

/** Goods that a business has ordered and not got yet, or those that it keeps in storage. */
@Component({
  selector: 'qz-item-status',
  imports: [LoadFailureComponent, OrderedProductsComponent, SpinnerComponent],
  template: `
    @if (load.state() === 'failed') {
      <qz-load-failure [reason]="load.error()" (again)="load.retry()" />
    } @else if (load.state() === 'ready') {
      <qz-ordered-products [products]="products()" />
    } @else if (load.state() === 'empty') {
      <p>You have no {{ name() }} items</p>
    } @else {
      <p role="status"><qz-spinner /> Loading</p>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    p {
      padding: var(--qz-space-5) 0;
      text-align: center;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ItemStatusComponent {
  /** "backordered_items" or "stored_items". */
  readonly itemStatus = input('backordered_items');
  /** The goods, where they are known already. */
  readonly storedProducts = input<readonly StoredProductOptionRow[]>();

  private readonly vornNet = inject(VornNetService);
  private readonly config = inject(ConfigManagerService);
  private readonly customers = inject(CustomerManager);
  private readonly profile = inject(ProfilePageService);

  protected readonly load = latestLoad<readonly StoredProductOptionRow[]>();
  protected readonly products = computed(() => (this.load.value() ?? []).map(statusCard));
  protected readonly name = computed(() => (this.itemStatus() === 'stored_items' ? 'stored' : 'backordered'));

  /** The business whose goods these are. */
  private readonly business = computed(() => {
    // Undefined until the customer is ready, which holds the load back. After that it is a string,
    // so other changes to the customer that leave the id alone don't set off another load.
    const { isReady, merchant } = this.customers.getCustomer();
    return isReady ? String(merchant?.id) : undefined;
  });

  constructor() {
    effect(() => {
      const given = this.storedProducts();
      // Given rows win, even an empty array, and then the business isn't read at all, so a change
      // of customer doesn't rerun this effect.
      if (!given && !this.business()) return;
      // Untracked, so that signals read while the load starts don't become reasons to start it
      // again.
      untracked(() => void this.load.run(async () => given ?? (await this.fetch())));
    });
    effect(() => {
      const isKnown = ['ready', 'empty'].includes(this.load.state());
      // While loading or after a failure the count is undefined rather than a number left over
      // from earlier rows.
      const count = isKnown ? this.load.value()?.length : undefined;
      untracked(() => this.profile.setItemsCount(count));
    });
  }

  private async fetch(): Promise<readonly StoredProductOptionRow[]> {
    return (await this.vornNet.orderHistory.itemStatus(this.config.actualEntity)).backorder_items;
  }
}
