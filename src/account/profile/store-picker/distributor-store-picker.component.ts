/*
 * Lists the businesses that a user can buy for, narrowed by a search text, and switches to the one
 * he picks. An effect searches again when the customer's identifier or the text changes; the load
 * keeps what was found, and the list is sorted from it with the current business first. A choice
 * takes two steps in a fixed order: the server switches, then the page follows. In a browser the
 * page follows by reloading, in the mobile app by renewing customer, cart and terms in place.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, signal, untracked } from '@angular/core';
import { CartManager } from '../../../core/cart/cart-manager';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import { CustomerManager } from '../../../core/customer/customer-manager';
import { CustomerModel } from '../../../core/models/customer';
import type { CustomerMerchant } from '../../../core/models/customer-record';
import { sameId } from '../../../core/models/same-id';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { ToastService } from '../../../core/toasts/toast.service';
import { ContentLoadingPlaceholderComponent } from '../../../kit/display/content-loading-placeholder.component';
import { latestLoad } from '../../../kit/state/latest-load';
import { LoadFailureComponent } from '../../../kit/state/load-failure.component';
import { EntityMetadataService } from '../../../kit/supply-link/entity-metadata.service';
import { BusinessCardComponent, BusinessPickerSearchComponent, type StoreRecord } from '../../../locations';
import { errorText } from '../../../shared/error-text';
import { reloadPage } from '../../../shared/leave-page';
import { Logger } from '../../../shared/logger';

const MERCHANT_ONLY_FIELDS = ['name', 'address', 'phone_number', 'nickname', 'display_name', 'premise_type'];
const RANSACK_FIELDS = ['name', 'phone_number', 'dba_name'];
/**
 * Kept apart from the fields above because the request takes them as a criterion of its own.
 */
const SUPPLY_LINK_RANSACK_FIELDS = ['external_account_id'];

/** The same record is a store for its card, and for the customer the business that he acts for. */
interface Business {
  readonly store: StoreRecord;
  readonly merchant: CustomerMerchant & { readonly display_name?: string };
}

/**
 * Builds a Ransack query that matches when at least one field contains the text. The fields name
 * and dba_name with the text oak give { m: 'or', name_cont: 'oak', dba_name_cont: 'oak' }.
 */
const anyOf = (fields: readonly string[], text: string) => ({
  m: 'or',
  ...Object.fromEntries(fields.map((field) => [`${field}_cont`, text])),
});

/** Where a user who buys for several businesses chooses for which one he does. */
@Component({
  selector: 'qz-distributor-store-picker',
  imports: [
    BusinessCardComponent,
    BusinessPickerSearchComponent,
    ContentLoadingPlaceholderComponent,
    LoadFailureComponent,
  ],
  template: `
    <qz-business-picker-search searchMode="text" [inlineMode]="false" (onTextChange)="search($event)" />
    @if (load.state() === 'failed') {
      <qz-load-failure [reason]="load.error()" (again)="load.retry()" />
    } @else if (load.state() === 'ready' || load.state() === 'empty') {
      <div class="qz-businesses" [class.qz-waiting]="isSwitching()" [attr.aria-busy]="isSwitching()">
        @for (business of businesses(); track business.store.id) {
          <qz-business-card
            hideContactActions
            accessorKeyword="Select"
            [business]="business.store"
            [isCurrent]="isCurrent(business)"
            [shouldShowBusinessHours]="false"
            [shouldShowFocusLocation]="false"
            (onSelect)="select(business)"
          />
        } @empty {
          <p role="status">No results for the selected filters</p>
        }
      </div>
    } @else {
      <qz-content-loading-placeholder amountOfNodesToRender="3" />
    }
  `,
  styles: `
    :host,
    .qz-businesses {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--qz-space-4);
    }
    .qz-businesses {
      max-height: 70vh;
      padding: 4px;
      overflow: auto;
    }
    .qz-waiting {
      opacity: 0.5;
      pointer-events: none;
    }
    p {
      margin: 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DistributorStorePickerComponent {
  private readonly carts = inject(CartManager);
  private readonly config = inject(ConfigManagerService);
  private readonly customers = inject(CustomerManager);
  private readonly terms = inject(EntityMetadataService);
  private readonly toasts = inject(ToastService);
  private readonly vornNet = inject(VornNetService);

  /**
   * A computed value of its own, so that a change elsewhere in the customer's record doesn't start
   * a new search: dependents are told only when the identifier itself differs.
   */
  private readonly customerId = computed(() => this.customers.getCustomer().id);
  private readonly searchValue = signal('');
  protected readonly load = latestLoad<readonly Business[]>();
  /**
   * Sorts a copy, because sort works in place and the loaded list is readonly. For the current
   * business against another the comparison gives 0 - 1 = -1, which moves it to the front. Two
   * others give 0 and keep the order in which the server sent them, as the sort is stable.
   */
  protected readonly businesses = computed(() =>
    [...(this.load.value() ?? [])].sort((one, other) => Number(this.isCurrent(other)) - Number(this.isCurrent(one))),
  );
  protected readonly isSwitching = signal(false);

  constructor() {
    effect(() => {
      // Both signals are read here, outside untracked, which makes them the dependencies of the
      // effect.
      const [id, text] = [this.customerId(), this.searchValue()];
      // No search runs until the customer has an identifier. Signals read while the load starts
      // stay out of the effect's dependencies; otherwise the search could set itself off again.
      if (id !== undefined) untracked(() => void this.load.run(() => this.find(id, text)));
    });
  }

  protected search(event: Event): void {
    this.searchValue.set((event.target as HTMLInputElement).value);
  }

  protected isCurrent({ store: { id } }: Business): boolean {
    return sameId(id, this.customers.getCustomer().merchant?.id);
  }

  /** One at a time, or page and server might act for different businesses. */
  protected async select(business: Business): Promise<void> {
    // No await stands between reading the flag and setting it, so a second choice made in the
    // meantime finds it set and is dropped.
    if (this.isSwitching()) return;
    this.isSwitching.set(true);
    try {
      // The server has to go first: when this step fails, the catch is reached before the page has
      // taken over the new business.
      await this.switchServer(business.merchant);
      await this.actFor(business.merchant);
    } catch (failure) {
      Logger.error('[DistributorStorePickerComponent] Error selecting store', failure);
      this.toasts.error(errorText(failure));
    }
    // Reached after a failure too, so that the user can choose again.
    this.isSwitching.set(false);
  }

  /** When only the answer is lost, the server would do for the new business what the page still does for the old one. */
  private switchServer({ id }: CustomerMerchant): Promise<unknown> {
    const { Customer: calls } = this.vornNet;
    // Besides the request itself, this hands over a way to find out whether it took effect: the
    // current user is fetched afresh and his merchant is compared with the wanted one.
    return this.customers.sendOrFind(
      `buying for ${id}`,
      () => calls.switchToEntity(this.customerId(), id),
      async () => sameId(new CustomerModel(await calls.getCurrentUser()).merchant?.id, id),
    );
  }

  private async find(userId: string | number, text: string): Promise<readonly Business[]> {
    // The criteria are added only when there is a text. Without one the request goes out
    // unfiltered and asks just for the listed fields.
    const found = await this.vornNet.Customer.getAssociatedMerchants(userId, {
      onlyFields: MERCHANT_ONLY_FIELDS,
      ...(text && {
        ransackCriteria: anyOf(RANSACK_FIELDS, text),
        supplyLinkRansackCriteria: anyOf(SUPPLY_LINK_RANSACK_FIELDS, text),
      }),
    });
    // The card gets a shallow copy, while merchant remains the object from the answer, which is
    // what the later switch works with.
    return found.map((merchant) => ({ merchant, store: { ...merchant } as StoreRecord }));
  }

  private async actFor(business: Business['merchant']): Promise<void> {
    const { id, address, license_number, phone_number, dba_name, license_expiration_date, premise_type } = business;
    const customer = new CustomerModel(this.customers.getCustomer());
    // Only the fields named here go over to the customer. A display_name takes the place of the
    // name where there is one.
    customer.merchant = {
      id,
      name: business.display_name ?? business.name,
      address,
      license_number,
      phone_number,
      dba_name,
      license_expiration_date,
      premise_type,
      type: 'merchant',
    };
    // Done before the two ways part, since both hand this customer on.
    if (this.config.currentEntityUserType.isDistributorUser) customer.storeActingAsEntity();
    // In a browser the customer is stored before the reload, and the page then starts anew, so the
    // steps below aren't needed there.
    if (!this.config.isMobileApp) {
      this.customers.updateCustomer(customer);
      reloadPage();
      return;
    }
    // Without a reload the parts that depend on the business are renewed one by one. The customer
    // comes first and is awaited, so that cart and terms are renewed only after he has changed.
    await this.customers.afterCustomerSignIn(customer);
    const { merchantId } = this.config;
    if (merchantId !== undefined) this.carts.loadFromRemote(merchantId, true);
    this.terms.customerChanged(customer);
  }
}
