/*
 * Draws the button that shows the zip code of the current delivery place and opens the picker. In
 * a marketplace, an effect also checks the stored place and the stores known for it, and may open
 * the picker unasked. Both ways end in the same method, which stores a chosen place, sets a cookie
 * and reloads the page. Address changes announced by the shared manager update the label.
 */
import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  computed,
  effect,
  inject,
  signal,
  untracked,
} from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { faChevronDown } from '@fortawesome/free-solid-svg-icons/faChevronDown';
import { faMapLocationDot } from '@fortawesome/free-solid-svg-icons/faMapLocationDot';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { DialogOpener } from '../../core/dialogs/dialog-opener';
import { IconComponent } from '../../core/display/icon.component';
import { MarketplaceService } from '../../kit/merchant/marketplace.service';
import { writeCookie } from '../../shared/cookies';
import { reloadPage } from '../../shared/leave-page';
import { localStore } from '../../shared/storage';
import { AddressManager, type LocationPair, SET_BY_SHOPPER, recordOf } from '../address/address-manager';
import { openLocationPicker } from './open-location-picker';

/** The address of which the shopper has read that no store delivers there. He need not read it on every page. */
const NONE_NEARBY = 'qz_noStoreDeliversTo';

/** Shows where the shopper gets his goods, in the header of a page, and lets him change it. */
@Component({
  selector: 'qz-global-location-picker',
  imports: [IconComponent],
  template: `<button type="button" tabindex="0" (click)="openModal()">
    <qz-icon [icon]="map" />
    <span class="qz-visually-hidden">Deliver to</span>
    <b>{{ shortAddress() }}</b>
    <qz-icon [icon]="chevron" />
  </button>`,
  styles: `
    :host {
      display: inline-block;
      color: inherit;
    }
    button {
      display: flex;
      align-items: center;
      gap: var(--qz-space-2);
      min-height: var(--qz-target);
      margin: 0;
      padding: 0 var(--qz-space-2);
      border: 0;
      background: none;
      color: inherit;
      font: var(--qz-weight) var(--qz-text-1) / var(--qz-line) var(--qz-font);
      cursor: pointer;
    }
    b {
      font-weight: var(--qz-weight-strong);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class GlobalLocationPickerComponent {
  private readonly dialogs = inject(DialogOpener);
  private readonly locations = inject(AddressManager);
  private readonly marketplace = inject(MarketplaceService);

  protected readonly lastKnowLocation = signal<LocationPair | undefined>(undefined);
  /**
   * Shows "Unknown" both before a place is known and for a place without a zip code.
   */
  protected readonly shortAddress = computed(() => recordOf(this.lastKnowLocation())?.zipcode || 'Unknown');
  protected readonly map = faMapLocationDot;
  protected readonly chevron = faChevronDown;

  constructor() {
    const config = inject(ConfigManagerService);
    // Through the computed value the effect runs again only when the boolean itself changes.
    const isMarketplace = computed(() => config.isMarketplace);
    effect(() => {
      // Signals that `start` reads before its first await must not become dependencies, or their
      // changes could open the picker again.
      if (isMarketplace()) untracked(() => void this.start());
    });
    const changes = this.locations.addressChanged.subscribe((pair) => this.lastKnowLocation.set(pair));
    // Without this, the subscription would go on setting the label of a destroyed component.
    inject(DestroyRef).onDestroy(() => changes.unsubscribe());
  }

  protected async openModal(): Promise<void> {
    const { address } = await firstValueFrom(this.locations.getLastLocation());
    const place = await openLocationPicker(this.dialogs, !address);
    // Without a chosen place nothing is stored and the page stays as it is.
    if (!place) return;
    // Both writes have to come before the reload, so that the new page finds them.
    this.locations.storeAddress(place);
    writeCookie(SET_BY_SHOPPER, 1);
    // Every price and offer on the page depends on it.
    reloadPage();
  }

  /** What a marketplace offers depends on the place, so it has to be known first. */
  private async start(): Promise<void> {
    const pair = await firstValueFrom(this.locations.getLastLocation());
    // Copied before the picker opens, so the last line still judges by the state that led to the
    // question.
    const { hasMerchants, hasNoneNearby } = this.marketplace;
    // The note holds a single address and must match exactly: a shopper told about one place is
    // asked again at another.
    const isTold = hasNoneNearby && localStore.get(NONE_NEARBY) === pair.address;
    if (pair.address) this.lastKnowLocation.set(pair);
    // Without an address the picker opens in any case. With one, it stays shut if stores are known
    // or the shopper has been told.
    if (pair.address && (hasMerchants || isTold)) return;
    await this.openModal();
    // Written only once the picker is done, and for the address held before it opened, not for one
    // just chosen.
    if (pair.address && hasNoneNearby) localStore.set(NONE_NEARBY, pair.address);
  }
}
