import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  Injector,
  computed,
  effect,
  inject,
  input,
  output,
  signal,
} from '@angular/core';
import { firstValueFrom } from 'rxjs';
import { CartManager } from '../../core/cart/cart-manager';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import type { Identifier, Product } from '../../core/models/product';
import { sameId } from '../../core/models/same-id';
import type { OffersByStore, PreferredMerchant } from '../../core/rest/answers';
import type { Position } from '../../kit/maps/maps.service';
import { positionOf } from '../../kit/maps/position-of';
import { cartsOf } from '../../kit/state/carts-of';
import { AddressManager } from '../../locations';
import { keepFocus } from './keep-focus';
import { optionAtStore } from './option-at-store';
import { ProductOffersMerchantSelectionRowComponent } from './product-offers-merchant-selection-row.component';

interface Choice {
  readonly store: PreferredMerchant;
  /** Stands above the first store of its kind. */
  readonly title?: string;
}

/** Radio buttons with one name are one choice, and a page may have several. */
let choices = 0;

/** The stores that offer a product, to buy it from. The host decides which one is chosen. */
@Component({
  selector: 'qz-product-offers-merchant-selection',
  imports: [ProductOffersMerchantSelectionRowComponent],
  templateUrl: './product-offers-merchant-selection.component.html',
  styleUrl: './product-offers-merchant-selection.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductOffersMerchantSelectionComponent {
  readonly merchantId = input<Identifier>();
  readonly availableMerchants = input<readonly PreferredMerchant[]>([]);
  readonly product = input.required<Product>();
  /** What the stores take for each way of handing over. */
  readonly merchantOffers = input<OffersByStore>({});
  readonly setMerchant = output<PreferredMerchant>();

  private readonly config = inject(ConfigManagerService);
  private readonly cart = inject(CartManager);
  private readonly locations = inject(AddressManager);

  protected readonly name = `qz-store-choice-${++choices}`;
  protected readonly showMerchantSelection = signal(true);
  protected readonly position = signal<Position | undefined>(undefined);

  /** In a marketplace, those where the shopper has a cart come first: another cart costs another delivery. */
  protected readonly choices = computed((): readonly Choice[] => {
    const stores = this.availableMerchants();
    const carts = this.cart.areCartsKnown ? cartsOf(this.cart.cartContent).merchantIds : undefined;
    const hasCart = ({ merchant }: PreferredMerchant) => !carts || carts.includes(String(merchant.id));
    if (!this.isMarketplace) return stores.map((store) => ({ store }));
    const active = stores.filter(hasCart);
    const others = stores.filter((store) => !hasCart(store));
    return [
      ...active.map((store, place) => ({ store, title: place ? undefined : 'Active Carts' })),
      ...others.map((store, place) => ({ store, title: place || !active.length ? undefined : 'Other stores' })),
    ];
  });

  constructor() {
    const host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
    const injector = inject(Injector);
    effect(() => {
      // The first piece in a store's cart moves the store up.
      this.choices();
      keepFocus(host, injector);
    });
    void this.locate();
    const changes = this.locations.addressChanged.subscribe((pair) => this.position.set(positionOf(pair.addressObj)));
    inject(DestroyRef).onDestroy(() => changes.unsubscribe());
  }

  protected get isMarketplace(): boolean {
    return this.config.isMarketplace;
  }

  protected isSelected({ merchant }: PreferredMerchant): boolean {
    return sameId(merchant.id, this.merchantId());
  }

  /** One can't buy where there are other sizes only. */
  protected hasOption({ merchant }: PreferredMerchant): boolean {
    return optionAtStore(this.product(), merchant.id) !== undefined;
  }

  private async locate(): Promise<void> {
    const { address } = await firstValueFrom(this.locations.getLastLocation());
    if (address && !this.position()) this.position.set(positionOf(await this.locations.getParsedLocation()));
  }
}
