/*
 * Loads the stores of a chain whenever its id arrives, and derives the list to show from two
 * signals: the loaded stores and the shopper's place. A change of either makes the list anew
 * without another request. The page around hears of the stores once per load, and of a choice
 * together with the list as it stands at that moment.
 */
import {
  ChangeDetectionStrategy,
  Component,
  computed,
  effect,
  inject,
  input,
  output,
  signal,
  untracked,
} from '@angular/core';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { latestLoad } from '../../kit/state/latest-load';
import {
  type FoundPlace,
  type ListedStore,
  MerchantCardBaseComponent,
  type StoreRecord,
  isPicture,
  listedStore,
  measuredStores,
} from '../../locations';
import type { RawGlobalConfig } from '../../shared/global-config';
import { restPath } from '../../shared/rest-path';
import { MyLocationComponent } from './my-location.component';

/** The stores of a chain, of which the shopper chooses one: the nearest first once he has said where he is. */
@Component({
  selector: 'qz-multi-store-picker-list-stores',
  imports: [LoadFailureComponent, MerchantCardBaseComponent, MyLocationComponent, SpinnerComponent],
  templateUrl: './list-stores.component.html',
  styleUrl: './list-stores.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MultiStorePickerListStoresComponent {
  readonly webConfigId = input<string>();
  readonly showInitialSelection = input(false);
  readonly storeLogo = input('');
  readonly storeTagLine = input('');

  readonly onMerchantsLoaded = output<readonly ListedStore[]>();
  readonly onCurrentMerchantChanged = output<{
    readonly merchant: ListedStore;
    readonly merchants: readonly ListedStore[];
  }>();

  private readonly network = inject(VornNetService);

  protected readonly load = latestLoad<readonly ListedStore[]>(() => false);
  protected readonly place = signal<FoundPlace | undefined>(undefined);
  /**
   * Names are compared in lower case, and a store without a name counts as '', so it leads the
   * order that measuredStores starts from. A distance such as '2.5' becomes 2.5, while a missing
   * one stays undefined, because Number(undefined) would be NaN.
   */
  protected readonly merchants = computed(() => {
    const nameOf = ({ name = '' }: ListedStore) => name.toLowerCase();
    const byName = (this.load.value() ?? []).toSorted((one, other) => nameOf(one).localeCompare(nameOf(other)));
    return measuredStores(byName, this.place()).map((store) => {
      const { distance_from_user: miles } = store;
      // The page around is told a number.
      return miles === undefined ? store : { ...store, distance_from_user: Number(miles) };
    });
  });
  protected readonly logo = computed(() => (isPicture(this.storeLogo()) ? this.storeLogo() : ''));

  constructor() {
    effect(() => {
      const id = this.webConfigId();
      // An absent or empty id loads nothing. Without untracked, signals read before the first
      // await of loadStores would become triggers of this effect too.
      if (id) untracked(() => void this.loadStores(id));
    });
  }

  protected selectedMerchant(merchant: ListedStore): void {
    this.onCurrentMerchantChanged.emit({ merchant, merchants: this.merchants() });
  }

  private async loadStores(id: string): Promise<void> {
    await this.load.run(async () => {
      const { merchant_configs: stores } = await this.network.getJSON<RawGlobalConfig>(restPath`web_data/${id}.json`);
      // An entry without a merchant adds nothing to the list, and an answer without
      // merchant_configs gives an empty one.
      const loaded = (stores ?? []).flatMap(({ merchant }) => (merchant ? listedStore(merchant as StoreRecord) : []));
      // Told from within the run, so the page hears of the stores in the order of the answer,
      // before the loader has them as its value.
      this.onMerchantsLoaded.emit(loaded);
      return loaded;
    });
  }
}
