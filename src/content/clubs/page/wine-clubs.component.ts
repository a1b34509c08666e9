/*
 * Loads the clubs of one store and passes a picked club either to the page's own callback or on to
 * another page. The id of the configured merchant, or else the input, starts the load, which
 * settles the merchant's record first and then asks for the clubs with it. That record is kept in
 * a signal of its own, because the programme is read from it and not from the clubs.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { ConfigManagerService } from '../../../core/configuration/config-manager.service';
import type { MerchantRecord } from '../../../core/configuration/global-config';
import type { Identifier } from '../../../core/models/product';
import { VornNetService } from '../../../core/rest/vorn-net.service';
import { SpinnerComponent } from '../../../kit/display/spinner.component';
import { MerchantLoaderService } from '../../../kit/merchant/merchant-loader.service';
import { Club } from '../../../kit/sold/club';
import { latestLoad } from '../../../kit/state/latest-load';
import { LoadFailureComponent } from '../../../kit/state/load-failure.component';
import { whenKnown } from '../../../kit/state/when-known';
import { TabDirective } from '../../../kit/tabs/tab.directive';
import { TabGroupComponent } from '../../../kit/tabs/tab-group.component';
import { leavePage } from '../../../shared/leave-page';
import { clubsPage } from '../../../shared/store-pages';
import { ClubsListComponent } from '../list/clubs-list.component';
import { joinClub } from '../parts/join-club';
import { WineClubInformationComponent } from './wine-club-information.component';

/** The clubs of a store, with what it tells of them. */
@Component({
  selector: 'qz-wine-clubs',
  imports: [
    ClubsListComponent,
    LoadFailureComponent,
    NgTemplateOutlet,
    SpinnerComponent,
    TabDirective,
    TabGroupComponent,
    WineClubInformationComponent,
  ],
  templateUrl: './wine-clubs.component.html',
  styleUrl: './wine-clubs.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WineClubsComponent {
  /** The store whose clubs are shown, where the page has none of its own. */
  readonly merchantId = input<Identifier>();
  /** Called with the club that somebody wants to see, in place of opening its page. */
  readonly clubSelectedCallback = input<(club: Club) => void>();
  /** Called with the club that somebody wants to join, in place of opening its checkout. */
  readonly subscribeToClubCallback = input<(club: ReturnType<Club['getCheckoutObject']>) => void>();

  private readonly config = inject(ConfigManagerService);
  private readonly stores = inject(MerchantLoaderService);
  private readonly vornNet = inject(VornNetService);

  /**
   * Filled by load(), so that the programme can be shown where the configuration names no
   * merchant.
   */
  private readonly fetched = signal<MerchantRecord | undefined>(undefined);
  private readonly merchant = computed(() => this.config.currentMerchant ?? this.fetched());
  protected readonly programme = computed(() => this.merchant()?.wine_club);
  protected readonly clubs = latestLoad<readonly Club[]>();

  constructor() {
    // The configured merchant wins over the input: with a current merchant of id 1 and a
    // merchantId of 2, the clubs of 1 are loaded.
    whenKnown(
      () => this.config.currentMerchant?.id ?? this.merchantId(),
      (merchantId) => void this.clubs.run(() => this.load(merchantId)),
    );
  }

  protected showClubDetails(club: Club): void {
    // This callback gets the Club itself, while the one for joining gets its checkout object.
    const callback = this.clubSelectedCallback();
    if (callback) callback(club);
    else leavePage(clubsPage(club.id));
  }

  protected subscribeClub(club: Club): void {
    joinClub(club, this.subscribeToClubCallback());
  }

  private async load(merchantId: Identifier): Promise<readonly Club[]> {
    const merchant = this.config.currentMerchant ?? (await this.stores.getMerchant(merchantId));
    // Set before the clubs are asked for, so the programme need not wait for them and stays if
    // their request fails.
    this.fetched.set(merchant);
    // A store in a chain shows the chain's clubs: merchant 5 of chain 2 asks with 2, and without a
    // chain with 5.
    const records = await this.vornNet.getWineClubs(merchant.chain?.id ?? merchant.id);
    // An answer without records becomes an empty list.
    return (records ?? []).map((record) => new Club(record));
  }
}
