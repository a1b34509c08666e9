/*
 * Joins the chosen tab, month, store and search words into one filter and emits it whenever one of
 * them changes, the first time without any click. The choices are signals, selectedFilter is
 * computed from them, and an effect writes the state to the location hash before it emits. Outside
 * panels and the phone app the tab also follows the page's address: a click adds a history entry,
 * and going back selects the tab found there.
 */
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  output,
  signal,
} from '@angular/core';
import { faChevronLeft } from '@fortawesome/free-solid-svg-icons/faChevronLeft';
import { faChevronRight } from '@fortawesome/free-solid-svg-icons/faChevronRight';
import { faMagnifyingGlass } from '@fortawesome/free-solid-svg-icons/faMagnifyingGlass';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import type { MerchantConfiguration, MerchantRecord } from '../../../core/configuration/global-config';
import { IconComponent } from '../../../core/display/icon.component';
import { TabListComponent } from '../../../kit/tabs/tab-list.component';
import { UrlHashUtil } from '../../../kit/utilities/url-hash-util';
import { Logger } from '../../../shared/logger';
import { PageAddress } from '../../../shared/page-address';
import { type EventsFilterTab, eventTabs, getCalendarParams } from './event-filters';
import { EventsStoreSelectorComponent } from './events-store-selector.component';

/** Which events are shown: of which time, of which store, and with which words. The page's address keeps the tab. */
@Component({
  selector: 'qz-events-filter',
  imports: [EventsStoreSelectorComponent, IconComponent, TabListComponent],
  templateUrl: './events-filter.component.html',
  styleUrls: ['../../../kit/forms/text-field.css', './events-filter.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class EventsFilterComponent {
  /**
   * The stores to choose from.
   */
  readonly associatedMerchants = input<readonly MerchantConfiguration[]>([]);
  /** Of what stands under the tabs. */
  readonly panelId = input.required<string>();
  /** The page's address is about something else. */
  readonly isInPanel = input(false);
  readonly filterParams = output<EventsFilterTab>();

  private readonly isMobileApp = inject(ConfigManagerService).isMobileApp;
  protected readonly icons = { before: faChevronLeft, after: faChevronRight, search: faMagnifyingGlass };

  /**
   * Taken once, so tabs, month titles and ranges agree with each other even when the page stays
   * open past midnight.
   */
  private readonly now = new Date();
  protected readonly tabs = eventTabs(this.now);
  protected readonly titles = this.tabs.map(({ title }) => title);
  private readonly keepsTabInAddress = computed(() => !this.isMobileApp && !this.isInPanel());
  private readonly firstTab = computed(() => this.tabInAddress());
  /**
   * The place of the tab in tabs. It can be set by hand, and starts over from the address when
   * firstTab changes.
   */
  protected readonly current = linkedSignal(() => this.firstTab());
  /** A record, since an emptied box asks anew each time. */
  protected readonly search = linkedSignal(() => ({
    text: (!this.isInPanel() && new PageAddress().get('by-text')) || '',
  }));
  private readonly store = signal<MerchantRecord | undefined>(undefined);
  /** Nothing until the calendar was opened. */
  private readonly month = linkedSignal<number | undefined>(() =>
    this.isCalendar(this.firstTab()) ? this.now.getMonth() : undefined,
  );

  /**
   * The year stays that of now while the month runs on: month 12 of 2025 gives January 2026, and
   * -1 gives December 2024.
   */
  protected readonly monthTitle = computed(() =>
    new Date(this.now.getFullYear(), this.month() ?? 0).toLocaleString('en-US', { month: 'long', year: 'numeric' }),
  );

  /**
   * Later parts win over earlier ones, so the range of the calendar's month is the one that is
   * sent. Empty words and a store not chosen are left out altogether.
   */
  private readonly selectedFilter = computed<EventsFilterTab>(() => {
    const tab = this.tabs[this.current()]!;
    const [month, { text }, store, year] = [this.month(), this.search(), this.store(), this.now.getFullYear()];
    const calendar = tab.calendar && getCalendarParams(month ?? tab.calendar.month, year);
    return {
      ...tab,
      calendar,
      params: {
        ...(month !== undefined && { month, year }),
        ...tab.params,
        ...calendar,
        ...(text && { text }),
        ...(store && { merchant_ids: [store.id] }),
      },
    };
  });

  constructor() {
    effect(() => {
      const filter = this.selectedFilter();
      const { text } = this.search();
      const state = { event_state: filter.value, ...(text && { event_search: text }) };
      UrlHashUtil.setLocationHashParam('filter_params', { filter_params: state });
      this.filterParams.emit(filter);
    });
    // Uses open and not filterSelected, since going back must not add a new entry to the history.
    const follow = () => this.keepsTabInAddress() && this.open(this.tabInAddress());
    window.addEventListener('popstate', follow);
    inject(DestroyRef).onDestroy(() => window.removeEventListener('popstate', follow));
  }

  protected isCalendar(place = this.current()): boolean {
    return this.tabs[place]?.value === 'calendar';
  }

  /**
   * Choosing the current tab again does nothing, so it leaves no double entry in the history.
   */
  protected filterSelected(place: number): void {
    if (place === this.current()) return;
    this.open(place);
    if (!this.keepsTabInAddress()) return;
    window.history.pushState({}, '', new PageAddress().set('filter', this.tabs[place]!.value).url);
  }

  protected performSearch(text: string): void {
    // The same words again ask for nothing new. An empty text always sets a new record, which
    // counts as a change and emits the filter once more.
    if (text === '' || text !== this.search().text) this.search.set({ text });
  }

  protected handleSelectedStore(store: MerchantRecord): void {
    this.store.set(store);
  }

  protected changeMonth(step: number): void {
    // Goes below 0 and above 11 freely; the dates made from it carry the year.
    this.month.update((month = this.now.getMonth()) => month + step);
  }

  /** The calendar always opens on the present month. */
  private open(place: number): void {
    if (place === this.current()) return;
    this.current.set(place);
    // isCalendar reads the current tab, so this has to come after it was set.
    if (this.isCalendar()) this.month.set(this.now.getMonth());
  }

  /**
   * Without a filter in the address, or with an unknown one, findIndex gives -1 and the first tab
   * is taken. Only the unknown one is logged.
   */
  private tabInAddress(): number {
    const wanted = this.keepsTabInAddress() ? new PageAddress().get('filter') : undefined;
    const place = this.tabs.findIndex(({ value }) => value === wanted);
    if (wanted && place < 0) Logger.warn('Unsupported filter param', wanted);
    return Math.max(0, place);
  }
}
