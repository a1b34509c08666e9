import {
  CUSTOM_ELEMENTS_SCHEMA,
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  untracked,
} from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { Identifier, Product } from '../../core/models/product';
import type { ContainerRecord } from '../../core/rest/answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { BrowserUtil } from '../../core/utilities/browser-util';
import { DomUtil } from '../../core/utilities/dom-util';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { MarketplaceService } from '../../kit/merchant/marketplace.service';
import { debounced } from '../../kit/state/debounced';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';

/** What the page itself needs comes first. */
const PATIENCE_MS = 1000;
/** What only rushes past while somebody scrolls does not count. */
const SEEN_MS = 300;
/** Above the window counts as seen: who goes straight to the end of the page is not to find a gap there. */
const WINDOW_AND_ABOVE = { root: document, rootMargin: '1000000px 0px 0px 0px' };

const NOTHING: ContainerRecord = { type: '', params: {} };

/** What the store shows below a product: related ones, its categories, the customers' reviews. */
@Component({
  selector: 'qz-product-page-browse-categories',
  imports: [LoadFailureComponent, SpinnerComponent],
  template: `@if (isShown()) {
    <hr />
    @switch (load.state()) {
      @case ('failed') {
        <qz-load-failure [reason]="load.error()" (again)="load.retry()" />
      }
      @case ('ready') {
        <qz-elements.container [container]="load.value()!" />
      }
      @default {
        <qz-spinner role="status" aria-label="Loading" />
      }
    }
  }`,
  styles: `
    :host {
      display: grid;
      grid-template-columns: minmax(0, 1fr);
      gap: var(--qz-space-5);
    }
    hr {
      width: 100%;
      margin: var(--qz-space-5) 0 0;
      border: 0;
      border-top: 1px solid var(--qz-line-color);
    }
    qz-spinner {
      justify-self: center;
      font-size: 40px;
    }
  `,
  // Content lies in a higher room, and loads when somebody has scrolled here.
  schemas: [CUSTOM_ELEMENTS_SCHEMA],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductPageBrowseCategoriesComponent {
  readonly product = input<Product | null>();
  readonly merchantId = input<Identifier | null>();
  /** Shows the store's container before the shopper has scrolled to it. */
  readonly shouldRenderCategoriesImmediately = input(false);

  private readonly vornNet = inject(VornNetService);
  private readonly marketplace = inject(MarketplaceService);
  protected readonly config = inject(ConfigManagerService);

  protected readonly isBrowseCategoriesVisable = linkedSignal<boolean, boolean>({
    source: () => this.config.isMobileApp || this.shouldRenderCategoriesImmediately(),
    computation: (isWanted, before) => isWanted || Boolean(before?.value),
  });

  protected readonly load = latestLoad<ContainerRecord>((container) => !container?.type);
  /** The answers by what was asked: who goes back to an option sees its container at once. */
  private readonly containerCache = new Map<string, Promise<ContainerRecord>>();
  private timer?: ReturnType<typeof setTimeout>;

  private readonly optionId = computed(() => this.product()?.currentOptionId);
  private readonly productId = computed(() => this.product()?.id);

  protected readonly isShown = computed(
    () =>
      Boolean(this.config.productPageDisplayConfig.showBrowseCategories) &&
      this.isBrowseCategoriesVisable() &&
      this.hasPlace() &&
      this.load.state() !== 'empty',
  );
  private readonly hasPlace = computed(() => this.productId() != null && this.merchantId() != null);

  constructor() {
    effect(() => {
      this.productId();
      this.optionId();
      this.merchantId();
      untracked(() => this.scheduleProductContainerPull(PATIENCE_MS));
    });
    inject(DestroyRef).onDestroy(() => clearTimeout(this.timer));
    this.watchPlace();
  }

  /** The shopper has chosen another option, and does not wait for the rest of the page any more. */
  fetchContainerForCurrentOption(): void {
    this.scheduleProductContainerPull(0);
  }

  /** The reviews may be part of a container that has yet to come, or stand elsewhere on the page. */
  scrollToCustomerReviewsElement(): void {
    DomUtil.scrollToElement('.customer-reviews-main-root-container', 'start', (reviews) =>
      reviews.querySelector<HTMLElement>('[tabindex]')?.focus({ preventScroll: true }),
    );
  }

  private watchPlace(): void {
    const place = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const settle = debounced(SEEN_MS, (isSeen: boolean) => {
      if (!isSeen) return;
      watcher.disconnect();
      this.isBrowseCategoriesVisable.set(true);
    });
    const watcher = new IntersectionObserver((changes) => settle(changes.at(-1)!.isIntersecting), WINDOW_AND_ABOVE);
    watcher.observe(place);
    inject(DestroyRef).onDestroy(() => watcher.disconnect());
  }

  private scheduleProductContainerPull(delay: number): void {
    clearTimeout(this.timer);
    this.timer = setTimeout(() => this.getProductContainer(), delay);
  }

  private getProductContainer(): void {
    const [productId, merchantId, option_id] = [this.productId(), this.merchantId(), this.optionId()];
    if (productId == null || merchantId == null) return;
    const params = {
      show_related_products: true,
      qz_request_flag_render_browse_categories_for_single_option_id: true,
      render_merchant_defined_section: true,
      option_id,
      merchant_ids: this.marketplace.marketplaceMerchantIds,
    };
    const key = JSON.stringify([productId, merchantId, params]);
    void this.load.run(() => {
      const known = this.containerCache.get(key);
      if (known) return known;
      // Crawlers are to read the product, and the others on their own pages.
      if (BrowserUtil.isGoogleBot()) return Promise.resolve(NOTHING);
      const answer = Promise.resolve(this.vornNet.products.getProductContainer(productId, merchantId, params));
      this.containerCache.set(key, answer);
      // A failure is no answer: the next try asks again.
      answer.catch(() => this.containerCache.delete(key));
      return answer;
    });
  }
}
