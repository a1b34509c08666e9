/*
 * Loads one store record and derives from it the map, the contact lines and the states it ships
 * to. The constructor works out which store is meant and starts the load; the computed values read
 * the loaded record and fall back to empty data while there is none.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input } from '@angular/core';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { Identifier } from '../../core/models/product-record';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { windowWidth } from '../../core/utilities/window-width';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { SafeFrameDirective } from '../../kit/html/safe-frame.directive';
import { embeddedPlace } from '../../kit/maps/map-pages';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { whenKnown } from '../../kit/state/when-known';
import { Logger } from '../../shared/logger';
import { StoreHoursComponent } from '../hours/store-hours.component';
import { type StoreInfoLine, StoreInfoLineComponent } from '../hours/store-info-line.component';
import type { StoreRecord } from '../store/store-record';
import { PhoneFormatPipe } from './phone-format.pipe';
import { shipsTo } from '../store/ships-to';

const COMPACT_WIDTH = 1025;
/**
 * The lines are built in code, so the pipe is called directly. One instance serves all pages
 * because it keeps no state.
 */
const phoneFormat = new PhoneFormatPipe();

/** Where a store is, how to reach it, when it is open and where it ships to. */
@Component({
  selector: 'qz-info-page',
  imports: [LoadFailureComponent, SafeFrameDirective, SpinnerComponent, StoreHoursComponent, StoreInfoLineComponent],
  templateUrl: './info-page.component.html',
  styleUrl: './info-page.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InfoPageComponent {
  /** The store to show, in place of the one that the page sells from. */
  readonly passedMerchantId = input<Identifier>();

  private readonly network = inject(VornNetService);

  protected readonly load = latestLoad<StoreRecord>();
  /**
   * A width of exactly 1025 still counts as compact, since the comparison is strict.
   */
  protected readonly isWide = computed(() => windowWidth() > COMPACT_WIDTH);
  /**
   * No map page is built until a record with a full address is there.
   */
  protected readonly map = computed(() => {
    const address = this.load.value()?.address?.full_address;
    return address && embeddedPlace(address);
  });
  protected readonly shipsToStates = computed(() => shipsTo(this.load.value() ?? {}));
  /**
   * The list has the same three entries in the same order, with or without data. An empty address
   * or e-mail is hidden by the line component, while an absent phone number shows as "missing".
   */
  protected readonly infoLines = computed((): StoreInfoLine[] => {
    const { address, phone_number, display_email } = this.load.value() ?? {};
    const { street_address, city, state, zipcode } = address ?? {};
    // Absent address parts are filtered out so that no stray blanks remain: "1 Pier" and "Ellery"
    // without state and zip code give "1 Pier Ellery".
    return [
      {
        value: [street_address, city, state, zipcode].filter(Boolean).join(' '),
        fsIconValue: 'faMapMarkerAlt',
        ariaLabel: 'Store Address: ',
        onClick: 'addressClicked',
        pClass: 'line store-address-display',
        dClass: 'item item-icon-left address-wrap',
      },
      {
        value: phoneFormat.transform(phone_number),
        fsIconValue: 'faPhoneAlt',
        ariaLabel: 'Store Phone Number: ',
        onClick: 'phoneClicked',
        pClass: 'line store-phone-number',
        dClass: 'item item-icon-left',
      },
      {
        value: display_email,
        fsIconValue: 'faEnvelope',
        ariaLabel: 'Store Email Address: ',
        onClick: 'emailClicked',
        pClass: 'line store-email',
        dClass: 'item item-icon-left',
      },
    ];
  });

  /**
   * The first source that is neither null nor undefined wins: the input, the configured merchant,
   * then the query. With 12 configured and `?merchantId=13`, store 12 is loaded.
   */
  constructor() {
    const config = inject(ConfigManagerService);
    const named = new URLSearchParams(location.search).get('merchantId');
    // The input is read inside the function because it has no bound value yet while the
    // constructor runs.
    whenKnown(
      () => this.passedMerchantId() ?? config.merchantId ?? named,
      (id) => void this.load.run(() => this.fetch(id)),
    );
  }

  private async fetch(id: Identifier): Promise<StoreRecord> {
    try {
      return (await this.network.getMerchant(id)).merchant;
    } catch (failure) {
      Logger.error('[InfoPageComponent] The store could not be loaded', failure);
      // Thrown again so that the load learns of the failure; swallowing it would resolve to
      // undefined in place of a store.
      throw failure;
    }
  }
}
