/*
 * Turns a cart and an address into a request for offers, and the answer into rows for the
 * template. Both are folded into one text, `question`; an effect hands each new text to a
 * debounced function, which loads the offers. The rows and the list of shipping offers are
 * computed from that load, so they follow its state by themselves. Without an address or products
 * the text is empty and nothing is asked.
 */
import { ChangeDetectionStrategy, Component, computed, effect, inject, input, signal } from '@angular/core';
import { faBagShopping } from '@fortawesome/free-solid-svg-icons/faBagShopping';
import { faBox } from '@fortawesome/free-solid-svg-icons/faBox';
import { faChevronDown } from '@fortawesome/free-solid-svg-icons/faChevronDown';
import { faTruck } from '@fortawesome/free-solid-svg-icons/faTruck';
import { SellerConfig } from '../../core/configuration/seller-config';
import { IconComponent } from '../../core/display/icon.component';
import type { Cart } from '../../core/models/cart';
import type { PlainOffer } from '../../core/rest/answers';
import { VornNetService } from '../../core/rest/vorn-net.service';
import { StopPropagationDirective } from '../../kit/display/stop-propagation.directive';
import { debounced } from '../../kit/state/debounced';
import { latestLoad } from '../../kit/state/latest-load';
import { LoadFailureComponent } from '../../kit/state/load-failure.component';
import { recordFrom } from '../../kit/state/record-input';
import { offerTypeLabel, ProductOffersAddressComponent, addressText, type ChosenAddress } from '../../locations';

/** Several clicks on a quantity cost one request. */
const PAUSE_MS = 300;

/** What pick-up, delivery and shipping of a cart would cost at the customer's address. */
@Component({
  selector: 'qz-cart-offers',
  imports: [IconComponent, LoadFailureComponent, ProductOffersAddressComponent, StopPropagationDirective],
  templateUrl: './cart-offers.component.html',
  styleUrl: './cart-offers.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CartOffersComponent {
  static readonly needs = ['cart'] as const;

  /** The cart, as `cartManager` publishes it. */
  readonly cart = input<Pick<Cart, 'products' | 'payment_receiver'> | string | null>();

  private readonly network = inject(VornNetService);
  private readonly config = inject(SellerConfig);
  private readonly content = recordFrom<Pick<Cart, 'products' | 'payment_receiver'>>(this.cart);

  protected readonly address = signal('');
  protected readonly displayDeliveryOptions = signal(false);
  protected readonly displayAddressSelector = signal(false);
  protected readonly icons = { pickup: faBagShopping, delivery: faTruck, shipping: faBox };
  protected readonly chevronIcon = faChevronDown;
  protected readonly offerTypeLabel = offerTypeLabel;

  protected readonly load = latestLoad<readonly PlainOffer[]>();
  /**
   * A failed load counts as no offers, whatever value it may still hold, so no prices stand beside
   * the failure. Before the first answer the list is empty too.
   */
  private readonly offers = computed(() => (this.load.state() === 'failed' ? [] : (this.load.value() ?? [])));
  protected readonly shippingOffers = computed(() => this.offers().filter(({ type }) => type === 'shipping'));
  /** One for each way: the first of its kind. */
  protected readonly rows = computed(() =>
    (['pickup', 'delivery', 'shipping'] as const).flatMap((way) => {
      // The rows keep the order of the ways, not that of the answer. Shipping $14, pick-up Free,
      // shipping $29 become two rows, pick-up Free and shipping $14; both shipping offers remain
      // in `shippingOffers`. A way without an offer gets no row.
      const offer = this.offers().find(({ type }) => type === way);
      return offer ? { way, offer } : [];
    }),
  );

  /** As text: a cart that was only drawn anew asks for nothing. */
  private readonly question = computed(() => {
    const { products = [], payment_receiver } = this.content() ?? {};
    if (!this.address() || !products.length) return '';
    // JSON leaves out an undefined `option_id`, so a line without an option keeps just its
    // quantity.
    const options = products.map(({ option, quantity }) => ({ option_id: option?.option_id, quantity }));
    // The cart's own receiver comes first, then the seller of its first product, and the
    // configured store only when both are null or undefined.
    const store = payment_receiver?.node_id ?? products[0]?.merchant_id ?? this.config.merchantId;
    return JSON.stringify([this.address(), options, store]);
  });

  constructor() {
    const ask = debounced(PAUSE_MS, (question: string) => {
      // Everything needed is in the text itself, so the request matches the question that was
      // handed over, even if the signals have changed during the pause.
      const [address, options, store] = JSON.parse(question) as [string, unknown, string];
      void this.load.run(async () => this.network.getAllOffers(address, options, store));
    });
    effect(() => {
      const question = this.question();
      if (question) ask(question);
    });
  }

  /**
   * Setting the text is enough to ask: `question` depends on it, and the same address chosen twice
   * changes nothing.
   */
  protected onAddressChanged(address: ChosenAddress): void {
    this.address.set(addressText(address));
  }

  protected toggleShippingOptions(): void {
    this.displayDeliveryOptions.update((isOpen) => !isOpen);
  }

  protected toggleShowAddress(): void {
    this.displayAddressSelector.update((isOpen) => !isOpen);
  }
}
