/*
 * Loads the stores that stock a product and closes with the merchant picked from them. The search
 * starts as soon as the dialog is created, and its answer is narrowed and sorted by a separate
 * function before the template shows it. Whoever opened the dialog gets the merchant as its
 * result, or nothing if the shopper just closes it.
 */
import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { MoneyPipe } from '../../kit/display/money.pipe';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { MerchantRecord } from '../../core/configuration/global-config';
import { priceWithExtras } from '../../core/models/chosen-modifiers';
import type { Product, StoreEntry } from '../../core/models/product';
import { sameId } from '../../core/models/same-id';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { LoadingCirclesComponent } from '../loading/loading-circles.component';
import { type StockedStore, storesWithStock } from './stores-with-stock';

/** From here on nobody counts. */
const PLENTY = 12;

/** The stores of the chain that have a product, nearest first. Closes with the one that the shopper wants to go to. */
@Component({
  selector: 'qz-store-avilabilty-popup',
  imports: [LoadFailureComponent, LoadingCirclesComponent, MoneyPipe],
  templateUrl: './store-availability-popup.component.html',
  styleUrl: './store-availability-popup.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StoreAvailabilityPopupComponent {
  private readonly dialog = inject<DialogRef<MerchantRecord>>(DialogRef);
  private readonly config = inject(ConfigManagerService);
  private readonly vornNet = inject(VornNetService);
  protected readonly product = inject<{ readonly product: Product }>(DIALOG_DATA).product;
  protected readonly priceWithExtras = priceWithExtras;
  protected readonly options = latestLoad<readonly StockedStore[]>();

  constructor() {
    // Errors are not caught here, unlike in the lookup that runs unasked: the shopper waits for
    // this list, so a failure has to show and offer another try.
    void this.options.run(() => this.fetchRelevantOptions());
  }

  protected stock(quantity = 0): string {
    // Exactly 12 still reads "12", while 13 reads "12+". A missing quantity counts as 0.
    return quantity > PLENTY ? `${PLENTY}+` : String(quantity);
  }

  protected changeStore({ merchant_id }: StoreEntry): void {
    // The list holds store entries, but the opener expects a merchant record, so it is found again
    // by id. Without a match the dialog closes as if nothing had been chosen.
    this.dialog.close(this.config.merchants.find((store) => sameId(store?.id, merchant_id)));
  }

  protected close(): void {
    this.dialog.close();
  }

  private async fetchRelevantOptions(): Promise<readonly StockedStore[]> {
    // An empty array in place of a missing store or id makes flatMap leave it out.
    const stores = this.config.merchants.flatMap((store) => store?.id ?? []);
    const { products } = await this.vornNet.search(stores, [this.product.id!], false);
    // If the search finds no product, the first entry is undefined and the list comes out empty.
    return storesWithStock(this.product, products[0], this.config.currentMerchant);
  }
}
