import {
  ChangeDetectionStrategy,
  Component,
  DestroyRef,
  ElementRef,
  EnvironmentInjector,
  afterNextRender,
  computed,
  inject,
  input,
  signal,
} from '@angular/core';
import type { IconDefinition } from '@fortawesome/fontawesome-common-types';
import { faHeart as faHeartOutline } from '@fortawesome/free-regular-svg-icons/faHeart';
import { faCartShopping } from '@fortawesome/free-solid-svg-icons/faCartShopping';
import { faCertificate } from '@fortawesome/free-solid-svg-icons/faCertificate';
import { faHeart } from '@fortawesome/free-solid-svg-icons/faHeart';
import { faTrash } from '@fortawesome/free-solid-svg-icons/faTrash';
import { faWarehouse } from '@fortawesome/free-solid-svg-icons/faWarehouse';
import { CartError, CartManager } from '../../core/cart/cart-manager';
import { CartMoves } from '../../core/cart/contents/cart-moves';
import { IconComponent } from '../../core/display/icon.component';
import { MoneyPipe } from '../../kit/display/money.pipe';
import { StopEventDirective } from '../../kit/display/stop-event.directive';
import { ProductListsService } from '../../kit/lists/product-lists.service';
import { Product } from '../../core/models/product';
import { isSoldOut } from '../../core/models/stock';
import { PageNavigationDirective } from '../../kit/navigation/page-navigation.directive';
import { failureText } from '../../kit/state/failure-text';
import { EntityMetadataService } from '../../kit/supply-link/entity-metadata.service';
import { ProductImageComponent, ProductOptionPipe, QuantityControllerComponent } from '../../product';
import { errorText } from '../../shared/error-text';
import { isFocusFree } from '../../shared/focus-place';
import { ModifiersBreakdownComponent } from './modifiers-breakdown.component';
import { StoreMapActionsComponent } from './store-map-actions.component';
import { lineKey } from './line-key';

export type QuantityControlMode = 'normal' | 'hidden' | 'disabled' | '' | null | undefined;

interface StoredItemOffer {
  readonly text: string;
  readonly icon: IconDefinition;
  readonly action: 'moveProductToStorage' | 'moveToCart';
}

const CART = '[data-hook="cart-wrapper"]';

/** What can be done with goods, by where they are going now. What leaves the storage can only leave it. */
const STORED_ITEM_ACTION_MAPPING: Readonly<Record<string, StoredItemOffer | undefined>> = {
  in_cart: { text: 'Send to storage', icon: faWarehouse, action: 'moveProductToStorage' },
  put_in_storage: { text: 'Move to cart', icon: faCartShopping, action: 'moveToCart' },
};

/** One line of a cart, a checkout or an order. Its controls change the cart directly, and the line follows the cart. */
@Component({
  selector: 'qz-single-product-checkout-item',
  imports: [
    IconComponent,
    ModifiersBreakdownComponent,
    MoneyPipe,
    PageNavigationDirective,
    ProductImageComponent,
    ProductOptionPipe,
    QuantityControllerComponent,
    StopEventDirective,
    StoreMapActionsComponent,
  ],
  templateUrl: './single-product-checkout-item.component.html',
  styleUrl: './single-product-checkout-item.component.css',
  host: { '[attr.data-qz-seller]': 'product().merchant_id' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SingleProductCheckoutItemComponent {
  readonly product = input.required<Product>();
  readonly showFromStorageActions = input(false);
  readonly quantityControlMode = input<QuantityControlMode>();
  /** A fixed quantity, and nothing to change. */
  readonly isStatic = input(false);
  /** A product that a store on the map sells. */
  readonly isStoreMap = input(false);
  /** The line of a confirmed order. */
  readonly confimationPage = input(false);
  readonly minProductQuantity = input(1);
  readonly isNotDeleatable = input(false);

  private readonly cartManager = inject(CartManager);
  private readonly moves = inject(CartMoves);
  private readonly lists = inject(ProductListsService);
  private readonly metadata = inject(EntityMetadataService);
  private readonly injector = inject(EnvironmentInjector);
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;

  protected readonly trashIcon = faTrash;
  protected readonly badgeIcon = faCertificate;
  protected readonly heartIcon = computed(() => (this.isSavingForLater() ? faHeart : faHeartOutline));

  readonly isSavingForLater = signal(false);
  /** Why the latest change of this line was not made. */
  private readonly refusal = failureText();
  protected readonly problem = computed(() => this.refusal() || this.product().error_message || '');

  protected readonly pageParams = computed(() => ({ product: this.product() }));
  protected readonly isInStock = computed(() => !isSoldOut(this.product()));
  /** The store takes no orders. */
  protected readonly isHidden = computed(() => this.quantityControlMode() === 'hidden');
  protected readonly isPending = computed(() => this.cartManager.isCartUpdating);

  /** What the customer pays for the line, extras included, so that the lines add up to the subtotal. */
  protected readonly total = computed(() => {
    const product = this.product();
    return product.estimated_total_price || (product.price ?? 0) * (product.quantity || 1);
  });

  /** The times that a checkout offers are those of goods that are there. */
  protected readonly wait = computed(() => {
    const time = this.product().preOrderDetails['available_text'];
    return time ? `, ready in up to ${String(time)}` : '';
  });

  protected readonly step = computed(() => this.product().finalUnitForQty?.['quantity'] as number | undefined);

  /** Counted in the unit that the line shows, as its quantity is. */
  protected readonly most = computed(() => {
    const product = this.product();
    return product.quantityInUom(product.finalUnitForQty, product.mostInOrder);
  });

  protected readonly mostFromStorage = computed(() => {
    const product = this.product();
    const stored = product.fromStorage ? product.storedItemsListInfo : undefined;
    // Kept as two six-packs, it is one case here.
    return stored && product.quantityInUom(product.finalUnitForQty, stored.quantity);
  });

  readonly additionalActionData = computed(() => {
    const product = this.product();
    if (!this.metadata.allowPutInStorage || product.isBottle) return undefined;
    return STORED_ITEM_ACTION_MAPPING[product.stored_item_action || 'in_cart'];
  });

  constructor() {
    const stop = this.cartManager.onCartError((error) => this.takeRefusal(error));
    inject(DestroyRef).onDestroy(stop);
  }

  onQuantityChanged(count: number): void {
    const product = this.product();
    if (count === 0) this.deleteProduct();
    else this.change(product.quantityFromUom(product.finalUnitForQty, count));
  }

  deleteProduct(): void {
    this.keepFocusNearby();
    this.change(0);
  }

  moveProductToStorage(): void {
    this.move('put_in_storage');
  }

  moveToCart(): void {
    this.move('');
  }

  async saveProductForLater(): Promise<void> {
    if (this.isSavingForLater()) return;
    const product = this.product();
    const isOnPage = !this.host.closest('qz-cart:not(.qz-page)');
    this.isSavingForLater.set(true);
    this.refusal.set('');
    this.keepFocusNearby();
    const isSaved = await this.moves.saveForLater(product);
    this.isSavingForLater.set(false);
    if (!isSaved) return;
    this.lists.updateListStatus('saved_for_later', true, product.id);
    // Back to where the shopper came from, once the cart is empty. The panel lies over that page already.
    if (isOnPage && !this.cartManager.getCart(product).products?.length) window.history.back();
  }

  private change(quantity: number): void {
    this.refusal.set('');
    this.cartManager.addOrRemove({ product: this.product(), quantity });
  }

  private move(storedItemType: 'put_in_storage' | ''): void {
    this.refusal.set('');
    this.keepFocusNearby();
    // Told here, and not by the cart, whose code for it a hurried shopper would not wait for.
    this.moves
      .moveProductToCart({ product: this.product(), storedItemType })
      .catch((failure: unknown) => this.refusal.set(errorText(failure)));
  }

  private takeRefusal({ detail }: CartError): void {
    const { params, error } = detail;
    if (params && lineKey(new Product(params.product)) === lineKey(this.product())) {
      this.refusal.set(errorText(error));
    }
  }

  /** The focus goes on to the next line, not to the top of the page. */
  private keepFocusNearby(): void {
    const line = this.host.closest('[data-hook="cart-line"]');
    const carts = line?.closest('qz-cart');
    const cart = line?.closest<HTMLElement>(CART);
    const next = line?.nextElementSibling ?? line?.previousElementSibling;
    const write = () => {
      if (line?.isConnected || !isFocusFree()) return;
      // With its last line, a cart may have gone as well.
      const left = cart?.isConnected ? cart : carts?.querySelector<HTMLElement>(CART);
      (next?.querySelector<HTMLElement>('[data-hook="delete-line"]') ?? left)?.focus({ preventScroll: true });
    };
    afterNextRender({ write }, { injector: this.injector });
  }
}
