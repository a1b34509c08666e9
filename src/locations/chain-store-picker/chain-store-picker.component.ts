import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  booleanAttribute,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  signal,
  untracked,
} from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { Identifier } from '../../core/models/product-record';
import { sameId } from '../../core/models/same-id';
import { VornNetService } from '../../core/rest/vorn-net.service';
import type { Position } from '../../kit/maps/maps.service';
import { positionOf } from '../../kit/maps/position-of';
import { CoveredTopDirective } from '../../kit/display/covered-top.directive';
import { latestLoad } from '../../kit/state/latest-load';
import { readInput, readRecord } from '../../kit/state/record-input';
import { reloadPage } from '../../shared/leave-page';
import { Logger } from '../../shared/logger';
import type { PlaceAddress } from '../address/place-address';
import { CurrentStoreService } from '../current-store/current-store.service';
import { MapComponent } from '../map/map.component';
import { OfferTypesSelectorComponent } from '../map/offer-types-selector.component';
import { BusinessPickerSearchComponent } from '../store-search/business-picker-search.component';
import { BusinessCardComponent } from '../store-card/business-card.component';
import { StoreListComponent } from '../store-card/store-list.component';
import { offerTypeLabel } from '../store/offer-types';
import type { StoreRecord } from '../store/store-record';
import {
  type Branch,
  answeredBranches,
  branchPage,
  configuredBranches,
  filterBranches,
  getStoreLocatorURLBranch,
  unifyBranchName,
} from './branches';

const MOST_BRANCHES = 15;

/** The record, also from its JSON text; any other text is an address as somebody wrote it. */
function readPlace(value: PlaceAddress | string | null | undefined): PlaceAddress | string | undefined {
  const record = readRecord<PlaceAddress>(value)?.record;
  return (typeof record === 'object' ? record : value) || undefined;
}

/** Lets the shopper choose the store of the chain to buy from: in a list, and on a map beside it. */
@Component({
  selector: 'qz-chain-store-picker',
  imports: [
    BusinessCardComponent,
    BusinessPickerSearchComponent,
    MapComponent,
    OfferTypesSelectorComponent,
    StoreListComponent,
  ],
  templateUrl: './chain-store-picker.component.html',
  styleUrl: './chain-store-picker.component.css',
  host: { '[class.qz-app-map]': 'isAppMapMode()' },
  hostDirectives: [CoveredTopDirective],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ChainStorePickerComponent {
  /** Shows the stores on a map, too. Anything but "true" hides it. */
  readonly showMap = input(true, { transform: (value: unknown) => String(value).toLowerCase() === 'true' });
  /** Lists only stores that offer one of these: "pick_up", "delivery", "shipping". */
  readonly selectedOfferTypes = input<readonly string[], readonly string[] | string | null | undefined>([], {
    transform: (value) => readInput(value)?.record ?? [],
  });
  /** Gets the id of the chosen store, in place of shopping there from now on. */
  readonly onSelect = input<((id: Identifier) => unknown) | null>();
  /** The look of the phone app, which asks for the address and the offer type by itself. */
  readonly appMode = input(false, { transform: booleanAttribute });
  /** The store that the phone app shows. A web site remembers by itself where the shopper buys. */
  readonly appStoreId = input<Identifier | null>();
  /** Lists the stores near this address first. */
  readonly address = input<PlaceAddress | string | undefined, PlaceAddress | string | null | undefined>(undefined, {
    transform: readPlace,
  });

  private readonly config = inject(ConfigManagerService);
  private readonly network = inject(VornNetService);
  private readonly stores = inject(CurrentStoreService);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  protected readonly offerTypeLabel = offerTypeLabel;

  protected readonly offerTypes = linkedSignal(() => this.selectedOfferTypes());
  private readonly place = linkedSignal(() => this.address());
  protected readonly isAppMapMode = computed(() => this.showMap() && this.appMode());
  protected readonly isExpanded = signal(true);
  protected readonly isWide = signal(false);

  protected readonly load = latestLoad<{ readonly branches: readonly Branch[]; readonly location?: Position }>(
    () => false,
  );
  private readonly configured = computed(() => configuredBranches(this.config.merchants));
  private readonly branches = computed(() => this.load.value()?.branches ?? this.configured());
  private readonly currentId = computed(() => (this.appMode() ? this.appStoreId() : this.stores.current()?.id));
  protected readonly currentBranch = computed(() =>
    this.configured().find((branch) => sameId(branch.id, this.currentId())),
  );

  private readonly matches = computed(() =>
    filterBranches(this.branches(), this.offerTypes(), this.currentBranch()?.id),
  );
  /** The app shows all of them rather than none. */
  protected readonly noFilteredBranchesResults = computed(
    () => this.appMode() && this.offerTypes().length > 0 && !this.matches().length,
  );
  protected readonly filteredBranches = computed(() =>
    this.noFilteredBranchesResults() ? filterBranches(this.branches(), [], this.currentBranch()?.id) : this.matches(),
  );

  /** Where the stores are looked for. */
  protected readonly addressLocation = computed(() => positionOf(this.place()) ?? this.load.value()?.location);
  /** The server says where it has looked, if it knows the place. */
  protected readonly searchProblem = computed(() =>
    this.load.state() === 'ready' && !this.addressLocation() && this.place() !== this.address()
      ? 'We could not find this zip code.'
      : '',
  );
  private readonly focused = linkedSignal<Position | undefined, Position | undefined>({
    source: this.addressLocation,
    computation: () => undefined,
  });
  protected readonly mapCenter = computed(
    () => this.focused() ?? this.addressLocation() ?? positionOf(this.currentBranch() ?? this.branches()[0]),
  );

  constructor() {
    this.followWidth();
    void this.selectFromPath();
    effect(() => {
      const [address, offerTypes] = [this.place(), this.offerTypes()];
      untracked(() => {
        if (address) void this.load.run(() => this.fetchBranchesByAddressAndOfferTypes(address, offerTypes));
        else this.load.clear();
      });
    });
  }

  protected onAddressChange(address: PlaceAddress | string | undefined): void {
    this.place.set(address || undefined);
  }

  protected centerMapOnBranch(branch: StoreRecord): void {
    const position = positionOf(branch);
    if (position) this.focused.set(position);
  }

  protected toggle(): void {
    this.isExpanded.update((isExpanded) => !isExpanded);
  }

  protected selectBranch(branch: StoreRecord): void {
    const select = this.onSelect();
    if (select) {
      select(branch.id);
      return;
    }
    // The new page begins where this one was left. The chosen store stands on top.
    this.host.scrollIntoView();
    const named = getStoreLocatorURLBranch();
    void this.stores.shopAt(branch, named && named !== unifyBranchName(branch.name) ? branchPage(branch) : undefined);
  }

  /** A link may name the branch to shop at. Of two with one name, the shopper's own stays. */
  private async selectFromPath(): Promise<void> {
    const named = getStoreLocatorURLBranch();
    const stored = await this.stores.read();
    const branches = this.configured().filter(({ name }) => named === unifyBranchName(name));
    const branch = branches.at(-1);
    if (!branch || branches.some(({ id }) => sameId(id, stored?.id))) return;
    // Where nothing is remembered, the next page would pick it again, for ever.
    if (await this.stores.pick(branch)) reloadPage();
  }

  private async fetchBranchesByAddressAndOfferTypes(address: PlaceAddress | string, offerTypes: readonly string[]) {
    try {
      const answer = await this.network.preferredMerchants({
        address,
        merchantIds: this.configured().map(({ id }) => id),
        currentMerchantId: this.currentId(),
        offerTypes,
        limit: MOST_BRANCHES,
      });
      return { branches: answeredBranches(answer), location: positionOf(answer.location) };
    } catch (failure) {
      Logger.error('[loadOfferTypesByAddressError]', failure);
      throw failure;
    }
  }

  private followWidth(): void {
    const wide = window.matchMedia('(width >= 768px)');
    const follow = () => this.isWide.set(wide.matches);
    follow();
    wide.addEventListener('change', follow);
    inject(DestroyRef).onDestroy(() => wide.removeEventListener('change', follow));
  }
}
