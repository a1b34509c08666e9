/*
 * Wraps the notification form and supplies it with an address, the product id, the chosen option
 * and the store. The search for an address starts on creation and again whenever the focus enters
 * the component, as long as none is known. It tries the last location first, then the customer's
 * default address, then a guess from the location data; the results land in signals from which
 * `addressObj` picks.
 */
import { ChangeDetectionStrategy, Component, computed, inject, input, signal } from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { CustomerManager } from '../../core/customer/customer-manager';
import type { AddressRecord } from '../../core/models/address';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { AddressManager } from '../../locations';
import { ProductOffersAvailabilityNotificationComponent, type ProductInput, productModel } from '../../product';
import { Logger } from '../../shared/logger';

/** Takes the address of a shopper who wants to hear when the chosen size of a product is in stock again. */
@Component({
  selector: 'qz-product-availability-notification',
  imports: [ProductOffersAvailabilityNotificationComponent],
  template: `<qz-product-offers-availability-notification
    class="square-design"
    [addressObj]="addressObj()"
    [productId]="model()?.id"
    [productQuery]="productQuery()"
    [merchant]="model()?.getSelectedMerchant()"
  />`,
  host: { '(focusin)': 'findAddress()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductAvailabilityNotificationComponent {
  static readonly needs = ['product'] as const;

  /** The product with its chosen size or pack. */
  readonly product = input<ProductInput>();

  private readonly customers = inject(CustomerManager);
  private readonly locations = inject(AddressManager);
  private readonly vornNet = inject(VornNetService);

  protected readonly model = productModel(this.product);
  /**
   * The query is a list with one entry; without a chosen option that entry is an empty object.
   */
  protected readonly productQuery = computed(() => [this.model()?.option?.option_params ?? {}]);

  private readonly lastAddress = signal<AddressRecord | undefined>(undefined);
  private readonly guess = signal<AddressRecord | undefined>(undefined);
  /**
   * The order is the ranking: a guess shows only while neither a last location nor a default
   * address is there.
   */
  protected readonly addressObj = computed(() => this.lastAddress() ?? this.ownAddress ?? this.guess());
  /**
   * Keeps a focus event from starting a second search while one is still waiting for its answers.
   */
  private isLooking = false;

  constructor() {
    // Not awaited, as a constructor cannot wait. `findAddress` catches its own failures, so no
    // rejection is left unhandled.
    void this.findAddress();
  }

  private get ownAddress(): AddressRecord | undefined {
    const address = this.customers.getCustomer().default_address;
    return address?.full_address ? address : undefined;
  }

  /** Without an address nobody can be notified, so whoever begins to type has it looked for again. */
  protected async findAddress(): Promise<void> {
    if (this.isLooking || this.addressObj()) return;
    this.isLooking = true;
    try {
      const { address } = await firstValueFrom(this.locations.getLastLocation());
      if (address) return this.lastAddress.set({ full_address: address });
      // Asked again because the customer's record may have been filled while the last location was
      // awaited; a guess is then needless.
      if (this.ownAddress) return;
      const { city, zip, country_code } = await this.vornNet.getLocationData();
      // Parts that are missing are dropped before joining, so a city and zip without a country
      // give "Ellery 10987" with no trailing space. If all are missing the text is empty, no guess
      // is set, and the next focus searches again.
      const full_address = [city, zip, country_code].filter(Boolean).join(' ');
      if (full_address) this.guess.set({ full_address });
    } catch (failure) {
      Logger.error('Nobody knows where the shopper is', failure);
    } finally {
      // Runs after the early returns and after a failure too; otherwise one failed search would
      // block all later ones.
      this.isLooking = false;
    }
  }
}
