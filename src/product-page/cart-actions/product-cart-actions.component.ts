/*
 * Adds the chosen option to the cart, by pieces or by cases, and offers subscription plans for it.
 * The input becomes `model`, from which stock, order limit, cart count and wanted quantity are
 * derived; the shopper counts in the option's unit, while the checks against the limit compare
 * pieces. Both ways of adding go through `add`, which may ask about a second cart, applies the
 * change and waits for the cart, with `isAdding` holding off further presses meanwhile.
 * Separately, a change of option clears the plans and loads those of the new one.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ViewEncapsulation,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  signal,
  untracked,
} from '@angular/core';
import { faCartShopping } from '@fortawesome/free-solid-svg-icons/faCartShopping';
import { faCircleCheck } from '@fortawesome/free-solid-svg-icons/faCircleCheck';
import { faPhone } from '@fortawesome/free-solid-svg-icons/faPhone';
import { faRotate } from '@fortawesome/free-solid-svg-icons/faRotate';
import { AnalyticsManager } from '../../core/analytics/analytics-manager';
import { CartManager } from '../../core/cart/cart-manager';
import { ConfigManagerService } from '../../core/configuration/config-manager.service';
import { DialogOpener } from '../../core/dialogs/dialog-opener';
import { IconComponent } from '../../core/display/icon.component';
import { storeOfOption } from '../../core/models/cart-key';
import { isEGiftCard } from '../../core/models/gift-card';
import type { Identifier, Product } from '../../core/models/product';
import { sameId } from '../../core/models/same-id';
import type { ProductPlan } from '../../core/rest/answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { NamedByDirective } from '../../kit/display/named-by.directive';
import { TooltipDirective } from '../../kit/display/tooltip.directive';
import { MarketplaceService } from '../../kit/merchant/marketplace.service';
import { PageNavigationDirective } from '../../kit/navigation/page-navigation.directive';
import { OnePress } from '../../kit/state/one-press';
import { latestLoad } from '../../kit/state/latest-load';
import { type ProductInput, QuantityControllerComponent, productModel } from '../../product';

/** Puts the chosen option of a product into the cart, by the piece or by the case, as often as the stock allows. */
@Component({
  selector: 'qz-product-cart-actions',
  imports: [IconComponent, NamedByDirective, PageNavigationDirective, QuantityControllerComponent, TooltipDirective],
  templateUrl: './product-cart-actions.component.html',
  styleUrl: './product-cart-actions.component.css',
  encapsulation: ViewEncapsulation.None,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ProductCartActionsComponent {
  static readonly needs = ['product'] as const;

  /** The product with its chosen size or pack. */
  readonly product = input<ProductInput>();
  /** A further style class; "product-page" is the look of the product's page. */
  readonly styleGuide = input<string | null>('');

  private readonly cart = inject(CartManager);
  private readonly config = inject(ConfigManagerService);
  private readonly analytics = inject(AnalyticsManager);
  private readonly marketplace = inject(MarketplaceService);
  private readonly dialogs = inject(DialogOpener);
  private readonly vornNet = inject(VornNetService);

  protected readonly icons = { add: faCartShopping, added: faCircleCheck, call: faPhone, renew: faRotate };
  protected readonly isEGiftCard = isEGiftCard;
  protected readonly model = productModel(this.product);
  private readonly productId = computed(() => this.model()?.id);
  /**
   * A value of its own, so that plans are fetched again only when the id differs, not whenever the
   * product changes in some other way.
   */
  private readonly optionId = computed(() => this.model()?.currentOptionId);

  /** How many the shopper wants, in the unit that the option is sold in. Another product begins anew. */
  readonly quantity = linkedSignal({
    source: this.productId,
    // Read untracked, so another option of the same product leaves the shopper's number alone. 24
    // pieces from a line sold in cases of 12 begin at 2; 0 or nothing begins at 1.
    computation: () => Math.max(1, untracked(this.model)?.quantityInStockUnits ?? 1),
  });

  /**
   * Without a known quantity this is -1, which passes on to `most` and blocks adding.
   */
  protected readonly stock = computed(() => this.model()?.option?.quantity ?? -1);
  /** Less than the stock, where the store limits an order. */
  private readonly most = computed(() => (this.stock() < 0 ? -1 : this.model()!.mostInOrder));
  private readonly present = computed(() => (this.model() ? this.cart.numberOfItemsInCart(this.model()!) : 0));
  /**
   * The wanted number in pieces: 2 in cases of 12 are 24 here.
   */
  private readonly pieces = computed(() => this.model()?.quantityFromStockUnits(this.quantity()) ?? 0);

  /** The stepper counts in the option's unit too. */
  protected readonly limits = computed(() => {
    // Needs a product: without one the calls below would throw.
    const product = this.model()!;
    const inUnits = (pieces: number) => product.quantityInUom(product.stockUnit, pieces);
    return { most: inUnits(this.most()), present: inUnits(this.present()) };
  });

  protected readonly isOutOfStock = computed(() => this.cart.isOutOfStock(this.model()));
  protected readonly shouldCallForAvailability = computed(() => this.cart.shouldCallForAvailability(this.model()));
  protected readonly isCaseAvailable = computed(() => this.cart.isCaseAvailable(this.model()));
  protected readonly isCaseInCart = computed(() => this.isCaseAvailable() && this.cart.isCaseInCart(this.model()!));
  /**
   * A case in the cart takes precedence, so the button for pieces does not say "added" as well.
   */
  protected readonly isInCart = computed(() => !this.isCaseInCart() && Boolean(this.cart.isInCart(this.model()!)));
  /**
   * In pieces: a quantity of 3 with 12 to a case asks for 36.
   */
  protected readonly requiredCaseQuantity = computed(() =>
    this.cart.requestedCaseQuantity(this.model()?.option, this.quantity()),
  );
  /**
   * With 10 at most and 4 in the cart, 6 more are fine and 7 are not. A limit of -1 is less than
   * even 0 pieces, so it always blocks.
   */
  protected readonly cantAddToCart = computed(() => this.most() - this.present() < this.pieces());
  /**
   * Separate from the pieces, since with 10 left a single bottle still fits but a case of 12 does
   * not.
   */
  protected readonly cantAddCaseToCart = computed(() => this.most() - this.present() < this.requiredCaseQuantity());

  protected readonly press = new OnePress();
  /** True from a click until the cart has taken it. */
  protected readonly isAdding = signal(false);

  private readonly plans = latestLoad<readonly ProductPlan[]>();
  /**
   * Loading and failure both give an empty list, so nothing is offered before the plans have
   * arrived.
   */
  protected readonly correspondingProductPlans = computed(() =>
    this.plans.state() === 'ready' ? this.plans.value()! : [],
  );

  constructor() {
    effect(() => {
      const optionId = this.optionId();
      // Untracked, so that signals read in there do not make the effect run again; only the
      // option's id does.
      untracked(() => this.handleProductPlans(optionId));
    });
  }

  protected onOptionSelected(quantity: number): void {
    this.quantity.set(quantity);
  }

  protected async increaseQuantity(): Promise<void> {
    const product = this.model();
    // Checked here too, because a second press can come before the button shows that it is
    // disabled.
    if (!product || this.cantAddToCart() || this.isAdding()) return;
    // Taken before any waiting, so that a later step of the counter does not alter what was
    // pressed for.
    const pieces = this.pieces();
    await this.add(product, () => this.cart.increaseQuantityBy(product, pieces));
  }

  protected async addCaseToCart(): Promise<void> {
    const product = this.model();
    if (!product || this.cantAddCaseToCart() || this.isAdding()) return;
    // Cases, not pieces: the cart works out the bottles.
    const cases = this.quantity();
    await this.add(product, () => {
      // Part of the change, so nothing is reported when the shopper declines a second cart.
      this.reportCase(product);
      this.cart.addCaseToCart(product, cases);
    });
  }

  protected openSubscribeModal(): void {
    const data = { productPlans: this.correspondingProductPlans(), product: this.model() };
    // The dialog's code is loaded only when it is opened, and it gets the plans as they are now,
    // not a live signal.
    void this.dialogs.open(() => import('./subscribe-modal.component').then((m) => m.SubscribeModalComponent), {
      data,
      disableClose: true,
      closesOnBack: true,
      ariaLabel: 'Subscriptions options selection popup',
      panelClass: 'subscribe-modal',
    });
  }

  /** Goods of another store of the marketplace make a cart of their own, which costs a delivery of its own. */
  protected async showNewCartPopupIfNeeded({ option }: Product): Promise<void> {
    const { currentMerchantId } = this.marketplace;
    const store = storeOfOption(option);
    // Returning means go ahead, while a rejection means that the shopper declined. Goods of the
    // page's own store never raise the question.
    if (!this.config.isMarketplace || !currentMerchantId || sameId(store, currentMerchantId)) return;
    // The lines are read only once the cart is ready, as the answer depends on what it holds.
    await this.cart.whenReady();
    const lines = Object.values(this.cart.cartContent).flatMap(({ products }) => products);
    // When the cart has only lines of store 412, goods of store 7 ask first; with a line of store
    // 7 already there, or an empty cart, they do not.
    const isFurtherCart = lines.length > 0 && !lines.some((line) => sameId(storeOfOption(line.option), store));
    if (isFurtherCart) await this.marketplace.openNewCartPopup();
  }

  private async add(product: Product, change: () => void): Promise<void> {
    // Set before the first await, so the very next press already finds it.
    this.isAdding.set(true);
    try {
      // Any rejection counts as a no, whether it comes from the popup or from waiting for the
      // cart.
      const isAgreed = await this.showNewCartPopupIfNeeded(product).then(
        () => true,
        () => false,
      );
      if (!isAgreed) return;
      change();
      // If this rejects, `press` is not told of a change, but the buttons are still released
      // below.
      await this.cart.whenReady();
      this.press.changed();
    } finally {
      this.isAdding.set(false);
    }
  }

  private reportCase(product: Product): void {
    const { id: product_id, name: product_name, option } = product;
    const { option_id, quantity: current_quantity, merchant_id } = option ?? {};
    // Undefined fields drop out of the JSON. `current_quantity` is the option's stock, not the
    // number being added.
    const label = JSON.stringify({ product_id, option_id, product_name, current_quantity, merchant_id });
    this.analytics.trackEvent({ category: 'Cart', action: 'addCaseToCart', label });
  }

  /** The plans lead to the checkout of the web site, which the phone app does not have. */
  private handleProductPlans(optionId: Identifier | undefined): void {
    // Comes first, so that the former option's plans vanish even when the checks below end the
    // method.
    this.plans.clear();
    const { merchantId, config, isMobileApp } = this.config;
    if (!config?.productClubsEnabled || isMobileApp || merchantId == null || optionId == null) return;
    // The async wrapper turns an exception thrown by the call into a rejected promise for `run`.
    void this.plans.run(async () => this.vornNet.getProductPlans(merchantId, [optionId]));
  }
}
