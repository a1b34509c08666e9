/*
 * Loads the record of the store whose id comes in as an input. An effect follows that input: a
 * usable id starts a load, and without one the record is cleared. The second line of the address
 * is derived from whatever record is loaded.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, input, output, untracked } from '@angular/core';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { MerchantStatusComponent, type StoreRecord, address2ndLine } from '../../locations';

/** What stands in the address where the page around knows no store. */
const NONE = 'missing';

/** Says from which store the shopper buys, and lets him change it. */
@Component({
  selector: 'qz-multi-store-picker-current-store',
  imports: [LoadFailureComponent, MerchantStatusComponent, SpinnerComponent],
  templateUrl: './current-store.component.html',
  styleUrl: './current-store.component.css',
  host: { id: 'multi-store-picker-current-store' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MultiStorePickerCurrentStoreComponent {
  readonly merchantId = input<string>();
  readonly onChangeStore = output<void>();

  private readonly network = inject(VornNetService);
  protected readonly load = latestLoad<StoreRecord>();
  /**
   * False for undefined, '' and 'missing', so the word for no store is never requested as an id.
   */
  protected readonly hasStore = computed(() => Boolean(this.merchantId()) && this.merchantId() !== NONE);
  protected readonly secondLine = computed(() => address2ndLine(this.load.value()?.address));

  constructor() {
    effect(() => {
      // Either false or the id itself. Both signals are read outside untracked, so a change of the
      // input runs the effect again.
      const id = this.hasStore() && this.merchantId();
      // Signals that run or clear may read must not become dependencies of this effect. Clearing
      // keeps the former store from staying after its id is gone.
      untracked(() => {
        if (id) void this.load.run(async () => (await this.network.getMerchant(id)).merchant as StoreRecord);
        else this.load.clear();
      });
    });
  }
}
