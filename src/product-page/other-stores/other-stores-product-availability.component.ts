/*
 * Looks up another store that stocks the current option and reports the store that the shopper
 * wants to go to. An effect watches the option's id and the ids of the other stores, and starts a
 * lookup whose result lands in the preferred merchants. The shopper can take the store found there
 * or pick one in a dialog, and both ways end in the same output. The first lookup waits a while,
 * later ones start at once.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, input, output, untracked } from '@angular/core';
import { faChevronRight } from '@fortawesome/free-solid-svg-icons/faChevronRight';
import { faCircleCheck } from '@fortawesome/free-solid-svg-icons/faCircleCheck';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { MerchantRecord } from '../../core/configuration/global-config';
import { DialogOpener } from '../../core/dialogs/dialog-opener';
import { IconComponent } from '../../core/display/icon.component';
import { sameId } from '../../core/models/same-id';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { ContentLoadingPlaceholderComponent } from '../../kit/display/content-loading-placeholder.component';
import { latestLoad } from '../../kit/state/latest-load';
import { Logger } from '../../shared/logger';
import { type ProductInput, productModel } from '../../product';
import type { StoreSwitch } from './store-switch';

/** What one came for has to be there first. */
const PATIENCE_MS = 2000;

/** Nobody has asked for other stores: without an answer, this one goes on selling. */
const noStores = (failure: unknown): readonly MerchantRecord[] => {
  // Turns a failed lookup into an empty list, so that the loader sees an ordinary result and no
  // error reaches the page.
  Logger.error('Failed loading the preferred merchants', failure);
  return [];
};

/** Says at which other store of the chain the chosen size of a product is in stock, and leads there. */
@Component({
  selector: 'qz-other-stores-product-availability',
  imports: [ContentLoadingPlaceholderComponent, IconComponent],
  templateUrl: './other-stores-product-availability.component.html',
  styleUrl: './other-stores-product-availability.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OtherStoresProductAvailabilityComponent {
  readonly product = input<ProductInput>();
  readonly switchStore = output<StoreSwitch>();

  private readonly config = inject(ConfigManagerService);
  private readonly dialogs = inject(DialogOpener);
  private readonly vornNet = inject(VornNetService);

  protected readonly icons = { there: faCircleCheck, go: faChevronRight };
  private readonly model = productModel(this.product);
  /**
   * Computed apart from the model so that a new product object with the same option id does not
   * wake the effect again.
   */
  private readonly currentOptionId = computed(() => this.model()?.currentOptionId);
  protected readonly otherIds = computed(() =>
    (this.config.merchantIds ?? []).filter((id) => !sameId(id, this.config.merchantId)),
  );
  protected readonly preferredMerchants = latestLoad<readonly MerchantRecord[]>();

  constructor() {
    let hasLoaded = false;
    effect((onCleanup) => {
      if (this.currentOptionId() == null || !this.otherIds().length) return;
      const load = () => {
        // Set when a lookup starts, not when it succeeds: after a failure the next option is
        // looked up without delay too.
        hasLoaded = true;
        void this.preferredMerchants.run(() => this.getPreferredMerchants().catch(noStores));
      };
      // The lookup reads the model and the configuration. Untracked, those reads do not become
      // dependencies of the effect, which would otherwise repeat the request on unrelated changes.
      if (hasLoaded) return untracked(load);
      if (!this.config.showCheckAvailabilityButton) return;
      const timer = setTimeout(load, PATIENCE_MS);
      // If the option changes within the two seconds, the pending lookup is dropped and the wait
      // begins anew, so only the last option is asked for.
      onCleanup(() => clearTimeout(timer));
    });
  }

  protected changeStore(merchant: MerchantRecord): void {
    const otherMerchants = (merchant.storefront_info?.merchant_configs ?? []).map((config) => config.merchant);
    this.switchStore.emit({ merchant, otherMerchants });
  }

  protected async onCheckAvailabilityInOtherLocations(): Promise<void> {
    const merchant = await this.dialogs.open<MerchantRecord>(
      () => import('./store-availability-popup.component').then((module) => module.StoreAvailabilityPopupComponent),
      { data: { product: this.model() }, ariaLabelledBy: 'qz-store-availability-title' },
    );
    // A dialog closed without a choice gives nothing, and then no switch is reported.
    if (merchant) this.switchStore.emit({ merchant, otherMerchants: this.config.merchants });
  }

  private async getPreferredMerchants(): Promise<readonly MerchantRecord[]> {
    // The effect goes on only with an option id, which takes a product to have; the assertion
    // rests on that check.
    const product = this.model()!;
    const { merchants } = await this.vornNet.preferredMerchants({
      entityId: this.config.actualEntity?.id,
      productId: product.id,
      address: this.config.currentMerchant?.address,
      merchantIds: this.otherIds(),
      optionParams: product.option?.option_params,
      limit: 1,
    });
    // The answer can name the present store as well, although only the others were asked for, so
    // it is taken out here.
    return merchants.map(({ merchant }) => merchant).filter(({ id }) => !sameId(id, this.config.merchantId));
  }
}
