/*
 * Puts a banner and the search box above one of four things: a page component loaded late, a load
 * failure, the root container or a spinner. The root container's state belongs to
 * `InitAppService`; this screen only reads it and asks it to retry. The late page is asked for at
 * construction if the configuration names one, and takes precedence once its class has arrived.
 * Until then the state of the root container decides what is seen.
 */
import { ChangeDetectionStrategy, Component, type Type, computed, inject, signal } from '@angular/core';
import { ContainerComponent } from '../../content';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { ELEMENTS } from '../../core/elements/element-table';
import { loadPatiently } from '../../shared/load-patiently';
import { LateComponentDirective } from '../../kit/display/late-component.directive';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { SearchBoxComponent } from '../../search';
import { AppConfigService } from '../shell/app-config.service';
import { InitAppService } from '../shell/init-app.service';

/** The first screen of the app: the search, and what the store has put below it. */
@Component({
  selector: 'qz-home-screen',
  imports: [ContainerComponent, LateComponentDirective, LoadFailureComponent, SearchBoxComponent, SpinnerComponent],
  template: `
    @if (banner(); as shown) {
      <div class="qz-banner">
        @if (shown.useMerchantLogo && hasLogo()) {
          <img [src]="shown.merchantLogo" [alt]="shown.merchantName" (error)="hasLogo.set(false)" />
        } @else {
          <b>{{ shown.merchantName }}</b>
        }
      </div>
    }
    <qz-search-box [merchantId]="config.merchantId" />
    @if (writtenPage(); as page) {
      <div class="qz-written">
        <ng-container [qzLateComponent]="page" [inputs]="{ pullHomePage: true, merchantId: config.merchantId }" />
      </div>
    } @else if (content.error(); as reason) {
      <qz-load-failure [reason]="reason" (again)="content.retry()" />
    } @else if (content.value(); as container) {
      <qz-container [container]="container" />
    } @else {
      <qz-spinner role="status" aria-label="Loading" />
    }
  `,
  styleUrl: './home.screen.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HomeScreenComponent {
  private readonly app = inject(AppConfigService);
  protected readonly config = inject(ConfigManagerService);
  /**
   * The very object that the service holds, not a copy, so a retry from here acts on the state
   * which that service keeps.
   */
  protected readonly content = inject(InitAppService).rootContainer;

  /**
   * Without a `merchant_logo` setting this is undefined and the whole banner is left out. With
   * one, the merchant's name still stands in as text when `useMerchantLogo` is off or the picture
   * has failed to load.
   */
  protected readonly banner = computed(() =>
    this.app.getConfigParam('merchant_logo') ? this.app.appInformation() : undefined,
  );
  /** A picture that can't be shown is no banner. */
  protected readonly hasLogo = signal(true);
  /** The store may have written its home page by itself. */
  protected readonly writtenPage = signal<Type<unknown> | undefined>(undefined);

  /**
   * The setting is looked at once, so a page id that arrives later has no effect on a screen
   * already built. A missing or empty id leaves the root container in place.
   */
  constructor() {
    if (this.app.getConfigParamValue('active_mobile_home_page_id')) void this.loadWrittenPage();
  }

  /**
   * The class is set only after its code has loaded, and setting the signal is what makes the
   * template switch. Should the load fail, `writtenPage` stays undefined and the screen goes on
   * showing the root container's state.
   */
  private async loadWrittenPage(): Promise<void> {
    const { ConsumerPageComponent } = await loadPatiently(ELEMENTS['consumer-page']);
    this.writtenPage.set(ConsumerPageComponent);
  }
}
