import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import type { Identifier } from '../../../core/models/product';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { SpinnerComponent } from '../../../kit/display/spinner.component';
import { SafeHtmlDirective } from '../../../kit/html/safe-html.directive';
import { Club } from '../../../kit/sold/club';
import { latestLoad } from '../../../kit/state/latest-load';
import { whenKnown } from '../../../kit/state/when-known';
import { joinClub } from '../parts/join-club';
import { MetadataRowComponent } from '../parts/metadata-row.component';
import { PriceWrapperComponent } from '../parts/price-wrapper.component';
import { SubscriptionButtonComponent } from '../parts/subscription-button.component';
import { ClubImageComponent } from './club-image.component';

/** One club with all that there is to know of it, and the way into it. */
@Component({
  selector: 'qz-club-container',
  imports: [
    ClubImageComponent,
    MetadataRowComponent,
    PriceWrapperComponent,
    SafeHtmlDirective,
    SpinnerComponent,
    SubscriptionButtonComponent,
  ],
  templateUrl: './club-container.component.html',
  styleUrl: './club-container.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ClubContainerComponent {
  static readonly needs = ['club-id'] as const;

  /** The club to show. */
  readonly clubId = input<Identifier | null>();
  /** The store that has the club, where the page has none of its own. */
  readonly passedMerchantId = input<Identifier | null>();
  /** Called with the club when somebody wants to join it, in place of opening its checkout. */
  readonly subscribeToClubCallback = input<(club: ReturnType<Club['getCheckoutObject']>) => void>();

  private readonly config = inject(ConfigManagerService);
  private readonly vornNet = inject(VornNetService);

  protected readonly load = latestLoad<Club>();

  constructor() {
    const isStoreKnown = computed(() => this.merchantId != null);
    whenKnown(
      () => (isStoreKnown() ? this.clubId() || null : null),
      (id) => void this.load.run(async () => new Club(await this.vornNet.getWineClub(this.merchantId, id))),
    );
  }

  protected subscribeClub(club: Club): void {
    joinClub(club, this.subscribeToClubCallback());
  }

  /** The clubs of a chain's stores belong to the chain. */
  private get merchantId(): Identifier | null | undefined {
    const { currentMerchant } = this.config;
    return currentMerchant ? (currentMerchant.chain?.id ?? currentMerchant.id) : this.passedMerchantId();
  }
}
