/*
 * Loads a store's deals one page at a time and turns them into the nodes of a tile container for
 * display. The chosen tab and the zero-based page are signals that the query is built from, so the
 * handlers set them first and then fetch. The load object holds the outcome, and the container is
 * derived from its value. A new store or page size starts again at the first page.
 */
import {
  ChangeDetectionStrategy,
  Component,
  type ElementRef,
  computed,
  inject,
  input,
  numberAttribute,
  signal,
  viewChild,
} from '@angular/core';
import { faTag } from '@fortawesome/free-solid-svg-icons/faTag';
import { ContainerComponent } from '../../content';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { IconComponent } from '../../core/display/icon.component';
import type { ContainerRecord, DealRecord, Deals, NodeRecord } from '../../core/rest/answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { PaginationPagesComponent } from '../../kit/pagination/pagination-pages.component';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { whenKnown } from '../../kit/state/when-known';
import { TabListComponent } from '../../kit/tabs/tab-list.component';
import { Logger } from '../../shared/logger';

/** The tabs, each with the kinds of discount that it shows. */
const TABS = [
  ['All', ['coupons', 'rules']],
  ['Coupons', ['coupons']],
  ['Discounts', ['rules']],
] as const;

const asNode = (promotion: DealRecord): NodeRecord => ({
  type: 'deal',
  params: { promotion, width: 100, desktop_width: 25, right_space: 0 },
});

/**
 * Shared by all instances, so each gets its own id prefix: 'qz-deals-1-' for the first,
 * 'qz-deals-2-' for the next.
 */
let lists = 0;

/** What a store offers its customer for less, by kind and page by page. */
@Component({
  selector: 'qz-deals',
  imports: [
    ContainerComponent,
    IconComponent,
    LoadFailureComponent,
    PaginationPagesComponent,
    SpinnerComponent,
    TabListComponent,
  ],
  templateUrl: './deals.component.html',
  styleUrl: './deals.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DealsComponent {
  /** How many deals stand on one page. */
  readonly pageItemsLimit = input(8, { transform: (value: unknown) => numberAttribute(value, 8) });

  private readonly vornNet = inject(VornNetService);
  private readonly panel = viewChild.required<ElementRef<HTMLElement>>('panel');

  protected readonly icon = faTag;
  protected readonly panelId = `qz-deals-${++lists}-`;
  protected readonly titles = TABS.map(([title]) => title);
  protected readonly tab = signal(0);
  protected readonly currentPage = signal(0);
  protected readonly deals = latestLoad<Deals>(({ promotions }) => promotions.length === 0);
  protected readonly container = computed<ContainerRecord>(() => ({
    type: 'tiles',
    params: { show_container_title: false },
    nodes: this.deals.value()?.promotions.map(asNode),
  }));

  constructor() {
    const config = inject(ConfigManagerService);
    // The key holds store and page size, so a change of either gives a new one; without a
    // merchantId it stays falsy.
    whenKnown(
      () => config.merchantId && `${config.merchantId}, ${this.pageItemsLimit()} on a page`,
      () => {
        // A page index means another place under another size: page 2 starts at deal 16 with 8 on
        // a page, but at 8 with 4.
        this.currentPage.set(0);
        void this.fetchRelevantDeals();
      },
    );
  }

  /** A tab has fewer pages than another, so each begins with its first. */
  protected tabSelected(tab: number): void {
    if (tab === this.tab()) return;
    this.tab.set(tab);
    this.currentPage.set(0);
    void this.fetchRelevantDeals();
  }

  protected onPageChange(page: number): void {
    this.currentPage.set(page);
    void this.fetchRelevantDeals();
    // The link that was clicked makes room for the next page, which begins further up.
    const panel = this.panel().nativeElement;
    // Focus alone must not scroll, as the next line brings the panel into view.
    panel.focus({ preventScroll: true });
    panel.scrollIntoView();
  }

  private async fetchRelevantDeals(): Promise<void> {
    const limit = this.pageItemsLimit();
    // Page 2 with a limit of 8 skips 16. The limit is read once, so skip and limit agree.
    const query = { skip: this.currentPage() * limit, limit, reflected_discounts: TABS[this.tab()]![1] };
    await this.deals.run(async () => {
      try {
        const deals = await this.vornNet.getCustomerDeals(query);
        // The container maps promotions and the emptiness test reads its length, so an answer
        // without that array has to count as a failure.
        if (!Array.isArray(deals?.promotions)) throw new Error('The answer holds no deals');
        return deals;
      } catch (failure) {
        Logger.error('Deals fetching failed', failure);
        throw failure;
      }
    });
  }
}
