/*
 * Ties the order form's services together and gives the template what it shows. The services are
 * provided here, so each form has its own set, and they share their state through signals. The
 * constructor describes the purchase to CheckoutVisit; once cart and store are known, effects
 * begin the form, take up an order still without an answer and let CheckoutTotal follow the order.
 * A press of the main button goes to FormOrder, and OrderPlacing's state decides what the button
 * says and whether it can be pressed.
 */
import {
  ChangeDetectionStrategy,
  Component,
  ElementRef,
  Injector,
  afterNextRender,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  output,
  signal,
  untracked,
} from '@angular/core';
import { faCreditCard } from '@fortawesome/free-solid-svg-icons/faCreditCard';
import { faXmark } from '@fortawesome/free-solid-svg-icons/faXmark';
import { SellerConfig } from '../../core/configuration/seller-config';
import { IconComponent } from '../../core/display/icon.component';
import type { Identifier } from '../../core/models/product';
import type { OrderOption } from '../../core/rest/answers';
import { SpinnerComponent } from '../../kit/display/spinner.component';
import { SafeHtmlDirective } from '../../kit/html/safe-html.directive';
import type { Merchant } from '../../kit/merchant/merchant';
import { ShoppingFromComponent } from '../../kit/merchant/shopping-from.component';
import { PriceDescriptorsComponent } from '../../kit/price-lines/price-descriptors.component';
import { CheckoutTotal } from '../framework/checkout-total';
import { CheckoutVisit } from '../framework/checkout-visit';
import { OrderPlacing } from '../framework/order-placing';
import { SentOrder } from '../framework/sent-order';
import { OrderInDoubtComponent } from '../page/order-in-doubt.component';
import { CheckoutCardAuthorizedComponent } from '../page/checkout-card-authorized.component';
import { CheckoutErrorComponent } from '../page/checkout-error.component';
import { CheckoutTermsAndConditionsComponent } from '../page/checkout-terms-and-conditions.component';
import { CartToBuy } from '../strategies/cart/cart-to-buy';
import { OrderedCart } from '../strategies/cart/ordered-cart';
import { TermsLoader } from '../strategies/products/order-terms';
import { FormFooterComponent } from './form-footer.component';
import { FormOrder } from './form-order';
import { FormPayment } from './form-payment';
import { OrderForm } from './order-form';
import { OrderPages } from './order-pages';
import { GiftCardNamePipe } from './order-texts';
import { OrderTimes } from './order-times';
import { OrderWarnings } from './order-warnings';
import { PaymentDetailsComponent } from './payment-details.component';
import { StoreChange } from './store-change';
import { TipSelectorComponent } from './tip-selector.component';

const OFFER_TYPES = { pick_up: 'Pickup', delivery: 'Delivery', shipping: 'Shipping' };

/** What the button says while it is no button to order with. */
const MAIN_TEXTS: Readonly<Record<string, string>> = {
  placing: 'Placing your order…',
  checking: 'One moment…',
  unknown: 'Look again',
  placed: 'Your order is placed',
};

/** How the order comes, who pays it with what, what it costs, and the button that places it. */
@Component({
  selector: 'qz-order-form',
  imports: [
    CheckoutCardAuthorizedComponent,
    CheckoutErrorComponent,
    CheckoutTermsAndConditionsComponent,
    FormFooterComponent,
    GiftCardNamePipe,
    IconComponent,
    OrderInDoubtComponent,
    PaymentDetailsComponent,
    PriceDescriptorsComponent,
    SafeHtmlDirective,
    ShoppingFromComponent,
    SpinnerComponent,
    TipSelectorComponent,
  ],
  providers: [
    ...[CartToBuy, CheckoutTotal, CheckoutVisit, FormOrder, FormPayment, OrderForm, OrderPages, OrderPlacing],
    ...[OrderTimes, OrderWarnings, OrderedCart, SentOrder, StoreChange, TermsLoader],
  ],
  templateUrl: './order-form.component.html',
  styleUrls: ['../../kit/forms/text-field.css', '../../kit/forms/link-button.css', './order-form.component.css'],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class OrderFormComponent {
  readonly merchant = input.required<Merchant>();
  readonly cartId = input<Identifier | null>();
  readonly merchantIds = input<readonly Identifier[]>([]);
  readonly storeChanged = output<Identifier>();

  private readonly host = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly injector = inject(Injector);
  private readonly storeChange = inject(StoreChange);
  private readonly visit = inject(CheckoutVisit);
  protected readonly cartToBuy = inject(CartToBuy);
  protected readonly form = inject(OrderForm);
  protected readonly order = inject(FormOrder);
  protected readonly pages = inject(OrderPages);
  protected readonly placing = inject(OrderPlacing);
  protected readonly times = inject(OrderTimes);
  protected readonly total = inject(CheckoutTotal);

  protected readonly creditName = inject(SellerConfig).storeCreditNickname;
  protected readonly icons = { card: faCreditCard, clear: faXmark };
  protected readonly offerTypeNames = OFFER_TYPES;

  /** How long the store takes to get what it has to order first. It says so in words, or else it takes three days. */
  private readonly waits = computed(() => {
    const waits = this.cartToBuy.products().filter(({ isSpecialOrder }) => isSpecialOrder);
    // Each wait is named once, in the order of the cart: items with '72 hours', '5 days' and '72
    // hours' give '72 hours and 5 days'. An empty text counts as none and becomes '72 hours'.
    return [...new Set(waits.map(({ preOrderDetails }) => String(preOrderDetails['available_text'] || '72 hours')))];
  });
  protected readonly notice = computed(() => {
    // The first that applies wins: a chosen time that is gone, then a time still to be chosen,
    // then the delay of special orders. trim takes away the space that is left over when the date
    // or the time is empty.
    const gone = this.times.gone();
    if (gone) return `${gone.date} ${gone.time}`.trim() + ' is no longer available. Please choose another time.';
    if (this.times.requiredToSchedule()) return 'Please choose the time.';
    return this.waits().length
      ? `Note, this order includes items with delayed availability of up to ${this.waits().join(' and ')}.`
      : undefined;
  });
  /** Why the order can't be placed right now, in the words of whoever says so. */
  protected readonly problem = computed(
    () => this.order.refusal() || this.total.error()?.message || this.cartToBuy.tooFew(),
  );

  /** Once the store is known whose goods these are, it stays. */
  protected readonly isReady = linkedSignal<boolean, boolean>({
    source: () => this.cartToBuy.isLoaded() && this.visit.isAtSeller(),
    // The value before is kept once it was true: a source that goes from true to false still gives
    // true. So a cart that loads again doesn't make the form begin anew.
    computation: (isReady, before) => isReady || Boolean(before?.value),
  });

  constructor() {
    // A provided service is made only when somebody asks for it. Nothing else in this class uses
    // this one, so it is asked for here.
    inject(OrderWarnings);
    // Effects first run after the constructor, so they find the request in place. The inputs are
    // handed over unread: the visit can follow their changes, and reading the required merchant
    // this early would throw.
    this.visit.request = {
      context: signal('products'),
      contextId: signal(undefined),
      merchant: this.merchant,
      cartId: this.cartId,
      selectedGiftCardPriceValue: signal(undefined),
    };
    effect(() => {
      // Untracked, so that signals read by begin don't start it again. As isReady stays true, it
      // runs once.
      if (this.isReady()) untracked(() => this.form.begin());
    });
    effect(() => {
      // The app was closed before the answer came, and may have forgotten meanwhile who uses it.
      this.visit.purchase();
      // Runs again when isReady or the purchase changes. The check itself is untracked: otherwise
      // a change in the state of the order could submit it by itself.
      if (this.isReady()) untracked(() => this.placing.isUnanswered() && void this.order.paymentSubmit());
    });
    effect(() => {
      // Before the form is ready, and once the order is placed, there is no order to follow. The
      // state is read outside untracked, so leaving 'placed' makes the total follow the order
      // again.
      const order = this.placing.state() === 'placed' || !this.isReady() ? undefined : this.order;
      untracked(() => this.total.follow(order));
    });
  }

  protected readonly paymentSubmit = (): void => {
    void this.order.paymentSubmit();
    // Missing rows are marked only when the page is drawn after the attempt, so the focus has to
    // wait for that. It goes to the first button or input in such a row, or stays where it is when
    // there is none. The injector is passed because a click runs outside an injection context.
    afterNextRender(() => this.host.querySelector<HTMLElement>('.qz-missing :is(button, input)')?.focus(), {
      injector: this.injector,
    });
  };

  /**
   * States without a text of their own, 'untraceable' among them, show 'Place Order'.
   */
  protected readonly mainText = computed(() => MAIN_TEXTS[this.placing.state()] ?? 'Place Order');
  /**
   * In 'unknown' a press looks for the sent order again, so the button works then even if the
   * total isn't ready. 'untraceable' keeps it off whatever the total says.
   */
  protected readonly mainDisabled = (): boolean =>
    this.placing.isBusy() ||
    this.placing.state() === 'untraceable' ||
    !(this.order.isReady() || this.placing.state() === 'unknown');

  protected toggleOrderOption({ key }: OrderOption, isChosen: boolean): void {
    // The key is taken out first, so choosing an option twice doesn't list it twice. With a and b
    // chosen, switching b off leaves [a], and switching c on gives [a, b, c].
    const others = this.form.orderOptions().flatMap((option) => (option.key === key ? [] : option.key));
    this.form.choose({ transaction_options: isChosen ? [...others, key] : others });
  }

  protected async showChangeStore(): Promise<void> {
    const store = await this.storeChange.showChangeStore(this.merchantIds());
    // The form doesn't change the store itself: merchant is an input, so whoever holds the form
    // has to pass the new one. Without a chosen store nothing is emitted.
    if (store !== undefined) this.storeChanged.emit(store);
  }
}
