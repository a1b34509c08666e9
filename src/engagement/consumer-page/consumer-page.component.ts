import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  computed,
  effect,
  inject,
  input,
  untracked,
} from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { StoreMarkupComponent } from '../../content';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { AppShellService } from '../../core/customer/app-shell.service';
import { HomePageService } from '../../core/customer/home-page.service';
import type { Identifier } from '../../core/models/product';
import type { ContentPage } from '../../core/rest/answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { loadCleaner } from '../../kit/html/safe-html.directive';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { Logger } from '../../shared/logger';

interface Address {
  readonly merchantId: Identifier | undefined;
  readonly pageId: Identifier | undefined;
  readonly pageSlug: string | undefined;
}

/** A page, a blog post or the phone app's home page, as the store wrote it. */
@Component({
  selector: 'qz-consumer-page',
  imports: [LoadFailureComponent, SpinnerComponent, StoreMarkupComponent],
  template: `
    @if (page.state() === 'failed') {
      <qz-load-failure reason="Unable to load page at this time ):" (again)="show()" />
    } @else if (page.value(); as shown) {
      @if (config.merchantId) {
        <qz-store-markup [markup]="shown.html_container!.html_content" />
      }
    } @else {
      <div class="qz-placed"><ng-content /></div>
      <p class="qz-waiting" role="status" aria-label="Loading"><qz-spinner /></p>
    }
  `,
  styleUrl: './consumer-page.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ConsumerPageComponent {
  static readonly needs = ['page-id or pull-home-page'] as const;

  /** The page, by its number; "use_slug" looks it up by its slug. */
  readonly pageId = input<Identifier>();
  /** The page's name in its address. */
  readonly pageSlug = input<string>();
  /** The store that wrote it; otherwise the one that somebody shops at. */
  readonly merchantId = input<Identifier>();
  /** Any value makes it a blog post. */
  readonly isBlogPost = input(false, { transform: Boolean });
  /** Any value shows the home page that the store has for the phone app, whatever page is named. */
  readonly pullHomePage = input(false, { transform: Boolean });

  protected readonly config = inject(ConfigManagerService);
  private readonly shell = inject(AppShellService);
  private readonly vornNet = inject(VornNetService);

  protected readonly page = latestLoad<ContentPage>();
  private address?: Address;
  /** What the home page was asked to show since its store was last named. */
  private otherStore?: Identifier;

  constructor() {
    // A merchant's page may learn only later for which store it stands.
    const isStoreKnown = computed(() => this.config.currentMerchant !== undefined);
    effect(() => {
      const address = { merchantId: this.merchantId(), pageId: this.pageId(), pageSlug: this.pageSlug() };
      this.pullHomePage();
      if (address.merchantId == null && !isStoreKnown()) return;
      untracked(() => this.follow(address));
    });
    inject(HomePageService)
      .pullPage.pipe(takeUntilDestroyed())
      .subscribe((store) => {
        this.otherStore = store ?? this.otherStore;
        this.page.clear();
        this.show();
      });
    effect(() => {
      const state = this.page.state();
      if (state === 'idle' || state === 'loading') return;
      this.shell.setAppSpinnerState(false);
      if (state !== 'failed') this.shell.setAppTitle(this.page.value()?.page_title ?? '');
    });
    inject(DestroyRef).onDestroy(() => {
      if (this.page.state() === 'loading') this.shell.setAppSpinnerState(false);
      this.page.clear();
    });
  }

  protected show(): void {
    const merchantId = this.otherStore ?? this.merchantId() ?? this.config.currentMerchant?.id;
    if (!this.isNamed() || !merchantId) return;
    this.shell.setAppSpinnerState(true);
    void this.page.run(() => this.load(merchantId));
  }

  /** A link to another page names the store with it: a page's number alone belongs to the store before. */
  private follow(address: Address): void {
    const before = this.address;
    const isOther = (part: keyof Address) => address[part] !== before?.[part];
    if (isOther('merchantId')) this.otherStore = undefined;
    if (!this.isNamed()) return;
    this.address = address;
    const isPage = this.pullHomePage() || isOther('pageId') || isOther('pageSlug');
    if (!before || (isOther('merchantId') && isPage)) this.show();
  }

  private isNamed(): boolean {
    return this.pullHomePage() || this.pageId() != null;
  }

  private async load(merchantId: Identifier): Promise<ContentPage> {
    const query = { merchantId, pageId: this.pageId(), pageSlug: this.pageSlug(), isBlogPost: this.isBlogPost() };
    try {
      const answer = this.pullHomePage()
        ? this.vornNet.getMobileActiveHomePage({ merchantId })
        : this.vornNet.getPageOrBlogPost(query);
      // The page takes the place of what stood there at once.
      const [page] = await Promise.all([answer, loadCleaner()]);
      if (typeof page?.html_container?.html_content !== 'string') throw new Error('The page has no content');
      return page;
    } catch (failure) {
      Logger.error('Error loading html content', failure);
      throw failure;
    }
  }
}
