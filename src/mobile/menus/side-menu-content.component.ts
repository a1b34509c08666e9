/*
 * Fills the drawer with a profile button, a button for changing the store in apps with several
 * stores, and the menu lines. A press on any of them ends in switchTab, which lets MenuSwitch act
 * under the name 'SideMenu' and then shuts the drawer. The profile button has three faces, derived
 * from the customer record: the signed-in customer, an invitation to sign in, and a loading bar as
 * long as the record is not ready.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { faShuffle } from '@fortawesome/free-solid-svg-icons/faShuffle';
import { CustomerService } from '../../account';
import { IconComponent } from '../../core/display/icon.component';
import { SideMenu } from '../../screens';
import { assetAddress } from '../../shared/assets';
import { type MenuItem, SideMenuService } from '../navigation/menus';
import { AppConfigService } from '../shell/app-config.service';
import { MerchantsService } from '../shell/merchants.service';
import { MultiStoreAppService } from '../shell/multi-store-app.service';
import { MenuItemsComponent } from './menu-items.component';
import { MenuSwitch } from './menu-switch';

/** What the drawer at the left holds: who is signed in, the store, and the ways to everything else. */
@Component({
  selector: 'qz-side-menu-content',
  imports: [IconComponent, MenuItemsComponent],
  template: `
    @if (config.getConfigParam('profile')) {
      @if (customer(); as shown) {
        <button type="button" class="qz-customer" (click)="open('profile')">
          <img alt="" width="56" height="56" [src]="shown.image || noPicture" />
          <span>
            <b>{{ shown.name }}</b>
            <span>{{ shown.email }}</span>
            @if (credit(); as text) {
              <span>Store credit: {{ text }}</span>
            }
          </span>
        </button>
      } @else {
        <button
          type="button"
          class="qz-customer"
          data-hook="sign-in-sign-up-button"
          (click)="open(isKnown() ? 'login' : 'profile')"
        >
          <img alt="Profile Default Image" width="56" height="56" [src]="noPicture" />
          @if (isKnown()) {
            <b>Sign In / Sign Up</b>
          } @else {
            <span class="qz-loading-bar" role="status" aria-label="Loading"></span>
          }
        </button>
      }
    }
    <div class="qz-lines">
      @if (stores.isMultiStoreApp()) {
        <button type="button" class="qz-store" data-hook="current-store" (click)="open('allStores')">
          <span><b>Current store:</b> {{ merchants.merchantData().name }}</span>
          <qz-icon [icon]="shuffle" />
        </button>
      }
      <qz-menu-items [table]="menu.getAllSideMenus()" (chosen)="switchTab($event)" />
    </div>
  `,
  styleUrl: './side-menu-content.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SideMenuContentComponent {
  private readonly customers = inject(CustomerService);
  private readonly drawer = inject(SideMenu);
  private readonly lines = inject(MenuSwitch);
  protected readonly config = inject(AppConfigService);
  protected readonly menu = inject(SideMenuService);
  protected readonly merchants = inject(MerchantsService);
  protected readonly stores = inject(MultiStoreAppService);

  /**
   * Tells "nobody is signed in" from "not known yet". Until the record is ready, the button shows
   * the loading bar and leads to 'profile' instead of 'login'.
   */
  protected readonly isKnown = computed(() => this.customers.getCustomer().isReady);
  protected readonly customer = computed(() => {
    const customer = this.customers.getCustomer();
    // A record without an id counts as nobody, so the template falls through to the sign-in
    // button.
    return customer?.id ? customer : undefined;
  });
  /** What he can spend here, or how far he has come to what the store wants at least. */
  protected readonly credit = computed(() => {
    // Undefined makes the template leave out the whole credit line. That happens without a
    // signed-in customer, without the 'missing_store_credit' parameter, or without any credit.
    const store = this.merchants.merchantData();
    const isShown = this.customer() && this.config.getConfigParam('missing_store_credit');
    if (!isShown || !this.customers.hasStoreCredit()) return undefined;
    // Credit that can be spent is shown as a single amount; the minimum no longer matters then.
    if (this.customers.canUseStoreCredits(store)) return this.customers.getStoreCreditFormatted(store);
    const minimum = this.customers.getMerchantMinimumStoreCreditFormatted(store);
    // Below the minimum both amounts are shown. If they are formatted as '$5.00' and '$20.00', the
    // line reads 'Store credit: $5.00 / $20.00'.
    return `${this.customers.getStoreCreditFormatted(store, true)} / ${minimum}`;
  });

  /**
   * Also used for a signed-in customer whose image is missing or empty.
   */
  protected readonly noPicture = assetAddress('images/Profile-default.png');
  protected readonly shuffle = faShuffle;

  /**
   * For buttons that are no lines of the menu table. The empty title and params suffice for
   * 'profile', 'login' and 'allStores', because MenuSwitch reads only the name for these;
   * 'wineClub' or 'container' would lose what they need.
   */
  protected open(name: string): void {
    this.switchTab({ name, title: '', params: {} });
  }

  protected switchTab(item: Pick<MenuItem, 'name' | 'title' | 'params'>): void {
    // This returns at once even for 'camera', whose scan goes on by itself, so the drawer closes
    // without waiting for a result.
    this.lines.perform(item, 'SideMenu');
    this.drawer.toggle(false);
  }
}
