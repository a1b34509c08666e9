import { ChangeDetectionStrategy, Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { faBagShopping } from '@fortawesome/free-solid-svg-icons/faBagShopping';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { CustomerManager } from '../../core/customer/customer-manager';
import { IconComponent } from '../../core/display/icon.component';
import type { OrderRecord } from '../../core/rest/answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { LoginHintComponent } from '../../kit/display/login-hint.component';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { ProfilePageService } from '../../kit/navigation/profile-page.service';
import { debounced } from '../../kit/state/debounced';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { ObserveVisibilityDirective } from '../../product';
import { Logger } from '../../shared/logger';
import { ProfilePageSearchComponent } from '../lists/header/profile-page-search.component';
import { OrderHistoryCardComponent } from './order-history-card.component';
import { withoutSign } from '../lists/search/without-sign';
import { sameId } from '../../core/models/same-id';

const PAGE_SIZE = 5;
const PAUSE_MS = 500;

interface FoundOrders {
  readonly orders: readonly OrderRecord[];
  /** Where the page begins that came last. */
  readonly skip: number;
  readonly query: string;
  /** How many there are, where the server tells it. */
  readonly total?: number;
}

/** All that a customer has ordered, the newest first. More arrives as he scrolls. */
@Component({
  selector: 'qz-order-history',
  imports: [
    IconComponent,
    LoadFailureComponent,
    LoginHintComponent,
    ObserveVisibilityDirective,
    OrderHistoryCardComponent,
    ProfilePageSearchComponent,
    SpinnerComponent,
  ],
  templateUrl: './order-history.component.html',
  styleUrl: './order-history.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderHistoryComponent {
  private readonly vornNet = inject(VornNetService);
  private readonly config = inject(ConfigManagerService);
  private readonly customers = inject(CustomerManager);
  private readonly profile = inject(ProfilePageService);

  protected readonly isMobileApp = this.config.isMobileApp;
  protected readonly bag = faBagShopping;

  /** The text in the search box; what is on screen may still answer an earlier one. */
  protected readonly query = signal('');
  protected readonly load = latestLoad<FoundOrders>(({ orders }) => !orders.length);
  protected readonly orders = computed(() => this.load.value()?.orders ?? []);
  protected readonly ready = computed(() => ['ready', 'empty'].includes(this.load.state()));
  protected readonly hasFailed = computed(() => this.load.state() === 'failed');
  /** Once there was something to search in, the box stays: somebody may be typing in it. */
  protected readonly canSearch = signal(false);
  /** The server tells no total on the web, so pages are asked for until one brings nothing. */
  private readonly mayHaveMore = computed(() => {
    const { orders = [], skip = 0 } = this.load.value() ?? {};
    return skip < orders.length && orders.length >= PAGE_SIZE;
  });
  protected readonly canFetchMore = computed(() => this.ready() && this.mayHaveMore());

  /** The customer and business of these orders. What else becomes known of him later is no reason to load them again. */
  private readonly buyer = computed(
    () => {
      const { isReady, isLoggedIn, id, merchant } = this.customers.getCustomer();
      return { isReady, isLoggedIn, key: `${id ?? ''} for ${merchant?.id ?? ''}` };
    },
    { equal: (one, other) => one.isReady === other.isReady && one.key === other.key },
  );
  protected readonly isLoggedOut = computed(() => this.buyer().isReady && !this.buyer().isLoggedIn);

  private readonly reset = debounced(PAUSE_MS, () => this.start());

  constructor() {
    effect(() => {
      const { isReady, isLoggedIn } = this.buyer();
      untracked(() => {
        this.load.clear();
        this.canSearch.set(false);
        this.query.set('');
        if (isReady && isLoggedIn) this.start();
      });
    });
    effect(() => {
      const { orders, total } = this.load.value() ?? {};
      // The number of those that have arrived so far would read like that of all.
      const count = this.mayHaveMore() ? total : orders?.length;
      untracked(() => {
        this.profile.setItemsCount(count);
        if (orders?.length) this.canSearch.set(true);
      });
    });
  }

  protected search(text: string): void {
    this.query.set(text);
    this.reset();
  }

  protected fetchMore(): void {
    const { skip = 0 } = this.load.value() ?? {};
    if (this.canFetchMore()) this.loadPage(skip + PAGE_SIZE);
  }

  private start(): void {
    this.load.clear();
    this.loadPage(0);
  }

  private loadPage(skip: number): void {
    const before = this.load.value();
    const query = before?.query ?? withoutSign(this.query());
    void this.load.run(async () => {
      try {
        const { actualEntity, isMobileApp } = this.config;
        const answer = await this.vornNet.orderHistory.fetchOrders(actualEntity, skip, PAGE_SIZE, query, isMobileApp);
        const { orders: page, orders_count: total } = 'orders' in answer ? answer : { orders: answer };
        const known = before?.orders ?? [];
        // One that was placed meanwhile has moved the others on by one.
        const more = page.filter((order) => !known.some(({ id }) => sameId(id, order.id)));
        return { orders: [...known, ...more], skip, query, total };
      } catch (failure) {
        Logger.error('[order history] getOrdersError', failure);
        throw failure;
      }
    });
  }
}
