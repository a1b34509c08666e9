import {
  ChangeDetectionStrategy,
  Component,
  computed,
  inject,
  input,
  linkedSignal,
  output,
  signal,
} from '@angular/core';
import { faLocationDot } from '@fortawesome/free-solid-svg-icons/faLocationDot';
import { faMagnifyingGlass } from '@fortawesome/free-solid-svg-icons/faMagnifyingGlass';
import { faXmark } from '@fortawesome/free-solid-svg-icons/faXmark';
import { IconComponent } from '../../core/display/icon.component';
import { ClickOutsideDirective } from '../../kit/display/click-outside.directive';
import { MapsService, type PlacePrediction, type Position } from '../../kit/maps/maps.service';
import { debounced } from '../../kit/state/debounced';
import { latestLoad } from '../../kit/state/latest-load';
import { isBlank } from '../../kit/utilities/blank';
import { Logger } from '../../shared/logger';
import { notFoundText } from '../address/place-address';
import { merchantTypeIcon } from '../store-status/merchant-type-icon';
import { StoresListService, type SupplyQuery } from '../store-lists/stores-list.service';
import type { ListedStore } from '../store/listed-store';
import { HighlightComponent } from '../../kit/display/highlight.component';

const PAUSE_MS = 300;
const STORES = 5;

/** A place as the maps service knows it, with its position and its address as a text. */
export type FoundPlace = google.maps.GeocoderResult & Position & { readonly stringAddress: string };

/** A box that offers places, and stores that have what is looked for, while one types. */
@Component({
  selector: 'qz-search-auto-complete',
  imports: [ClickOutsideDirective, HighlightComponent, IconComponent],
  templateUrl: './search-auto-complete.component.html',
  styleUrl: './search-auto-complete.component.css',
  host: { '[class.use-border]': 'useBorder()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SearchAutoCompleteComponent {
  /** By which products stores are searched; without it there are only places. */
  readonly queryParams = input<SupplyQuery | null>();
  readonly placeHolder = input('Search store or address...');
  /** A border in place of the shadow. */
  readonly useBorder = input(false);
  /** Enter chooses the first suggestion, or the place that was typed, because nobody searches by the text itself. */
  readonly onlySuggestions = input(false);

  /** By what the stores around are searched already. */
  readonly text = input('');

  readonly onPlaceSelection = output<FoundPlace>();
  readonly onMerchantSelection = output<ListedStore>();
  /** The text that was sent with Enter, or an empty one once the box was emptied. */
  readonly onManualSelection = output<string>();

  private readonly maps = inject(MapsService);
  private readonly stores = inject(StoresListService);
  protected readonly icons = { search: faMagnifyingGlass, clear: faXmark, place: faLocationDot };
  protected readonly iconOf = merchantTypeIcon;

  /** Begins with the text of the search, and ends with it, unless something else was written meanwhile. */
  protected readonly typed = linkedSignal<string, string>({
    source: this.text,
    computation: (text, before) => text || (before && before.value !== before.source ? before.value : ''),
  });
  /** What the suggestions are for. */
  protected readonly searchTerm = signal('');
  private readonly foundPlaces = latestLoad<readonly PlacePrediction[]>();
  private readonly foundStores = latestLoad<readonly ListedStore[]>();
  protected readonly places = computed(() => this.foundPlaces.value() ?? []);
  protected readonly merchants = computed(() => this.foundStores.value() ?? []);
  /** Why what was typed is no place. */
  protected readonly problem = signal('');
  protected readonly shouldShowList = computed(() => this.places().length + this.merchants().length > 0);

  private readonly commitSoon = debounced(PAUSE_MS, (text: string) => {
    // Something was chosen or sent meanwhile.
    if (text === this.typed() && text !== this.searchTerm()) this.onSearchTermChanged(text);
  });

  protected onType(text: string): void {
    const before = this.typed();
    this.problem.set('');
    this.typed.set(text);
    this.commitSoon(text);
    if (text || !before) return;
    this.clearResults();
    this.onManualSelection.emit('');
  }

  protected onEnter(): void {
    const text = this.typed().trim();
    // Suggestions may still be those for what was typed before.
    const isAnswered = this.searchTerm() === this.typed() && this.foundPlaces.state() !== 'loading';
    const [place] = isAnswered ? this.places() : [];
    const [store] = isAnswered ? this.merchants() : [];
    if (!this.onlySuggestions()) {
      if (text) this.onManualSelection.emit(text);
    } else if (place) return void this.selectPlace(place);
    else if (store) return this.selectMerchant(store);
    else if (text) return void this.takePlace({ address: text });
    this.clearResults();
  }

  protected onEscape(event: Event): void {
    // With nothing to close here, the key is meant for the dialog around.
    if (!this.typed()) return;
    event.stopPropagation();
    this.reset();
    // A search that nobody sees must not go on.
    if (this.text()) this.onManualSelection.emit('');
  }

  clearSearch(): void {
    this.reset();
    this.onManualSelection.emit('');
  }

  /** Empties the box without a word. */
  reset(): void {
    this.typed.set('');
    this.clearResults();
  }

  clearResults(): void {
    this.searchTerm.set(this.typed());
    this.problem.set('');
    this.foundPlaces.clear();
    this.foundStores.clear();
  }

  protected selectPlace({ description, place_id }: PlacePrediction): Promise<void> {
    this.typed.set(description);
    return this.takePlace({ placeId: place_id });
  }

  private async takePlace(request: google.maps.GeocoderRequest): Promise<void> {
    const text = this.typed();
    this.clearResults();
    let reason = notFoundText(text);
    try {
      const place = await this.maps.geocode(request);
      // The shopper may look for something else by now.
      if (this.typed() !== text) return;
      if (place) {
        const { location } = place.geometry;
        const found = { lat: location.lat(), lng: location.lng(), stringAddress: place.formatted_address };
        return this.onPlaceSelection.emit({ ...place, ...found });
      }
    } catch (failure) {
      Logger.error('The place could not be looked up', failure);
      reason = 'We could not look this address up. Please try again.';
    }
    if (this.typed() === text) this.problem.set(reason);
  }

  protected selectMerchant(store: ListedStore): void {
    this.reset();
    this.onMerchantSelection.emit(store);
  }

  private onSearchTermChanged(term: string): void {
    this.searchTerm.set(term);
    if (!term) return this.clearResults();
    if (!this.maps.isSwitchedOff) void this.foundPlaces.run(() => this.maps.predict(term, { onlyAddresses: true }));
    const query = this.queryParams();
    if (!query || isBlank(query)) return;
    void this.foundStores.run(() =>
      this.stores.getByProductsSupply({ ...query, entities_params: { text: term } }, STORES),
    );
  }
}
