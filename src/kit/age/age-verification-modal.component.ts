import { DIALOG_DATA, DialogRef } from '@angular/cdk/dialog';
import { ChangeDetectionStrategy, Component, ViewEncapsulation, inject } from '@angular/core';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { NamedByDirective } from '../display/named-by.directive';
import { PAGE_LINKS } from '../navigation/page-links';
import { PageNavigationDirective } from '../navigation/page-navigation.directive';

export interface AgeVerificationData {
  readonly header?: string;
  readonly description?: string;
  readonly onVerification?: (isOfAge: boolean) => void;
  readonly logo?: string;
  readonly siteName?: string;
  readonly isAppOrigin?: boolean;
}

/** The question in the store's own name. Data for the dialog replace all of it. */
export const standardQuestion = ({ siteLogo, config, isMobileApp }: ConfigManagerService): AgeVerificationData => ({
  header: 'ARE YOU AT LEAST 21 YEARS OF AGE?',
  logo: siteLogo,
  siteName: config?.siteName || 'Store',
  isAppOrigin: isMobileApp,
});

/**
 * Asks whether the visitor may drink. "No" leads to the page that tells him why he can't come in.
 *
 * Its style reaches the dialog around it, which lends it neither ground nor shadow.
 */
@Component({
  selector: 'qz-age-verification-modal',
  imports: [NamedByDirective, PageNavigationDirective],
  templateUrl: './age-verification-modal.component.html',
  styleUrl: './age-verification-modal.component.css',
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class AgeVerificationModalComponent {
  private readonly configuration = inject(ConfigManagerService);
  private readonly analytics = inject(AnalyticsManager);
  /** Without one the question is only looked at. */
  protected readonly dialog = inject<DialogRef<void>>(DialogRef, { optional: true });

  protected readonly fallbackPage = PAGE_LINKS.UNDERAGE_FALLBACK.address();
  protected readonly isMobileApp = this.configuration.isMobileApp;
  protected readonly data =
    inject<AgeVerificationData | null>(DIALOG_DATA, { optional: true }) ?? standardQuestion(this.configuration);
  protected readonly siteName = this.data.siteName ?? '';

  onVerificationCallback(isOfAge: boolean): void {
    if (!this.dialog) return;
    this.analytics.trackEvent({ category: 'age_verification', action: 'status', label: String(isOfAge) });
    this.data.onVerification?.(isOfAge);
    this.dialog.close();
  }
}
