/*
 * Turns a store's record into what its full card offers: links to call, to write and to find the
 * way, its products, and its opening hours, which can be folded. Everything is computed from the
 * merchant input except the state of the hours, which the shopper can change too. Choices, the way
 * to the checkout and an opened product leave as outputs for the parent to act on.
 */
import { ChangeDetectionStrategy, Component, computed, input, linkedSignal, output } from '@angular/core';
import { faClock } from '@fortawesome/free-regular-svg-icons/faClock';
import { faChevronDown } from '@fortawesome/free-solid-svg-icons/faChevronDown';
import { faCreditCard } from '@fortawesome/free-solid-svg-icons/faCreditCard';
import { faDiamondTurnRight } from '@fortawesome/free-solid-svg-icons/faDiamondTurnRight';
import { faEnvelope } from '@fortawesome/free-solid-svg-icons/faEnvelope';
import { faPhone } from '@fortawesome/free-solid-svg-icons/faPhone';
import { faTruck } from '@fortawesome/free-solid-svg-icons/faTruck';
import { IconComponent } from '../../core/display/icon.component';
import type { ProductRecord } from '../../core/models/product-record';
import { searchPage } from '../../kit/maps/map-pages';
import { addressLine } from '../address/place-address';
import { StoreHoursOverviewComponent } from '../hours/store-hours-overview.component';
import { PhoneFormatPipe } from '../info-page/phone-format.pipe';
import { MerchantHoursPreviewComponent } from '../store-status/merchant-hours-preview.component';
import type { ListedStore } from '../store/listed-store';
import { MerchantCardBaseComponent } from './merchant-card-base.component';
import { StoreProductsComponent } from './store-products.component';

/**
 * All about a store: how to reach it, when it is open, and what it has of the products that were searched. Looking at it
 * changes nothing.
 */
@Component({
  selector: 'qz-merchant-card-full',
  imports: [
    IconComponent,
    MerchantCardBaseComponent,
    MerchantHoursPreviewComponent,
    PhoneFormatPipe,
    StoreHoursOverviewComponent,
    StoreProductsComponent,
  ],
  templateUrl: './merchant-card-full.component.html',
  styleUrl: './merchant-card-full.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class MerchantCardFullComponent {
  readonly merchant = input.required<ListedStore>();
  readonly isCurrent = input(false);
  readonly canSelectStore = input(false);
  /** Whether the card is drawn up; without a value it can't be moved. */
  readonly isOpen = input<boolean>();
  /** Somebody takes the shopper on to the checkout. */
  readonly canCheckout = input(false);
  /**
   * With an empty cart the checkout button stays visible but is disabled.
   */
  readonly isCartEmpty = input(false);

  readonly onSelectStore = output<ListedStore>();
  readonly onGoToCheckout = output<ListedStore>();
  readonly onOpenProduct = output<ProductRecord>();

  protected readonly icons = {
    ...{ clock: faClock, more: faChevronDown, pay: faCreditCard, way: faDiamondTurnRight },
    ...{ mail: faEnvelope, phone: faPhone, truck: faTruck },
  };

  /**
   * Undefined without a number, and an empty string when there are only blanks, so both count as
   * none in a condition.
   */
  protected readonly phone = computed(() => this.merchant().phone_number?.trim());
  /**
   * Keeps digits and plus signs and drops all else, so the text can't add parameters to the link.
   * From "212.555.1234;ext=9" the dots and ";ext=" go while the 9 stays, which gives
   * "tel:21255512349".
   */
  protected readonly callAddress = computed(() => `tel:${this.phone()?.replace(/[^\d+]/g, '')}`);
  protected readonly mail = computed(() => this.merchant().display_email?.trim());
  /** The store's own text must not add receivers or a letter. */
  protected readonly mailAddress = computed(
    () => `mailto:${encodeURIComponent(this.mail() ?? '').replaceAll('%40', '@')}`,
  );
  /**
   * Falsy when the address yields no line, so that no search for an empty place is offered.
   */
  protected readonly directions = computed(() => {
    const address = addressLine(this.merchant().address);
    return address && searchPage(address);
  });
  protected readonly products = computed(() => this.merchant().available_products ?? []);
  /**
   * The hours begin open for a store without products and closed for one that has some. Another
   * track_by_value starts this over for the next store; until it is derived again, the shopper's
   * own choice stands.
   */
  protected readonly showStoreHours = linkedSignal({
    source: () => this.merchant().track_by_value,
    computation: () => !this.products().length,
  });

  protected toggleStoreHours(): void {
    this.showStoreHours.update((isShown) => !isShown);
  }
}
