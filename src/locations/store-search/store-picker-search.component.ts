import { NgTemplateOutlet } from '@angular/common';
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  type TemplateRef,
  afterNextRender,
  computed,
  inject,
  input,
  linkedSignal,
  model,
  output,
  signal,
  viewChild,
} from '@angular/core';
import { faBars } from '@fortawesome/free-solid-svg-icons/faBars';
import { faChevronLeft } from '@fortawesome/free-solid-svg-icons/faChevronLeft';
import { faMapLocationDot } from '@fortawesome/free-solid-svg-icons/faMapLocationDot';
import { IconComponent } from '../../core/display/icon.component';
import type { Identifier } from '../../core/models/product-record';
import { sameId } from '../../core/models/same-id';
import type { LatestLoad } from '../../kit/state/latest-load';
import { ObserveVisibilityDirective } from '../../product';
import { StoreListComponent } from '../store-card/store-list.component';
import type { SupplyQuery } from '../store-lists/stores-list.service';
import { MerchantSearchItemComponent } from '../store-status/merchant-search-item.component';
import type { ListedStore } from '../store/listed-store';
import { type FoundPlace, SearchAutoCompleteComponent } from './search-auto-complete.component';

/** The rest of a long list follows when one scrolls there. */
const ROWS_AT_A_TIME = 30;

/**
 * The search of a store picker over the list of its stores. Beside a map it is a panel that opens and closes, and has a
 * second page with the card of the chosen store.
 */
@Component({
  selector: 'qz-store-picker-search',
  imports: [
    IconComponent,
    MerchantSearchItemComponent,
    NgTemplateOutlet,
    ObserveVisibilityDirective,
    SearchAutoCompleteComponent,
    StoreListComponent,
  ],
  templateUrl: './store-picker-search.component.html',
  styleUrl: './store-picker-search.component.css',
  host: { '[class.qz-inline]': 'card()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StorePickerSearchComponent {
  readonly merchants = input.required<readonly ListedStore[]>();
  /** How the stores come: it says when they are late, missing or failed. */
  readonly load = input.required<LatestLoad<unknown>>();
  readonly currentMerchantId = input<Identifier>();
  readonly queryParams = input<SupplyQuery | null>();
  /** The store's card, for the second page: with it, this is a panel beside a map. */
  readonly card = input<TemplateRef<unknown>>();
  readonly canShowOnMap = input(false);
  /** The text by which the stores were found. */
  readonly searchTerm = input('');

  /** Whether the panel is open. */
  readonly scrollerOpen = model(false);
  readonly onShowOnMap = output();
  readonly onMerchantSelection = output<ListedStore>();
  readonly onPlaceSelection = output<FoundPlace>();
  readonly onManualSelection = output<string>();

  private readonly injector = inject(Injector);
  private readonly panel = viewChild<ElementRef<HTMLElement>>('panel');
  private readonly box = viewChild.required(SearchAutoCompleteComponent);
  protected readonly icons = { list: faBars, back: faChevronLeft, map: faMapLocationDot };
  readonly showingMerchantCard = signal(false);
  private readonly numberOfRows = linkedSignal({ source: () => this.merchants(), computation: () => ROWS_AT_A_TIME });
  protected readonly rows = computed(() => this.merchants().slice(0, this.numberOfRows()));
  protected readonly none = computed(() =>
    this.merchants().length ? undefined : 'Sorry, your search did not match any of our stores.',
  );
  protected readonly isSelected = ({ id }: ListedStore) => sameId(id, this.currentMerchantId());

  /** Opens the panel at the chosen store. */
  showMerchantCard(): void {
    if (!this.card()) return;
    this.scrollerOpen.set(true);
    this.showingMerchantCard.set(true);
  }

  showMerchantsList(): void {
    this.showingMerchantCard.set(false);
  }

  protected toggleScroller(): void {
    if (this.showingMerchantCard()) this.showMerchantsList();
    else this.scrollerOpen.update((isOpen) => !isOpen);
  }

  protected manualSearch(text: string): void {
    this.showMerchantsList();
    // What was found has to be seen.
    if (text && this.card()) this.scrollerOpen.set(true);
    this.onManualSelection.emit(text);
  }

  protected selectMerchant(store: ListedStore): void {
    this.box().reset();
    this.onMerchantSelection.emit(store);
    if (!this.card()) return;
    this.showMerchantCard();
    // The row, which had the focus, is gone.
    const write = () => this.panel()?.nativeElement.focus({ preventScroll: true });
    afterNextRender({ write }, { injector: this.injector });
  }

  protected showMoreRows(): void {
    this.numberOfRows.update((number) => number + ROWS_AT_A_TIME);
  }
}
