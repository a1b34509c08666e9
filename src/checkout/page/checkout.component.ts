import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  afterNextRender,
  booleanAttribute,
  computed,
  effect,
  inject,
  input,
  numberAttribute,
  output,
} from '@angular/core';
import { SellerConfig } from '../../core/configuration/seller-config';
import type { Identifier } from '../../core/models/product';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { whenKnown } from '../../kit/state/when-known';
import { PageAddress } from '../../shared/page-address';
import { jsonText } from '../../shared/plain-data';
import type { PurchaseKind } from '../../shared/purchase-kinds';
import { loadedStore } from '../framework/loaded-store';
import { StepsConfig } from '../framework/steps-config';
import { STRATEGIES, knownKind } from '../strategies/strategy-table';
import { CheckoutErrorComponent } from './checkout-error.component';
import { CheckoutFlowComponent, type OrderPlacedCallback } from './checkout-flow.component';
import { CheckoutWaitComponent } from './checkout-wait.component';
import { type ShownPurchase, placedPurchase } from './placed-purchase';
import { PlacedPurchaseComponent } from './placed-purchase.component';

/** A checkout: of a cart, an event, a gift card, a club, or of invoices. */
@Component({
  selector: 'qz-checkout',
  imports: [
    CheckoutErrorComponent,
    CheckoutFlowComponent,
    CheckoutWaitComponent,
    LoadFailureComponent,
    PlacedPurchaseComponent,
  ],
  template: `
    @if (isUnknown()) {
      <qz-checkout-error text="This can’t be bought here." />
    } @else if (placed.shown(); as purchase) {
      <qz-placed-purchase [purchase]="purchase" />
    } @else if (store.state() === 'failed') {
      <qz-load-failure [reason]="store.error()" (again)="store.retry()" />
    } @else if (isReady() && store.value(); as merchant) {
      <!-- Another purchase is another checkout. -->
      @for (purchase of [{ key: merchant.id + ' ' + context() + ' ' + contextId() }]; track purchase.key) {
        <qz-checkout-flow
          [merchant]="merchant"
          [context]="kind()"
          [contextId]="contextId()"
          [cartId]="cartId()"
          [address]="address()"
          [showHeading]="showHeading()"
          [selectedGiftCardPriceValue]="giftCardPrice()"
          [orderPlacedCallback]="orderPlacedCallback()"
          (onGoBack)="onGoBack.emit()"
          (onContinueShopping)="onContinueShopping.emit()"
          (placed)="confirm($event)"
        />
      }
    } @else {
      <ng-content><qz-checkout-wait>Getting your checkout ready…</qz-checkout-wait></ng-content>
    }
  `,
  styles: ':host { display: block; }',
  providers: [StepsConfig],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CheckoutComponent {
  static readonly needs = ['merchant-id'] as const;

  /** The store to buy from. */
  readonly merchantId = input<Identifier | null>();
  /** What is bought. Without it, the products of a cart. */
  readonly context = input<PurchaseKind | null>();
  /** The event, gift card or club that is bought. */
  readonly contextId = input<Identifier | null>();
  /** False leaves out the title and the ways back. */
  readonly showHeading = input(true, { transform: booleanAttribute });
  /** The price of a gift card whose price the buyer chooses. */
  readonly selectedGiftCardPriceValue = input(undefined, {
    transform: (price: unknown) => (price == null || price === '' ? undefined : numberAttribute(price)),
  });
  /** The cart to check out, where there are several. */
  readonly cartId = input<Identifier | null>();
  /** The checkout page's address for this purchase, where the page has another one, as in the phone app. */
  readonly address = input<string | null>();
  /** Called with the order that was placed, in place of showing its confirmation. */
  readonly orderPlacedCallback = input<OrderPlacedCallback>();
  /** The shopper wants to go back; the phone app knows where to. */
  readonly onGoBack = output<void>();
  /** The shopper wants to go on shopping; the phone app knows where. */
  readonly onContinueShopping = output<void>();
  /** Never sent: the checkout itself leads to the sign-in. It is there for hosts that listen to it. */
  readonly goToLogin = output<void>();

  protected readonly kind = computed(() => knownKind(this.context()));
  protected readonly isUnknown = computed(() => Boolean(this.context()) && !this.kind());
  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  /** A ticket is for one of several places, whichever store the page shows. */
  private readonly sellerId = computed(() => {
    const isOfCart = (this.kind() ?? 'products') === 'products';
    return (isOfCart ? null : new PageAddress(this.address() ?? undefined).get('merchant-id')) ?? this.merchantId();
  });
  private readonly loaded = loadedStore(this.sellerId);
  protected readonly store = this.loaded.store;
  protected readonly isReady = this.loaded.isReady;
  protected readonly giftCardPrice = computed(() => {
    const price =
      this.selectedGiftCardPriceValue() ??
      parseInt(new PageAddress(this.address() ?? undefined).get('gift-card-selected-price') ?? '');
    return Number.isNaN(price) ? undefined : price;
  });

  /** On a merchant's page: the store's own site may know neither what was bought nor its buyer. */
  protected readonly placed = placedPurchase(
    computed(() => jsonText([this.merchantId(), this.context(), this.contextId()])),
  );

  constructor() {
    const [config, steps] = [inject(SellerConfig), inject(StepsConfig)];
    // All that the checkout needs is on its way at once: on a slow line each wait is long.
    whenKnown(
      () => config.actualEntityStr,
      () => steps.load(),
    );
    effect(() => void STRATEGIES[this.kind() ?? 'products']().catch(() => undefined));
  }

  protected confirm(purchase: ShownPurchase): void {
    this.placed.confirm(purchase);
    // The button that paid was the last thing on a longer page.
    afterNextRender(() => this.host.scrollIntoView(), { injector: this.injector });
  }
}
