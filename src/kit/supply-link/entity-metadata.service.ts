import { Injectable, computed, inject, signal } from '@angular/core';
import { Observable, Subject, firstValueFrom } from 'rxjs';
import { Logger } from '../../shared/logger';
import { isUnanswered, lineIsBack } from '../../shared/line';
import { localStore, sessionStore } from '../../shared/storage';
import { isUnderTestRunner } from '../../shared/test-runner';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { SupplyLinkData, SupplyLinkMetadata } from '../../core/configuration/global-config';
import { CustomerManager } from '../../core/customer/customer-manager';
import type { CustomerModel } from '../../core/models/customer';
import type { Identifier } from '../../core/models/product-record';
import { sameId } from '../../core/models/same-id';
import { RequestFailure, isRefusal } from '../../core/rest/request-outcome';
import { VornNetService } from '../../core/rest/vorn-net.service';

const MULTIPLE_CARTS = 'multiple_carts';

const cachePrefix = (merchantId: unknown) => `qz_supply_link_metadata_${merchantId}_`;

/** The local time to the minute, as it sorts. */
function timeStamp(now = new Date()): string {
  const [month, day, hours, minutes] = [now.getMonth() + 1, now.getDate(), now.getHours(), now.getMinutes()].map(
    (part) => String(part).padStart(2, '0'),
  );
  return `${now.getFullYear()}-${month}-${day} ${hours}:${minutes}`;
}

/**
 * What the store allows the business that the customer acts for. It is asked for again at every change of the customer;
 * until the answer comes, a copy from an earlier page of this browser tab stands in.
 */
@Injectable({ providedIn: 'root' })
export class EntityMetadataService {
  private readonly config = inject(ConfigManagerService);
  private readonly vornNet = inject(VornNetService);
  private readonly updates = new Subject<SupplyLinkData>();
  private readonly failures = new Subject<unknown>();
  private readonly customers = inject(CustomerManager);
  private latestRequest = 0;
  private lostRequests = 0;
  /** The business whose terms these are. The page comes with those of its customer. */
  private business?: Identifier;
  private readonly failure = signal<unknown>(undefined);
  /** Whether the latest request gave nothing. */
  readonly hasFailed = computed(() => this.failure() !== undefined);
  /** Nobody can say what the business may do here, as long as nothing asks again. */
  readonly isMissing = computed(() => this.hasFailed() && !this.config.hasSupplyLinkMetadata);
  /** The distributor doesn't know the store. A representative sees only stores that he knows. */
  readonly isRefused = computed(
    () => this.isMissing() && isRefusal(this.failure()) && !this.config.currentEntityUserType.isDistributorUser,
  );

  /** Every supply link that the server sends. */
  readonly metadataUpdated: Observable<SupplyLinkData> = this.updates.asObservable();

  constructor() {
    this.customers.follow((customer) => this.customerChanged(customer), true);
  }

  get linkMetaData(): SupplyLinkMetadata {
    return this.config.supplyLinkMetadata;
  }

  get allowReleaseFromStorage(): boolean {
    return Boolean(this.linkMetaData.allow_bill_and_store_release);
  }

  get allowPutInStorage(): boolean {
    return Boolean(this.linkMetaData.allow_bill_and_store_store);
  }

  get anyBillAndStore(): boolean {
    return this.allowReleaseFromStorage || this.allowPutInStorage;
  }

  get canPayInvoices(): boolean {
    return Boolean(this.linkMetaData.can_pay_invoices);
  }

  get hasLinkMetadata(): boolean {
    return !this.config.portfolioMode || Object.keys(this.linkMetaData).length > 0;
  }

  /** Resolves once it is known on what terms the business buys here. To wait after a failure asks again. */
  async whenKnown(): Promise<void> {
    if (!this.config.portfolioMode || this.config.hasSupplyLinkMetadata) return;
    const failed = firstValueFrom(this.failures).then((failure) => {
      throw failure;
    });
    if (this.isMissing()) this.retry();
    const known = this.config.waitForLinkMetadata().catch(() => {
      // Its own words are for developers.
      throw new RequestFailure(0);
    });
    await Promise.race([known, failed]);
  }

  retry(): void {
    this.customerChanged(this.customers.getCustomer());
  }

  customerChanged(customer: Pick<CustomerModel, 'merchant'>): void {
    const request = ++this.latestRequest;
    this.failure.set(undefined);
    const merchantId = customer.merchant?.id;
    if (merchantId == null) return;

    const prefix = cachePrefix(merchantId);
    const key = prefix + timeStamp();
    const cached = this.cachedKeys(prefix).at(-1);
    // A test that checks what the server's answer changes must not see the answer of the test before.
    const copy = cached && !isUnderTestRunner() ? sessionStore.getJson<SupplyLinkData>(cached) : undefined;
    // The terms of one business are never those of the next, whatever becomes of the request.
    const isOther = this.business !== undefined && !sameId(this.business, merchantId);
    this.business = merchantId;
    if (copy || isOther) this.useLink(copy);

    this.vornNet.Customer.getMerchantMetadata(this.config.actualEntity, merchantId, [], true).then(
      (link) => {
        // The customer may have switched to another store, or signed out, while this one was asked for.
        if (request === this.latestRequest) this.takeOver(link, prefix, key);
      },
      (failure: unknown) => {
        Logger.error('[EntityMetadataService] No supply link:', failure);
        if (request !== this.latestRequest) return;
        this.failure.set(failure);
        this.failures.next(failure);
        if (!isUnanswered(failure)) return;
        void lineIsBack(this.lostRequests++).then(() => {
          if (request === this.latestRequest) this.retry();
        });
      },
    );
  }

  /** Takes over a link that the server has sent to somebody else. */
  useLink(link?: SupplyLinkData): void {
    const record = this.config.config;
    if (record) record.supplyLinkData = link;
  }

  private takeOver(link: SupplyLinkData, prefix: string, key: string): void {
    this.lostRequests = 0;
    this.useLink(link);
    if (this.anyBillAndStore) localStore.set(MULTIPLE_CARTS, 'true');
    else localStore.remove(MULTIPLE_CARTS);
    this.cachedKeys(prefix).forEach((old) => sessionStore.remove(old));
    sessionStore.setJson(key, link);
    this.updates.next(link);
  }

  private cachedKeys(prefix: string): string[] {
    return sessionStore.keys().filter((key) => key.startsWith(prefix));
  }
}
